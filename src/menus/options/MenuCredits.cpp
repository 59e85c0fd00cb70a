#include "menus/options/MenuCredits.h"

REGISTER_TYPE(MenuCredits);
