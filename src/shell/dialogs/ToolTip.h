#pragma once
#include "core/Engine.h"
#include "engine/ui/pointers/PointerHandler.h"
#include <optional>

namespace engine {
class Rectangle;
class SoundClip;
}

class QVPop;

// An explanation in a bubble that points at its target. Closes at the next touch, at the back key or after a delay. Its
// object must be inactive in the content files.
class ToolTip : public Component, public PointerHandler {
public:
    ENUMERATION(TapResponse, Hide, Stay, Bounce)

    bool IsActive() const { return m_toolTipActive; }
    void SetActive(bool active);
    void Activate() { SetActive(true); }
    void Deactivate() { SetActive(false); }
    void Toggle() { SetActive(!m_toolTipActive); }
    void Action_Toggle() { Toggle(); }

    // Positions are in world space.
    void ActivateAtPosition(Vector3 position);
    void SetPosition(Vector3 position);
    void SetArrowTarget(Ref<Object> target);

    // A tap normally closes the tooltip. Call Stay() or Bounce() in the frame of the tap to keep the tooltip open.
    void Stay() { m_tooltipSkipNextUpdate = true; }
    void Bounce();
    void BounceActive();

    bool OnBackButton(); // never consumes the press, so it also reaches the screens below

    // Handles clicks, too. Otherwise they would go to the button that is the tooltip's parent.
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

    TapResponse m_tooltipTapResponse = TapResponse::Hide;
    TapResponse m_updateTapResponse = TapResponse::Hide; // response to a tap anywhere on the screen
    bool m_hideOnBackButton = true, m_autoHide = false;
    float m_autoHideDelay = 3;
    Ref<SoundClip> m_selectionSound, m_bounceSound;
    // m_tooltipRect is the whole tooltip with its arrow. m_tooltipBackground is only the bubble.
    Ref<Rectangle> m_tooltipRect, m_tooltipBackground;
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
