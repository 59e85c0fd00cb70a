#include "meta/store/front/StoreOfferwallController.h"

REGISTER_TYPE(StoreOfferwallController);
