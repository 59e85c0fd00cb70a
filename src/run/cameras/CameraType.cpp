#include "run/cameras/CameraType.h"

REGISTER_TYPE(CameraType);
