#include "app/flow/LoadingScreenProperties.h"

REGISTER_TYPE(LoadingScreenProperties);
