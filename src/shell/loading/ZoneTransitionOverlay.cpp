#include "shell/loading/ZoneTransitionOverlay.h"
#include "common/Quitting.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "core/systems/ProcessManager.h"
#include "shell/stacks/OverlaySystem.h"
#include <utility>

REGISTER_TYPE(ZoneTransitionOverlay);

void ZoneTransitionOverlay::OnCreate() {
    OverlayRoot::OnCreate();
    s_instance = this;
}

void ZoneTransitionOverlay::OnDisable() {
    StopRoutine(m_onTransitionFinishCoroutine);
    if (m_onTransitionFinishAction && !Quitting::IsQuitting()) std::exchange(m_onTransitionFinishAction, {})();
}

bool ZoneTransitionOverlay::IsActive() {
    const Ref<OverlaySystem> overlays = ProcessManager::GetSystemSafe<OverlaySystem>();
    return s_instance && s_instance->GetObject().Active() && overlays && overlays->IsOpen(s_instance);
}

bool ZoneTransitionOverlay::IsTransitioning() {
    return s_instance && (s_instance->m_screenBlockLeft->IsSliding() || s_instance->m_screenBlockRight->IsSliding());
}

// Returns true from the moment when the two panels start to move apart until the overlay is hidden.
bool ZoneTransitionOverlay::IsOpening() { return s_instance && s_instance->m_opening; }

void ZoneTransitionOverlay::TransitionIn(std::function<void()> onFinished) {
    if (!s_instance) return;
    ZoneTransitionOverlay& curtain = *s_instance;

    if (!IsActive() || IsOpening()) {
        curtain.StopRoutines();
        OverlaySystem::Instance().ShowOverlay(s_instance);
        curtain.m_screenBlockLeft->SlideOn();
        curtain.m_screenBlockRight->SlideOn();
    }
    if (!onFinished) return;
    curtain.m_onTransitionFinishAction = std::move(onFinished);
    if (!curtain.m_onTransitionFinishCoroutine)
        curtain.m_onTransitionFinishCoroutine = curtain.StartRoutine(curtain.RunFinishAction());
}

void ZoneTransitionOverlay::TransitionOut() {
    if (!IsActive() || IsOpening() || Quitting::IsQuitting()) return;
    ZoneTransitionOverlay& curtain = *s_instance;

    StopRoutine(curtain.m_onTransitionFinishCoroutine);
    curtain.m_screenBlockLeft->SlideOff();
    curtain.m_screenBlockRight->SlideOff();
    curtain.m_opening = curtain.StartRoutine(curtain.HideOnceOpen());
}

Routine ZoneTransitionOverlay::WaitForTransitionEnd() {
    co_await Until([] { return !IsTransitioning(); });
}

Routine ZoneTransitionOverlay::RunFinishAction() {
    co_await WaitForTransitionEnd();
    // Clear this member first: the following action may call TransitionIn, which starts a new routine only if the
    // member is empty.
    m_onTransitionFinishCoroutine = {};
    std::exchange(m_onTransitionFinishAction, {})();
}

Routine ZoneTransitionOverlay::HideOnceOpen() {
    co_await WaitForTransitionEnd();
    Close();
}
