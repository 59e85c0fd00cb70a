#pragma once
#include "common/AppModes.h"
#include "core/systems/HasInstance.h"
#include "run/cameras/GameCamera.h"
#include "run/cameras/GameCameraType.h"

// Enables one of the three GameCameras: behind, beside or in front of the runner. The current phase of a boss battle
// decides which.
class CameraScheduler : public Component, public HasInstance<CameraScheduler> {
public:
    static Ref<GameCamera> GetCurrentGameCamera() { return Instance()->CurrentGameCamera(); }
    static void UseAnimationCamera(Ref<CameraTypeAnimation> animationCamera);
    static void ClearAnimationCamera() { UseAnimationCamera({}); }

    void SwitchToCamera(GameCameraType type);
    void SetCameraTypeActive(GameCameraType type, bool active) { m_cameras[int(type)]->SetEnabled(active); }
    Ref<GameCamera> CurrentGameCamera() const { return m_cameras[int(m_currentCamera)]; }
    Ref<CameraTypeMain> MainCamera() const { return CurrentGameCamera()->MainCamera(); }

private:
    void OnStart() override;
    void OnUpdate() override;
    void StoreGameCameras();

    void Event_OnBossBattlePhaseStart(int phaseIndex);
    void Event_OnBossBattleEnd() { SwitchToCamera(GameCameraType::Behind); }
    void Event_ResetGameState(AppMode mode);
    void Event_OnLoadingScreenTransitionedOut() { m_cameraEnabled = true; }

    std::array<Ref<GameCamera>, 3> m_cameras; // indexed by GameCameraType
    GameCameraType m_currentCamera = GameCameraType::Behind;
    bool m_cameraEnabled = false;

    DESCRIBE(CameraScheduler, Component)
};
