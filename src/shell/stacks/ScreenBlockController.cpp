#include "shell/stacks/ScreenBlockController.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/Camera.h"

REGISTER_TYPE(ScreenBlockController);

void ScreenBlockController::OnStart() {
    EventDispatch::RegisterInterest("OnDialogShown", this, &ScreenBlockController::Lift);
    SetBlockingEnabled(false);
}

void ScreenBlockController::OnFocus(bool gained) {
    // A touch while a run is being prepared could open a page or an advert, and the run would begin behind it.
    if (gained && !AppModes::PreparingGame()) Lift();
}

void ScreenBlockController::SetBlockingEnabled(bool blocked) {
    m_blockedFromGame = blocked;
    if (const Ref<Camera> camera = GetObject().Find<Camera>()) camera->SetEnabled(IsBlocked());
    if (m_screenBlockCanvas) m_screenBlockCanvas->SetActive(IsBlocked());
}

Routine ScreenBlockController::BlockForSeconds(int seconds) {
    SetBlockingEnabled(true);
    co_await Seconds(seconds);
    SetBlockingEnabled(false);
}

void ScreenBlockController::Lift() {
    StopRoutines();
    SetBlockingEnabled(false);
}
