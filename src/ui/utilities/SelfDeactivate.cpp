#include "ui/utilities/SelfDeactivate.h"

REGISTER_TYPE(SelfDeactivate);
