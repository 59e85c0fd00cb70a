#include "meta/frontend/pages/MenuEmpty.h"

REGISTER_TYPE(MenuEmpty);
