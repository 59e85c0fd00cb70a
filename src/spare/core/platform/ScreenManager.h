#pragma once
#include "core/events/FastAction.h"
#include "core/systems/MonoSingleton.h"
#include "engine/device/Screen.h"

namespace Quovell {

class QVPropertyList;

ENUMERATION(UIOrientation, Uninitialised, Portrait, Landscape)

// Keeps the application upright or on its side, lets the screen turn within that layout unless the player has locked
// it, and tells when it has turned. Layout and lock are saved, but each start takes the layout from the screen's shape
// and begins unlocked.
class ScreenManager : public MonoSingleton<ScreenManager> {
public:
    static constexpr std::string_view DesiredOrientationsSaveKey = "desired_screen_orientation",
                                      AutoRotateSaveKey = "user_locked_auto_rotate";
    static constexpr float AutoRotationCheckTime = 0.25f;

    // A square screen is upright.
    static UIOrientation GetUIOrientationFromScreenSize();
    static UIOrientation ConvertScreenToUIOrientation() { return GetUIOrientationFromScreenSize(); }
    static ScreenTurn GetScreenOrientationFromScreenSize();
    static ScreenTurn GetScreenOrientation() { return Screen::Turn(); }
    static bool ScreenHasSafeArea();

    void Initialise();
    void Shutdown();

    // The callback comes only if the layout has changed.
    void ChangeOrientation(UIOrientation newOrientation, Callback<void()> onOrientationChanged = {});
    void ForceOrientation();

    bool IsOrientationLocked() const { return m_userLockedAutoRotate; }
    void SetOrientationLock(bool setLock);    // for the player
    void ToggleOrientationLock(bool setLock); // for the game: the player's lock goes first
    void ControlOrientationLock(bool setLock) const;

    UIOrientation Orientation = UIOrientation::Uninitialised; // the layout that is wanted
    ScreenTurn DeviceOrientation = ScreenTurn::Unknown;       // as it was last seen
    FastAction<> OnOrientationChange;
    Listeners<bool> OnSafeAreaChange; // for whoever learns of a change to raise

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
