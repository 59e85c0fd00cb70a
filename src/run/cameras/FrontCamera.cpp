#include "run/cameras/FrontCamera.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/types/CameraTypeTransitionTrackingObject.h"

REGISTER_TYPE(FrontCamera);

void FrontCamera::OnCreate() {
    if (!s_instance) s_instance = this;
    GameCamera::OnCreate();
}

void FrontCamera::TransitionToBackCamera(float duration, Ref<Object> lookAt) {
    m_transitionToBackLookAtCamera->BeginTransition(*MainCamera()->GetCurrentCameraType(),
                                                    BehindCamera::Instance()->CurrentCameraType(), lookAt, duration);
    SetActiveCamera(m_transitionToBackLookAtCamera, 0.1f);
}
