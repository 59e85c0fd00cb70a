#include "run/cameras/CameraProperties.h"
#include "run/cameras/CameraUtils.h"

REGISTER_TYPE(CameraProperties);

float CameraProperties::FOVOnScreen() const {
    using namespace CameraUtils;
    const float aspect = GetCurrentAspect(); // can change at any time, because the player can resize the window
    if (!IsNarrowAspect(aspect)) return m_fov;
    return HorizontalToVerticalFOVDeg(VerticalToHorizontalFOVDeg(m_fov, StandardAspectRatio), aspect);
}
