/*
 * Registers the set of card colours as an engine type.
 */
#include "menus/characters/lists/CardColourParameters.h"

REGISTER_TYPE(CardColourParameters);
