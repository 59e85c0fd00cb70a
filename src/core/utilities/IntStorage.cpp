#include "core/utilities/IntStorage.h"

REGISTER_TYPE(IntStorage);
