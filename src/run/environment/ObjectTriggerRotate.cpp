#include "run/environment/ObjectTriggerRotate.h"
#include "run/player/Zolt.h"

REGISTER_TYPE(ObjectTriggerRotate);

void ObjectTriggerRotate::OnUpdate() {
    const Ref<Object> runner = Zolt::Transform();
    if (!runner || Distance(runner->Position(), GetObject().Position()) >= m_triggerDistance) return;
    m_timer += Clock::FrameTime();
    GetObject().SetRotation(m_initialRotation * FromAxisAngle(Direction::up, m_animationCurve.Evaluate(m_timer)));
}
