#pragma once
#include "run/cameras/CameraTypeMain.h"

// Chooses the camera type that the main camera follows. The scheduler has one of the three enabled at a time, and only
// that one has a say.
class GameCamera : public Component {
public:
    // A type that is none changes nothing, so a slot may stay empty.
    void SetActiveCamera(Ref<CameraType> newCamera, float transitionTime);
    Ref<CameraType> CurrentCameraType() const { return m_currentCameraType; }
    float CurrentTransitionTime() const { return m_currentTransitionTime; }
    void SetCurrentTransitionTime(float seconds) { m_currentTransitionTime = seconds; }

    Ref<CameraTypeMain> MainCamera() const { return m_mainCamera; }
    Ref<Camera> GetCamera() const { return m_mainCamera->GetCamera(); }

protected:
    void OnCreate() override { m_mainCamera = CameraTypeMain::Find(); }
    void OnUpdate() override { m_mainCamera->SetCamera(m_currentCameraType, m_currentTransitionTime); }

    Ref<CameraType> m_defaultCamera;

private:
    Ref<CameraTypeMain> m_mainCamera;
    Ref<CameraType> m_currentCameraType;
    float m_currentTransitionTime = 0;

    DESCRIBE(GameCamera, Component, m_defaultCamera)
};
