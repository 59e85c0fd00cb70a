#pragma once
#include "shell/stacks/OverlayRoot.h"

// Points a new player at an element of a screen: with a spotlight, a hand, and a blocker that stops touches elsewhere.
// Use it through the FTUEManager.
class OverlayFTUE : public OverlayRoot {
public:
    void EnableHighlight(Ref<Object> target, float visualDelay, bool enableSpotlight, bool enablePointer,
                         bool enableBlocker, float rotation);
    void DisableHighlight();
    bool HighlightActive() const { return m_highlightMovementRoot->Active(); }

protected:
    void OnStart() override;

private:
    struct Look {
        bool spotlight, pointer, blocker;
        float rotation;
    };

    Routine ShowHighlight(Ref<Object> target, float visualDelay, Look look);
    Routine Follow(Ref<Object> target);
    Routine HideHighlight();
    Routine FadeTo(float alpha, float fullDuration);

    Ref<Object> m_highlightMovementRoot, m_spotlightRoot, m_pointerRoot, m_raycastBlockerRoot;
    Ref<CanvasGroup> m_highlightCanvasGroup;
    float m_highlightDisabledDuration = 0.25f, m_highlightEnabledDuration = 0.5f;

    DESCRIBE(OverlayFTUE, OverlayRoot, m_highlightMovementRoot, m_spotlightRoot, m_pointerRoot, m_raycastBlockerRoot,
             m_highlightCanvasGroup, m_highlightDisabledDuration, m_highlightEnabledDuration)
};
