#pragma once
#include "core/systems/HasInstance.h"
#include "run/cameras/GameCamera.h"

class CameraTypeTransitionTrackingObject;

// The view back at the runner, for boss phases in which he is chased.
class FrontCamera : public GameCamera, public HasInstance<FrontCamera> {
public:
    // Swings round to behind the runner, with its eye on that object.
    void TransitionToBackCamera(float duration, Ref<Object> lookAt);

private:
    void OnCreate() override;
    void OnEnable() override { SetActiveCamera(m_defaultCamera, m_transitionTime); }

    Ref<CameraTypeTransitionTrackingObject> m_transitionToBackLookAtCamera;
    float m_transitionTime = 1;

    DESCRIBE(FrontCamera, GameCamera, m_transitionToBackLookAtCamera, m_transitionTime)
};
