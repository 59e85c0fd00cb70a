#include "presentation/cameras/CameraClipModifier.h"

REGISTER_TYPE(CameraClipModifier);
