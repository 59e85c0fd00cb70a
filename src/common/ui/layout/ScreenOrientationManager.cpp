#include "common/ui/layout/ScreenOrientationManager.h"

REGISTER_TYPE(ScreenOrientationManager);

namespace {

bool IsPortrait(DeviceTurn turn) { return turn == DeviceTurn::Portrait || turn == DeviceTurn::UpsideDown; }
bool IsLandscape(DeviceTurn turn) { return turn == DeviceTurn::LandscapeLeft || turn == DeviceTurn::LandscapeRight; }
bool TurnsByItself() { return Screen::WantedTurn() == ScreenTurn::Automatic; }

}

void ScreenOrientationManager::OnStart() {
    if (!TurnsByItself()) return;
    ReadDeviceOrientation();
    UnlockRotation();
    PerformRotations();
}

void ScreenOrientationManager::OnUpdate() {
    if (TurnsByItself() && ReadDeviceOrientation()) PerformRotations();
}

void ScreenOrientationManager::OnFocus(bool gained) {
    if (!TurnsByItself()) return;
    ReadDeviceOrientation();
    if (gained && m_rotationLocked) UnlockRotation();
}

// Stores how the device is held, unless it lies flat. Returns false if the device is still held in the stored way.
bool ScreenOrientationManager::ReadDeviceOrientation() {
    const DeviceTurn held = Screen::HeldAs();
    if (held == m_currentDeviceOrientation) return false;
    if (IsPortrait(held) || IsLandscape(held)) m_currentDeviceOrientation = held;
    return true;
}

void ScreenOrientationManager::PerformRotations() {
    if (IsPortrait(m_currentDeviceOrientation) ? m_allowPortrait : m_allowLandscape)
        // The cast is valid because DeviceTurn and ScreenTurn have the same values for portrait and landscape.
        Screen::SetWantedTurn(ScreenTurn(m_currentDeviceOrientation));
}

void ScreenOrientationManager::LockRotation(DeviceTurn turn) {
    if (!IsPortrait(turn) && !IsLandscape(turn)) return;
    m_allowPortrait = IsPortrait(turn);
    m_allowLandscape = IsLandscape(turn);
}

void ScreenOrientationManager::UnlockRotation() {
    m_rotationLocked = false;
    m_allowPortrait = m_allowLandscape = true;
    Screen::SetWantedTurn(ScreenTurn::Automatic);
}

void ScreenOrientationManager::UpdateRotationLock(bool lock) {
    if (lock) LockRotation(m_currentDeviceOrientation);
    else UnlockRotation();
}
