#include "meta/characters/CharacterCardImageLoader.h"

REGISTER_TYPE(CharacterCardImageLoader);
