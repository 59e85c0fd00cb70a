#pragma once
#include "core/Engine.h"

namespace engine {
class SceneText;
}

// The board with the zone's name, which swings down from under the top bar when the builder opens, sways there, and
// swings away again. It stands in the game's scene, held before the camera; its object is the hinge.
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
    Routine AnimateIn(); // and sway
    Routine AnimateOut();

    void Event_BuilderMenuShown();

    // Authored
    Ref<Object> m_sign;
    Ref<SceneText> m_signText;
    Curve m_signIntroCurve = Curve::Ease(0, 1, 1, 0); // shares of MaxRotation
    Curve m_signOutroCurve = Curve::Ease(0, 0, 1, 1); // shares of the way there
    Curve m_signSwayCurve = Curve::Ease(0, 0, 1, 0);  // shares of m_swayRotationDegrees
    // x and y are shares of the screen, from below the top bar; z is the distance at TargetFov.
    Vector3 m_hideViewportOffset{0.5f, 0.01f, 7.5f}, m_showViewportOffset{0.5f, 0, 7.5f};
    float m_animateInDuration = 3, m_swayDuration = 3, m_animateOutDuration = 1, m_viewportLerpDuration = 0.5f;
    float m_swayRotationDegrees = 10;
    bool m_invertInRotation = false, m_invertOutRotation = false;

    Vector3 m_targetViewportOffset;
    float m_angle = MaxRotation; // about the hinge; 0 faces the camera
    Ref<Running> m_swing;

    DESCRIBE(BuilderZoneSign, Component, m_sign, m_signText, m_signIntroCurve, m_signOutroCurve, m_signSwayCurve,
             m_hideViewportOffset, m_showViewportOffset, m_animateInDuration, m_swayDuration, m_animateOutDuration,
             m_viewportLerpDuration, m_swayRotationDegrees, m_invertInRotation, m_invertOutRotation)
};
