#include "presentation/cameras/CameraType.h"

REGISTER_TYPE(CameraType);
