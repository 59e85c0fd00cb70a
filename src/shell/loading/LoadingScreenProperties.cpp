#include "shell/loading/LoadingScreenProperties.h"

REGISTER_TYPE(LoadingScreenProperties);
