#include "run/rings/Korvex.h"

REGISTER_TYPE(Korvex);
