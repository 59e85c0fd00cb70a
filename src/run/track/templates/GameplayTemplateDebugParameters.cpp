#include "run/track/templates/GameplayTemplateDebugParameters.h"

REGISTER_TYPE(GameplayTemplateDebugParameters);
