#include "menus/store/StoreOfferwallController.h"

REGISTER_TYPE(StoreOfferwallController);
