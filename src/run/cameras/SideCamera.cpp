#include "run/cameras/SideCamera.h"

REGISTER_TYPE(SideCamera);
