#include "menus/mainmenu/MenuEmpty.h"

REGISTER_TYPE(MenuEmpty);
