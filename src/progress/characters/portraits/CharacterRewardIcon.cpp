#include "progress/characters/portraits/CharacterRewardIcon.h"
#include "engine/ui/Rectangle.h"

REGISTER_TYPE(CharacterRewardIcon);
