#pragma once
#include "common/AppModes.h"
#include "shell/gestures/SimpleGestureMonitor.h"

// Turns the player's gestures, and the keys of a desktop, into the runner's actions. On the character's root.
class ZoltController : public Component {
public:
    void EnableControls() { SetEnabled(true); }
    void DisableControls() { SetEnabled(false); }
    void ResetControls() { m_simpleGestureMonitor.Reset(); } // forgets what he was about to ask for

    // The tutorial allows one thing at a time. Rolling includes dives and taps.
    void AllowJump() { m_jumpPermitted = true; }
    void DisallowJump() { m_jumpPermitted = false; }
    void AllowRoll() { m_rollPermitted = true; }
    void DisallowRoll() { m_rollPermitted = false; }
    void AllowStrafeLeft() { m_strafeLeftPermitted = true; }
    void DisallowStrafeLeft() { m_strafeLeftPermitted = false; }
    void AllowStrafeRight() { m_strafeRightPermitted = true; }
    void DisallowStrafeRight() { m_strafeRightPermitted = false; }

    // The present jump is the start of an attack from the ground.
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
    // What the player asks for in one frame.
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
    bool m_snapfinInputAllowed = false; // every gesture also attacks the marked enemy

    DESCRIBE(ZoltController, Component)
};
