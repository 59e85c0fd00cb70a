#include "run/track/generation/TrackGenerationParameters.h"

REGISTER_TYPE(TrackGenerationParameters);
