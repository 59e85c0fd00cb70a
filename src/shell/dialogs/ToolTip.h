#pragma once
#include "core/Engine.h"
#include "engine/ui/pointers/PointerHandler.h"

#include <optional>

namespace engine {
class Rectangle;
class SoundClip;
}

class QVPop;

// A bubble that explains something. It pops in, keeps its body on the screen, points at its target, and leaves at the
// next touch, at the back key or after a while. Its object is authored inactive.
class ToolTip : public Component, public PointerHandler {
public:
    ENUMERATION(TapResponse, Hide, Stay, Bounce)

    bool IsActive() const { return m_toolTipActive; }
    void SetActive(bool active);
    void Activate() { SetActive(true); }
    void Deactivate() { SetActive(false); }
    void Toggle() { SetActive(!m_toolTipActive); }
    void Action_Toggle() { Toggle(); }

    // Places in the world.
    void ActivateAtPosition(Vector3 position);
    void SetPosition(Vector3 position);
    void SetArrowTarget(Ref<Object> target);

    // Both keep it from hiding at the touch of this frame.
    void Stay() { m_tooltipSkipNextUpdate = true; }
    void Bounce();
    void BounceActive();

    bool OnBackButton(); // hides the tooltip and consumes the press, if m_hideOnBackButton

    // The click too, or it would go to the button below which the tooltip hangs.
    PointerEvents Handles() const override { return PointerEvents::Press | PointerEvents::Click; }
    void OnPointerUp(const PointerEvent&) override { Respond(m_tooltipTapResponse); }

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Respond(TapResponse response);
    void Arrange();
    void KeepBodyOnScreen();
    void ListenToBackButton(bool listen);

    // Authored
    TapResponse m_tooltipTapResponse = TapResponse::Hide; // to a tap on it
    TapResponse m_updateTapResponse = TapResponse::Hide;  // to a tap anywhere
    bool m_hideOnBackButton = true, m_autoHide = false;
    float m_autoHideDelay = 3;
    Ref<SoundClip> m_selectionSound, m_bounceSound;
    Ref<Rectangle> m_tooltipRect, m_tooltipBackground; // all of it; its body
    Ref<Object> m_tooltipArrow, m_arrowTarget;
    Ref<QVPop> m_pop;
    CallbackList<> m_onActivateCallback, m_onDeactivateCallback;

    std::optional<Vector2> m_bodyAtRest;
    float m_autoHideCounter = 0;
    int m_shownInFrame = -1;
    bool m_toolTipActive = false, m_tooltipSkipNextUpdate = false;

    DESCRIBE(ToolTip, Component, m_tooltipTapResponse, m_updateTapResponse, m_hideOnBackButton, m_autoHide,
             m_autoHideDelay, m_selectionSound, m_bounceSound, m_tooltipRect, m_tooltipBackground, m_tooltipArrow,
             m_arrowTarget, m_pop, m_onActivateCallback, m_onDeactivateCallback, Activate, Deactivate, Toggle,
             Action_Toggle, Stay, Bounce, BounceActive)
};
