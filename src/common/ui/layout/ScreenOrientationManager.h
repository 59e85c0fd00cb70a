#pragma once
#include "core/Engine.h"
#include "engine/device/Screen.h"

// Turns the screen once, to match how the device is held. After that, the screen keeps its orientation until
// UnlockRotation is called.
class ScreenOrientationManager : public Component {
public:
    // Allows only portrait or only landscape rotations, depending on `turn`.
    void LockRotation(DeviceTurn turn);
    void UnlockRotation();
    void UpdateRotationLock(bool lock);
    void PerformRotations();

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnFocus(bool gained) override;

private:
    bool ReadDeviceOrientation();

    bool m_rotationLocked = false, m_allowLandscape = true, m_allowPortrait = true;
    DeviceTurn m_currentDeviceOrientation = DeviceTurn::Portrait; // unchanged while the device lies flat

    DESCRIBE(ScreenOrientationManager, Component, m_rotationLocked, m_allowLandscape, m_allowPortrait, LockRotation,
             UnlockRotation, UpdateRotationLock, PerformRotations)
};
