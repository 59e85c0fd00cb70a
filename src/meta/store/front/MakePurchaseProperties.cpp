#include "meta/store/front/MakePurchaseProperties.h"

REGISTER_TYPE(MakePurchaseProperties);
