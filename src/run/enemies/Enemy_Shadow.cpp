#include "run/enemies/Enemy_Shadow.h"
#include "run/cameras/BehindCamera.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(Enemy_Shadow);

void Enemy_Shadow::OnStart() {
    if (FeatureSupport::IsSupported("Enemy Shadow")) GetObject().SetLocalScale(Vector3(m_shadowSize));
    else GetObject().Destroy();
}

void Enemy_Shadow::OnUpdate() {
    constexpr float bias = 0.5f; // distance towards the camera, so that the ground doesn't hide the shadow
    const Ref<CameraTypeMain> camera = BehindCamera::GetMainCamera();
    if (!camera) return;
    const Vector3 place = GetObject().Parent()->Position();
    GetObject().SetPosition(place + Normalised(camera->GetObject().Position() - place) * bias);
}
