#include "progression/builder/BuilderPin.h"

REGISTER_TYPE(BuilderPin);
