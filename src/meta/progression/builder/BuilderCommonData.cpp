#include "meta/progression/builder/BuilderCommonData.h"

REGISTER_TYPE(BuilderCommonData);
