#include "meta/progression/builder/BuilderPin.h"

REGISTER_TYPE(BuilderPin);
