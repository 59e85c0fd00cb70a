#pragma once
#include "common/ui/effects/Rotate.h"
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

#include <array>

namespace engine {
class Graphic;
class Rectangle;
}

// Draws the eye to an element by a loop in game time: it pulses, swings, bounces, changes colour and spins, in any
// mixture. Effects join and the loop ends at a calm point of the cycle, so the element never jumps. It notes its place
// when it is created: put it on a child of what a layout group places.
class QVSimpleUIEffects : public UiComponent {
public:
    ENUMERATION(EffectStyle, Smooth, Pulsed)
    ENUMERATION(EffectType, Scale, Oscillate, Bounce, Colour, Rotate)

    void SimpleEffects_Start();
    void SimpleEffects_StopImmediately() { StopRoutine(m_loop); }
    void SimpleEffects_StopGracefully() { m_stopGracefully = true; }
    void SimpleEffects_SetCycleDuration(float seconds) { m_cycleDuration = seconds; }

    // An effect whose settings would move nothing does not start.
    void StartEffect(EffectType type) { m_pending[int(type)] = true; }
    void DisableEffect(EffectType type) { Switch(type) = m_pending[int(type)] = false; }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    static constexpr int effectCount = 5;

    bool& Switch(EffectType type);
    bool Allowed(EffectType type) const;
    Routine Loop();
    float CycleValue(float angle) const;
    void Show(float angle, float value);

    // Authored
    bool m_playOnAwake = true;
    Ref<Rectangle> m_target; // else its own
    float m_cycleDuration = 1;
    EffectStyle m_effectStyle = EffectStyle::Smooth;
    bool m_animateScale = false;
    Vector2 m_minScale{1}, m_maxScale{1};
    bool m_oscillate = false, m_reverseDirection = false;
    Vector2 m_maxDisplacement;
    float m_maxAngle = 0;
    bool m_bounce = false;
    float m_bounceHeight = 0;
    bool m_animateColour = false;
    Colour m_startColour = Colours::white, m_endColour = Colours::white;
    bool m_animateRotation = false, m_reverseRotation = false;
    bool m_clampRotation = false; // one turn a cycle, whatever the speed
    float m_rotationSpeed = 60;

    Ref<Graphic> m_graphic;
    Vector2 m_startPosition;
    Quaternion m_startRotation;
    std::array<bool, effectCount> m_pending{};
    bool m_stopGracefully = false;
    Ref<Running> m_loop;

    DESCRIBE(QVSimpleUIEffects, UiComponent, m_playOnAwake, m_target, m_cycleDuration, m_effectStyle, m_animateScale,
             m_minScale, m_maxScale, m_oscillate, m_reverseDirection, m_maxDisplacement, m_maxAngle, m_bounce,
             m_bounceHeight, m_animateColour, m_startColour, m_endColour, m_animateRotation, m_reverseRotation,
             m_clampRotation, m_rotationSpeed, SimpleEffects_Start, SimpleEffects_StopImmediately,
             SimpleEffects_StopGracefully, SimpleEffects_SetCycleDuration, StartEffect, DisableEffect)
};
