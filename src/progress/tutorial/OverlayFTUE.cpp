#include "progress/tutorial/OverlayFTUE.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "progress/tutorial/FTUEManager.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(OverlayFTUE);

void OverlayFTUE::OnStart() {
    OverlayRoot::OnStart();
    OverlaySystem::Instance().ShowOverlay(this);
    if (FTUEManager::NotNull()) FTUEManager::Instance()->Init(this);
    m_highlightMovementRoot->SetActive(false);
    m_highlightCanvasGroup->SetAlpha(0);
}

void OverlayFTUE::EnableHighlight(Ref<Object> target, float visualDelay, bool enableSpotlight, bool enablePointer,
                                  bool enableBlocker, float rotation) {
    StopRoutines();
    if (target)
        StartRoutine(ShowHighlight(target, visualDelay, {enableSpotlight, enablePointer, enableBlocker, rotation}));
}

void OverlayFTUE::DisableHighlight() {
    StopRoutines();
    StartRoutine(HideHighlight());
}

Routine OverlayFTUE::ShowHighlight(Ref<Object> target, float visualDelay, Look look) {
    co_await HideHighlight();
    if (!target) co_return;
    m_highlightMovementRoot->SetActive(true);
    m_highlightMovementRoot->SetLocalRotation(FromEuler(0, 0, look.rotation));
    m_spotlightRoot->SetActive(look.spotlight);
    m_pointerRoot->SetActive(look.pointer);
    m_raycastBlockerRoot->SetActive(look.blocker);
    StartRoutine(Follow(target));

    if (visualDelay > 0) co_await RealSeconds(visualDelay);
    co_await FadeTo(1, m_highlightEnabledDuration);
}

// Moves the highlight with the target. When the target is destroyed, removes the highlight, so that the highlight no
// longer blocks the player's touches.
Routine OverlayFTUE::Follow(Ref<Object> target) {
    for (; target; co_await NextFrame()) {
        const auto corners = Rectangle::Of(*target).WorldCorners();
        m_highlightMovementRoot->SetPosition((corners[0] + corners[2]) / 2.0f);
    }
    DisableHighlight();
}

Routine OverlayFTUE::HideHighlight() {
    if (HighlightActive()) co_await FadeTo(0, m_highlightDisabledDuration);
    m_highlightCanvasGroup->SetAlpha(0);
    m_highlightMovementRoot->SetActive(false);
}

Routine OverlayFTUE::FadeTo(float alpha, float fullDuration) {
    while (m_highlightCanvasGroup->Alpha() != alpha) {
        co_await NextFrame();
        m_highlightCanvasGroup->SetAlpha(
            MoveTowards(m_highlightCanvasGroup->Alpha(), alpha, Clock::UnscaledFrameTime() / fullDuration));
    }
}
