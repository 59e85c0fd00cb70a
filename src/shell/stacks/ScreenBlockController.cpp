#include "shell/stacks/ScreenBlockController.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/Camera.h"

REGISTER_TYPE(ScreenBlockController);

namespace {

constexpr double secondsBeforeTheSign = 0.8;

}

void ScreenBlockController::OnStart() {
    EventDispatch::RegisterInterest("OnDialogShown", this, &ScreenBlockController::Lift);
    SetBlockingEnabled(false);
}

void ScreenBlockController::OnFocus(bool gained) {
    if (gained) Lift();
}

void ScreenBlockController::SetBlockingEnabled(bool blocked) {
    m_blockedFromGame = blocked;
    if (const Ref<Camera> camera = GetObject().Find<Camera>()) camera->SetEnabled(IsBlocked());
    if (m_screenBlockCanvas) m_screenBlockCanvas->SetActive(IsBlocked());
    StopRoutine(m_untilTheSign);
    if (m_waitingSign) m_waitingSign->SetActive(false);
}

void ScreenBlockController::ShowThatItWaits() {
    if (m_waitingSign)
        m_untilTheSign =
            StartRoutine(CallAfter(RealSeconds(secondsBeforeTheSign), [this] { m_waitingSign->SetActive(true); }));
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
