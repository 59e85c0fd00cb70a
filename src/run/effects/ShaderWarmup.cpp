#include "run/effects/ShaderWarmup.h"

REGISTER_TYPE(ShaderWarmup);
