#include "run/cameras/types/CameraTypeAnimation.h"
#include "run/cameras/CameraScheduler.h"

REGISTER_TYPE(CameraTypeAnimation);

void CameraTypeAnimation::OnUpdate() {
    if (std::exchange(m_previousWeight, m_weight) == m_weight) return;
    if (AboutEqual(m_weight, 0)) CameraScheduler::ClearAnimationCamera();
    else CameraScheduler::UseAnimationCamera(this);
}
