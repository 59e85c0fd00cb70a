#include "run/player/input/ZoltController.h"
#include "common/events/EventDispatch.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/tutorial/TutorialSystem.h"
#include "shell/gestures/DetectClickOrTap.h"

REGISTER_TYPE(ZoltController);

using ControlType = TutorialSystem::ControlType;

namespace {

Vector2 ScreenCentre() { return Vector2(Screen::Width() / 2, Screen::Height() / 2); }

}

void ZoltController::OnCreate() {
    EventDispatch::RegisterInterest("ResetGameState", this, &ZoltController::Event_ResetGameState);
    EventDispatch::RegisterInterest("StartGameState", this, &ZoltController::Event_StartGameState);
    EventDispatch::RegisterInterest("AllowSnapfinInput", this, &ZoltController::Event_AllowSnapfinInput);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &ZoltController::Event_OnZoltDeath);
}

void ZoltController::Event_ResetGameState(AppMode) {
    m_jumpPermitted = m_rollPermitted = true;
    m_autoJumpActive = false;
}

void ZoltController::Event_StartGameState(AppMode) {
    ResetControls();
    m_snapfinInputAllowed = false;
}

void ZoltController::OnUpdate() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    if (!runner || (runner->CurrentSpline() && !runner->PastStartLine())) return;

    Wishes wishes = ReadKeys();
    AddGestures(wishes);
    if (Move(wishes) && m_snapfinInputAllowed) SendSnapfinInput();
    // Accept a tap if the runner may roll or can attack an enemy.
    if (wishes.tap && (m_rollPermitted || m_snapfinInputAllowed)) Tap(m_simpleGestureMonitor.TapPosition());
    if (!wishes.keyTap) return;

    Tap(ScreenCentre());
    // The keyboard keys that stand for a tap, such as Space, also start a boost, except while the runner is flying.
    if (runner->CurrentState() && !runner->CurrentState()->IsFlying())
        EventDispatch::GenerateEvent("OnVriskAutoTrigger");
}

ZoltController::Wishes ZoltController::ReadKeys() {
    using Input::Pressed;
    const Wishes wishes{.left = Pressed(KeyName::Left),
                        .right = Pressed(KeyName::Right),
                        .roll = Pressed(KeyName::Down),
                        .jump = Pressed(KeyName::Up),
                        .keyTap =
                            Pressed(KeyName::Space) || Pressed(KeyName::RightControl) || Pressed(KeyName::Keypad0)};
    if (wishes == Wishes() || !Device::desktop()) return {};
    TutorialSystem::SetControlType(ControlType::Keyboard);
    return wishes;
}

void ZoltController::AddGestures(Wishes& wishes) {
    SimpleGestureMonitor& monitor = m_simpleGestureMonitor;
    monitor.Update();
    if (monitor.Swipe() == CartesianDir::None && !monitor.TapDetected()) return;
    wishes.left |= monitor.SwipeLeftDetected();
    wishes.right |= monitor.SwipeRightDetected();
    wishes.roll |= monitor.SwipeDownDetected();
    wishes.jump |= monitor.SwipeUpDetected();
    wishes.tap = monitor.TapDetected();
    TutorialSystem::SetControlType(DetectClickOrTap::PlayerPressedPlayWithMouse() ? ControlType::Mouse
                                                                                  : ControlType::TouchOrUnknown);
}

// Starts the movement that the player wants, at most one per frame. Returns false if the player wants none, or if the
// tutorial forbids the movement.
bool ZoltController::Move(const Wishes& wishes) {
    ZoltSplineTracker& runner = *Zolt::Tracker();
    if (wishes.left || wishes.right) {
        const bool permitted = wishes.left ? m_strafeLeftPermitted : m_strafeRightPermitted;
        if (permitted) runner.Strafe(wishes.left ? SideDirection::Left : SideDirection::Right);
        return permitted;
    }
    if (wishes.roll) {
        if (m_rollPermitted && !m_snapfinInputAllowed) {
            runner.Roll();
            runner.Dive();
        }
        return m_rollPermitted;
    }
    if (!wishes.jump || !m_jumpPermitted) return false;
    runner.Jump();
    return true;
}

void ZoltController::Tap(Vector2 screenPosition) {
    Zolt::Tracker()->Tap(screenPosition);
    if (m_snapfinInputAllowed) EventDispatch::GenerateEvent("SnapfinInputTriggered");
}

void ZoltController::SendSnapfinInput() {
    Zolt::Tracker()->Tap(ScreenCentre());
    EventDispatch::GenerateEvent("SnapfinInputTriggered");
}
