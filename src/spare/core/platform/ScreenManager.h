#pragma once
#include "core/events/FastAction.h"
#include "core/systems/MonoSingleton.h"
#include "engine/device/Screen.h"

namespace Quovell {

class QVPropertyList;

ENUMERATION(UIOrientation, Uninitialised, Portrait, Landscape)

// Switches the application between portrait and landscape layout. Calls OnOrientationChange whenever the screen has
// turned.
class ScreenManager : public MonoSingleton<ScreenManager> {
public:
    static constexpr std::string_view DesiredOrientationsSaveKey = "desired_screen_orientation",
                                      AutoRotateSaveKey = "user_locked_auto_rotate";
    static constexpr float AutoRotationCheckTime = 0.25f;

    // Returns Portrait for a square screen.
    static UIOrientation GetUIOrientationFromScreenSize();
    static UIOrientation ConvertScreenToUIOrientation() { return GetUIOrientationFromScreenSize(); }
    static ScreenTurn GetScreenOrientationFromScreenSize();
    static ScreenTurn GetScreenOrientation() { return Screen::Turn(); }
    static bool ScreenHasSafeArea();

    void Initialise();
    void Shutdown();

    // Does nothing if the application already has the orientation `newOrientation`.
    void ChangeOrientation(UIOrientation newOrientation, Callback<void()> onOrientationChanged = {});
    void ForceOrientation();

    bool IsOrientationLocked() const { return m_userLockedAutoRotate; }
    // Sets the player's own orientation lock. While the orientation is locked, turning the device doesn't change
    // between portrait and landscape.
    void SetOrientationLock(bool setLock);
    // Locks or unlocks the screen orientation. Has no effect while the player's own lock is on (see
    // SetOrientationLock).
    void ToggleOrientationLock(bool setLock);
    void ControlOrientationLock(bool setLock) const;

    UIOrientation Orientation = UIOrientation::Uninitialised; // the requested layout
    ScreenTurn DeviceOrientation = ScreenTurn::Unknown;       // the current orientation, updated every 0.25 seconds
    FastAction<> OnOrientationChange;
    // This class never calls these listeners. Other code must call them when the safe area has changed.
    Listeners<bool> OnSafeAreaChange;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnPropertyStoreLoad(QVPropertyList&, bool);
    void OnPropertyStoreSave(QVPropertyList& properties);
    void PollScreenRotate();

    Ref<Running> m_reapplyAutoRotation;
    bool m_userLockedAutoRotate = false, m_initialised = false;

    DESCRIBE(ScreenManager, MonoSingleton<ScreenManager>)
};

}

using Quovell::ScreenManager;
