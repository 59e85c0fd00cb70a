#pragma once
#include "run/cameras/CameraTypeMain.h"

// Base class for classes that choose which CameraType the main camera follows. The CameraScheduler enables only one
// GameCamera at a time.
class GameCamera : public Component {
public:
    // Does nothing if `newCamera` is null, because the content files may leave out some cameras.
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
