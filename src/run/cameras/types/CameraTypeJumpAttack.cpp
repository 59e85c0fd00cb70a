#include "run/cameras/types/CameraTypeJumpAttack.h"
#include "run/player/Zolt.h"

REGISTER_TYPE(CameraTypeJumpAttack);

void CameraTypeJumpAttack::OnLateUpdate() {
    const Ref<Object> runner = Zolt::Transform();
    if (!runner) return;
    const Vector3 lookAt = runner->Position() + Direction::up;
    const Vector3 away = Normalised(Direction::up * m_heightComponent - runner->Forward() * m_groundComponent);
    LookFrom(lookAt + away * m_distanceFromZolt, lookAt, runner->Up());
}
