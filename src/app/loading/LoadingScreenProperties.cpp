#include "app/loading/LoadingScreenProperties.h"

REGISTER_TYPE(LoadingScreenProperties);
