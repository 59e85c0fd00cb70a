#include "menus/store/MakePurchaseProperties.h"

REGISTER_TYPE(MakePurchaseProperties);
