/*
 * Keeps the requested layout and the turns that the screen may take in step, and watches for turns
 * of the screen. ChangeOrientation and the load handler set Orientation and then call
 * ForceOrientation, which turns the screen. The lock methods only change which turns are allowed.
 * Separately, a repeating routine compares the screen's turn with DeviceOrientation and informs
 * the listeners.
 */
#include "spare/core/platform/ScreenManager.h"
#include "core/platform/QVCore.h"
#include "core/properties/QVPropertyStore.h"
#include "core/routines/MonoBehaviourExtensions.h"
#include "core/systems/ProcessManager.h"
#include "spare/core/scene/ScreenHelpers.h"

namespace Quovell {

REGISTER_TYPE(ScreenManager);

namespace {

ScreenTurn TurnOf(UIOrientation layout) {
    return layout == UIOrientation::Landscape ? ScreenTurn::LandscapeLeft : ScreenTurn::Portrait;
}

// Each layout has two turns that differ by 180 degrees, so they are allowed or forbidden in pairs.
void AllowTurns(bool landscape, bool portrait) {
    Screen::AllowTurn(ScreenTurn::LandscapeLeft, landscape);
    Screen::AllowTurn(ScreenTurn::LandscapeRight, landscape);
    Screen::AllowTurn(ScreenTurn::Portrait, portrait);
    Screen::AllowTurn(ScreenTurn::UpsideDown, portrait);
}

void RequestSave() {
    if (ProcessManager::IsSystemValid<QVPropertyStore>()) QVPropertyStore::SaveDelayed(/*canResolveConflicts=*/false);
}

}

UIOrientation ScreenManager::GetUIOrientationFromScreenSize() {
    return Screen::Width() > Screen::Height() ? UIOrientation::Landscape : UIOrientation::Portrait;
}

ScreenTurn ScreenManager::GetScreenOrientationFromScreenSize() { return TurnOf(GetUIOrientationFromScreenSize()); }

bool ScreenManager::ScreenHasSafeArea() { return QVCore::DoesThisDeviceHaveASafeArea(); }

void ScreenManager::OnCreate() {
    MonoSingleton::OnCreate();
    // An object that isn't the singleton's instance stops here, before it polls or registers
    // handlers.
    if (!IsInstance()) return;
    DeviceOrientation = GetScreenOrientation();
    ControlOrientationLock(false);
    // Must follow the unlock above. If the property store is already loaded, the load handler runs
    // at once and ForceOrientation narrows the allowed turns, which a later unlock would undo.
    Initialise();
    const Wait interval = Seconds(AutoRotationCheckTime);
    StartRoutine(CallRepeatedly(interval, interval, [this] { PollScreenRotate(); }));
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&ScreenManager::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&ScreenManager::Shutdown>(this));
}

void ScreenManager::OnDestroy() {
    Shutdown();
    MonoSingleton::OnDestroy();
}

void ScreenManager::Initialise() {
    // OnCreate calls this directly and also subscribes it to a system action. The flag keeps a
    // repeated call from adding the handlers twice.
    if (std::exchange(m_initialised, true)) return;
    QVPropertyStore::AddLoadHandler(Bind<&ScreenManager::OnPropertyStoreLoad>(this), /*callIfLoaded=*/true);
    QVPropertyStore::AddSaveHandler(Bind<&ScreenManager::OnPropertyStoreSave>(this));
}

void ScreenManager::Shutdown() {
    // Makes a repeated Shutdown harmless, for example from the system action and then from
    // OnDestroy. Clearing the flag lets a later Initialise add the handlers again.
    if (!std::exchange(m_initialised, false)) return;
    QVPropertyStore::RemoveLoadHandler(Bind<&ScreenManager::OnPropertyStoreLoad>(this));
    QVPropertyStore::RemoveSaveHandler(Bind<&ScreenManager::OnPropertyStoreSave>(this));
}

// Ignores the saved orientation and the saved lock. After loading, the layout depends on the shape of the screen.
void ScreenManager::OnPropertyStoreLoad(QVPropertyList&, bool) {
    Orientation = GetUIOrientationFromScreenSize();
    ForceOrientation();
}

void ScreenManager::OnPropertyStoreSave(QVPropertyList& properties) {
    properties.AddProperty(DesiredOrientationsSaveKey, int(Orientation));
    properties.AddProperty(AutoRotateSaveKey, m_userLockedAutoRotate);
}

void ScreenManager::ChangeOrientation(UIOrientation newOrientation, Callback<void()> onOrientationChanged) {
    // On this early return, `onOrientationChanged` isn't called and no save is requested.
    if (newOrientation == UIOrientation::Uninitialised || newOrientation == Orientation) return;
    Orientation = newOrientation;
    ForceOrientation();
    RequestSave();
    onOrientationChanged();
}

// Turns the screen to the requested layout. It still turns by 180 degrees with the device, unless the player has locked
// the orientation.
void ScreenManager::ForceOrientation() {
    if (Orientation == UIOrientation::Uninitialised) return;
    Screen::SetWantedTurn(TurnOf(Orientation));
    // With the player's lock on, the allowed turns stay as they are and no return to automatic
    // turning is scheduled.
    if (m_userLockedAutoRotate) return;
    AllowTurns(Orientation == UIOrientation::Landscape, Orientation == UIOrientation::Portrait);
    // Drops a return to automatic turning that is still pending, so that several changes in one
    // frame leave only one such routine.
    SafeStopCoroutine(m_reapplyAutoRotation);
    // Waits for the end of the frame so that the fixed turn set above comes first. Automatic
    // turning then chooses only between the two turns of the current layout.
    m_reapplyAutoRotation = StartRoutine(CallAfter(EndOfFrame(), [] { Screen::SetWantedTurn(ScreenTurn::Automatic); }));
}

void ScreenManager::SetOrientationLock(bool setLock) {
    // Doesn't go through ToggleOrientationLock, which would ignore an unlock while the player's
    // lock is on.
    ControlOrientationLock(setLock);
    m_userLockedAutoRotate = setLock;
    RequestSave();
}

void ScreenManager::ToggleOrientationLock(bool setLock) {
    if (!m_userLockedAutoRotate) ControlOrientationLock(setLock);
}

void ScreenManager::ControlOrientationLock(bool setLock) const {
    const bool isLandscape = ScreenOrientationExtensions::IsLandscape(DeviceOrientation);
    // In LandscapeLeft, a lock gives AllowTurns(true, false), and an unlock gives AllowTurns(true,
    // true). A turn that isn't landscape counts as portrait, even Unknown.
    AllowTurns(isLandscape || !setLock, !isLandscape || !setLock);
}

void ScreenManager::PollScreenRotate() {
    if (GetScreenOrientation() == DeviceOrientation) return;
    // Updated before the listeners run, so that they can read the new turn from DeviceOrientation.
    DeviceOrientation = GetScreenOrientation();
    OnOrientationChange.Invoke();
}

}
