#include "characters/CharacterCardImageLoader.h"

REGISTER_TYPE(CharacterCardImageLoader);
