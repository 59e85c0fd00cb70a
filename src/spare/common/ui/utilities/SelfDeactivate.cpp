#include "spare/common/ui/utilities/SelfDeactivate.h"

REGISTER_TYPE(SelfDeactivate);
