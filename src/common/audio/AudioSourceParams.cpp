#include "common/audio/AudioSourceParams.h"

REGISTER_TYPE(AudioSourceParams);
