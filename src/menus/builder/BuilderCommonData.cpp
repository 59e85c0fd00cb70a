#include "menus/builder/BuilderCommonData.h"

REGISTER_TYPE(BuilderCommonData);
