#include "app/VriskConditionalOutputSettings.h"

REGISTER_TYPE(VriskConditionalOutputSettings);
