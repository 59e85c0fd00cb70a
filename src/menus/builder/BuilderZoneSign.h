#pragma once
#include "core/Engine.h"

namespace engine {
class SceneText;
}

// The sign with the zone's name. Swings down from behind the top bar when the builder opens, and away when the builder
// closes.
class BuilderZoneSign : public Component {
public:
    void ShowSign();
    void HideSign();

protected:
    void OnStart() override;

private:
    static constexpr float MaxRotation = 180, TargetFov = 60;

    void SetActive(bool active);
    void UpdateSignPosition();
    void UpdateZoneName();
    Routine AnimateIn(); // swings the sign down, then lets it sway until this routine is stopped
    Routine AnimateOut();

    void Event_BuilderMenuShown();

    Ref<Object> m_sign;
    Ref<SceneText> m_signText;
    Curve m_signIntroCurve = Curve::Ease(0, 1, 1, 0); // fraction of MaxRotation over time
    Curve m_signOutroCurve = Curve::Ease(0, 0, 1, 1); // progress (0 to 1) from the current angle to MaxRotation
    Curve m_signSwayCurve = Curve::Ease(0, 0, 1, 0);  // fraction of m_swayRotationDegrees over time
    // Positions of the sign while hidden and while shown. x and y are fractions of the screen.
    Vector3 m_hideViewportOffset{0.5f, 0.01f, 7.5f}, m_showViewportOffset{0.5f, 0, 7.5f};
    float m_animateInDuration = 3, m_swayDuration = 3, m_animateOutDuration = 1, m_viewportLerpDuration = 0.5f;
    float m_swayRotationDegrees = 10;
    bool m_invertInRotation = false, m_invertOutRotation = false;

    Vector3 m_targetViewportOffset;
    float m_angle = MaxRotation; // degrees around the hinge; at 0 the sign faces the camera
    Ref<Running> m_swing;

    DESCRIBE(BuilderZoneSign, Component, m_sign, m_signText, m_signIntroCurve, m_signOutroCurve, m_signSwayCurve,
             m_hideViewportOffset, m_showViewportOffset, m_animateInDuration, m_swayDuration, m_animateOutDuration,
             m_viewportLerpDuration, m_swayRotationDegrees, m_invertInRotation, m_invertOutRotation)
};
