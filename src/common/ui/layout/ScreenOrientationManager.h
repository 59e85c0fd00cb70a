#pragma once
#include "core/Engine.h"
#include "engine/device/Screen.h"

// While the screen may turn by itself, turns it the way in which the device is held.
class ScreenOrientationManager : public Component {
public:
    // Allows only the turns of that shape.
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
    DeviceTurn m_currentDeviceOrientation = DeviceTurn::Portrait; // never lying flat

    DESCRIBE(ScreenOrientationManager, Component, m_rotationLocked, m_allowLandscape, m_allowPortrait, LockRotation,
             UnlockRotation, UpdateRotationLock, PerformRotations)
};
