#include "meta/characters/widgets/CharacterRewardIcon.h"

#include "engine/ui/Rectangle.h"

REGISTER_TYPE(CharacterRewardIcon);
