/*
 * Only registers the component, which has no behaviour of its own.
 */
#include "spare/run/cameras/CameraClipModifier.h"

REGISTER_TYPE(CameraClipModifier);
