#include "run/cameras/GameCamera.h"

REGISTER_TYPE(GameCamera);

void GameCamera::SetActiveCamera(Ref<CameraType> newCamera, float transitionTime) {
    if (!newCamera) return;
    m_currentCameraType = newCamera;
    m_currentTransitionTime = transitionTime;
}
