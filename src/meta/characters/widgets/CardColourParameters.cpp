#include "meta/characters/widgets/CardColourParameters.h"

REGISTER_TYPE(CardColourParameters);
