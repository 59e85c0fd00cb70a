#pragma once

#include <functional>

#include "core/systems/HasInstance.h"
#include "shell/stacks/OverlayRoot.h"

class QVSlideAnimator;

// The curtain: two panels that meet in the middle of the screen and hide it while a zone, the builder or a run is made
// ready. Lives in the interface scene; without it every request does nothing.
class ZoneTransitionOverlay : public OverlayRoot, public HasInstance<ZoneTransitionOverlay> {
public:
    // Closing, closed or opening.
    static bool IsActive();
    static bool IsTransitioning();
    static bool IsOpening();

    // Closes it; one that is opening turns round where it is. The action runs once the panels rest, and takes the place
    // of an earlier one that still waits.
    static void TransitionIn(std::function<void()> onFinished = {});
    static void TransitionOut();
    static Routine WaitForTransitionEnd();

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    Routine RunFinishAction();
    Routine HideOnceOpen();

    Ref<QVSlideAnimator> m_screenBlockLeft, m_screenBlockRight; // authored

    Ref<Running> m_onTransitionFinishCoroutine, m_opening;
    std::function<void()> m_onTransitionFinishAction;

    DESCRIBE(ZoneTransitionOverlay, OverlayRoot, m_screenBlockLeft, m_screenBlockRight)
};
