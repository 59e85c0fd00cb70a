#pragma once
#include "core/systems/HasInstance.h"
#include "run/cameras/GameCamera.h"

class CameraTypeTransitionTrackingObject;

// Shows the runner from the front, for boss phases in which the boss chases the runner.
class FrontCamera : public GameCamera, public HasInstance<FrontCamera> {
public:
    // Moves the camera from the front of the runner to a place behind the runner. On the way, the camera keeps looking
    // at `lookAt`.
    void TransitionToBackCamera(float duration, Ref<Object> lookAt);

private:
    void OnCreate() override;
    void OnEnable() override { SetActiveCamera(m_defaultCamera, m_transitionTime); }

    Ref<CameraTypeTransitionTrackingObject> m_transitionToBackLookAtCamera;
    float m_transitionTime = 1;

    DESCRIBE(FrontCamera, GameCamera, m_transitionToBackLookAtCamera, m_transitionTime)
};
