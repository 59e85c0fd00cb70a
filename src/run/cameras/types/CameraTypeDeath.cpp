#include "run/cameras/types/CameraTypeDeath.h"
#include "run/player/Zolt.h"

REGISTER_TYPE(CameraTypeDeath);

void CameraTypeDeath::OnActive() {
    if (Zolt::MeshTransform()) m_initialDeathCamPos = Zolt::MeshTransform()->Position();
}

void CameraTypeDeath::OnLateUpdate() {
    constexpr float distance = 5, steepness = 0.6f;
    const Ref<Object> body = Zolt::MeshTransform();
    if (!body) return;

    // Follow the body, but stay at the height at which the runner died.
    const Vector3 place(body->Position().x, m_initialDeathCamPos.y, body->Position().z);
    const bool slidesOn = Dot(place - m_initialDeathCamPos, body->Forward()) > 0;
    // If the body slides forwards, the camera follows it for only half the distance.
    const Vector3 followed = slidesOn ? Lerp(m_initialDeathCamPos, place, 0.5f) : place;
    SetPose(followed + Normalised(body->Up() * steepness - body->Forward()) * distance, body->Rotation(), 0);
}
