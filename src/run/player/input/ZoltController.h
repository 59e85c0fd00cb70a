#pragma once
#include "common/AppModes.h"
#include "shell/gestures/SimpleGestureMonitor.h"

// Turns gestures and keyboard input into the runner's actions. Sits on the character's root object.
class ZoltController : public Component {
public:
    void EnableControls() { SetEnabled(true); }
    void DisableControls() { SetEnabled(false); }
    void ResetControls() { m_simpleGestureMonitor.Reset(); } // forgets a gesture that has begun

    // These functions allow or forbid a kind of movement. The tutorial allows only one at a time.
    void AllowJump() { m_jumpPermitted = true; }
    void DisallowJump() { m_jumpPermitted = false; }
    // Allows rolls, dives and taps.
    void AllowRoll() { m_rollPermitted = true; }
    void DisallowRoll() { m_rollPermitted = false; }
    void AllowStrafeLeft() { m_strafeLeftPermitted = true; }
    void DisallowStrafeLeft() { m_strafeLeftPermitted = false; }
    void AllowStrafeRight() { m_strafeRightPermitted = true; }
    void DisallowStrafeRight() { m_strafeRightPermitted = false; }

    // True while the runner jumps automatically to attack an enemy, because attacks start in the air.
    bool IsAutoJumpActive() const { return m_autoJumpActive; }
    void ActivateAutoJump() { m_autoJumpActive = true; }
    void DeactivateAutoJump() { m_autoJumpActive = false; }

    // Attacks the marked enemy.
    void SendSnapfinInput();

protected:
    void OnCreate() override;
    void OnEnable() override { ResetControls(); }
    void OnUpdate() override;

private:
    // The player's input in one frame.
    struct Wishes {
        bool left = false, right = false, roll = false, jump = false, tap = false, keyTap = false;
        bool operator==(const Wishes&) const = default;
    };

    void Event_ResetGameState(AppMode);
    void Event_StartGameState(AppMode);
    void Event_AllowSnapfinInput(bool allowed) { m_snapfinInputAllowed = allowed; }
    void Event_OnZoltDeath(std::string_view) { DeactivateAutoJump(); }

    static Wishes ReadKeys();
    void AddGestures(Wishes& wishes);
    bool Move(const Wishes& wishes);
    void Tap(Vector2 screenPosition);

    SimpleGestureMonitor m_simpleGestureMonitor;
    bool m_jumpPermitted = true, m_rollPermitted = true, m_strafeLeftPermitted = true, m_strafeRightPermitted = true;
    bool m_autoJumpActive = false;
    bool m_snapfinInputAllowed = false; // if true, every gesture also attacks the marked enemy

    DESCRIBE(ZoltController, Component)
};
