#include "run/cameras/CameraProperties.h"
#include "run/cameras/CameraUtils.h"

REGISTER_TYPE(CameraProperties);

// On a narrow screen, increases the vertical field of view so that all lanes stay visible.
void CameraProperties::OnCreate() {
    using namespace CameraUtils;
    if (const float aspect = GetCurrentAspect(); IsNarrowAspect(aspect))
        m_fov = HorizontalToVerticalFOVDeg(VerticalToHorizontalFOVDeg(m_fov, StandardAspectRatio), aspect);
}
