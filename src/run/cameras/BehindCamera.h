#pragma once
#include "common/AppModes.h"
#include "core/systems/HasInstance.h"
#include "run/cameras/GameCamera.h"
#include "run/track/objects/SpringType.h"

class CameraTypeJumpAttack;
class CameraTypeSetPiece;
class CameraTypeSpline;

// Chooses the camera type for each situation in runs and menus, such as a spring jump or a death. Gives other classes
// access to the main camera.
class BehindCamera : public GameCamera, public HasInstance<BehindCamera> {
public:
    static Ref<CameraTypeMain> GetMainCamera() { return Instance() ? Instance()->MainCamera() : nullptr; }

    void ResetToGameCamera(float transitionTime) { SetActiveCamera(m_defaultCamera, transitionTime); }
    void ForceAttackEndCamera();

    Ref<CameraTypeSetPiece> SetPieceCamera() const { return m_setPieceCamera; }
    Ref<CameraType> DeathCamera() const { return m_deathCamera; }
    Ref<CameraTypeSpline> MenuCameraTypeSpline() const { return m_menuCameraTypeSpline; }

private:
    void OnCreate() override;
    void OnStart() override;

    void Event_ResetGameState(AppMode mode);
    void Event_OnNewGameStarted() { SetActiveCamera(m_preRunCamera, m_toGameTransitionTime); }
    void Event_OnNewGameHudShown() { ResetToGameCamera(m_fromPreRunTransitionTime); }
    void Event_OnZoltDeath(std::string_view reason);
    void Event_OnZoltResurrection();
    void Event_OnSpringStart(SpringType);
    void Event_OnZoltAttack();
    void Event_OnZoltAttackEnd();
    void ShowMenu();

    Ref<CameraType> m_preRunCamera, m_deathCamera, m_springCamera, m_springBossCamera;
    Ref<CameraTypeSetPiece> m_setPieceCamera;
    Ref<CameraTypeJumpAttack> m_attackCamera;
    Ref<CameraTypeSpline> m_menuCameraTypeSpline;
    float m_toGameTransitionTime = 3, m_fromPreRunTransitionTime = 1.5f;

    bool m_attacking = false;

    DESCRIBE(BehindCamera, GameCamera, m_preRunCamera, m_deathCamera, m_springCamera, m_springBossCamera,
             m_setPieceCamera, m_attackCamera, m_menuCameraTypeSpline, m_toGameTransitionTime,
             m_fromPreRunTransitionTime)
};
