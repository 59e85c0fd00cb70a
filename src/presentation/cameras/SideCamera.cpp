#include "presentation/cameras/SideCamera.h"

REGISTER_TYPE(SideCamera);
