#include "presentation/effects/ShaderWarmup.h"

REGISTER_TYPE(ShaderWarmup);
