#include "characters/ActiveCharacterView.h"

REGISTER_TYPE(ActiveCharacterView);
