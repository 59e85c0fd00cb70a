#include "meta/frontend/pages/MenuCredits.h"

REGISTER_TYPE(MenuCredits);
