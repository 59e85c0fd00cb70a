#include "run/cameras/CameraProperties.h"
#include "run/cameras/CameraUtils.h"

REGISTER_TYPE(CameraProperties);

// A narrow screen shows more above and below, rather than fewer lanes.
void CameraProperties::OnCreate() {
    using namespace CameraUtils;
    if (const float aspect = GetCurrentAspect(); IsNarrowAspect(aspect))
        m_fov = HorizontalToVerticalFOVDeg(VerticalToHorizontalFOVDeg(m_fov, StandardAspectRatio), aspect);
}
