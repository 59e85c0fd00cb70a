#pragma once

#include "core/systems/HasInstance.h"
#include "shell/stacks/OverlayRoot.h"
#include <functional>

class QVSlideAnimator;

// A curtain of two panels, which hides the screen while a zone, the builder or a run is prepared. Lives in the
// interface scene.
class ZoneTransitionOverlay : public OverlayRoot, public HasInstance<ZoneTransitionOverlay> {
public:
    // True while the curtain closes, is closed or opens.
    static bool IsActive();
    static bool IsTransitioning();
    static bool IsOpening();

    // Closes the curtain, even if the curtain is just opening. Calls `onFinished` once the curtain is closed. A new
    // callback replaces an earlier callback that has not been called yet.
    static void TransitionIn(std::function<void()> onFinished = {});
    static void TransitionOut();
    static Routine WaitForTransitionEnd();

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    Routine RunFinishAction();
    Routine HideOnceOpen();

    Ref<QVSlideAnimator> m_screenBlockLeft, m_screenBlockRight;

    Ref<Running> m_onTransitionFinishCoroutine, m_opening;
    std::function<void()> m_onTransitionFinishAction;

    DESCRIBE(ZoneTransitionOverlay, OverlayRoot, m_screenBlockLeft, m_screenBlockRight)
};
