#include "presentation/audio/AudioSourceParams.h"

REGISTER_TYPE(AudioSourceParams);
