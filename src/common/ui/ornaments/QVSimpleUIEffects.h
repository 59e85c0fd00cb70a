#pragma once
#include "common/ui/effects/Rotate.h"
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"
#include <array>

namespace engine {
class Graphic;
class Rectangle;
}

// Draws attention to an element, which can pulse, swing, bounce, change colour and spin. Don't use this in a layout
// group, because the effects reset the element's position.
class QVSimpleUIEffects : public UiComponent {
public:
    ENUMERATION(EffectStyle, Smooth, Pulsed)
    ENUMERATION(EffectType, Scale, Oscillate, Bounce, Colour, Rotate)

    void SimpleEffects_Start();
    void SimpleEffects_StopImmediately() { StopRoutine(m_loop); }
    void SimpleEffects_StopGracefully() { m_stopGracefully = true; }
    void SimpleEffects_SetCycleDuration(float seconds) { m_cycleDuration = seconds; }

    // Adds an effect to the running animation when its next cycle starts. An effect that would change nothing, such as
    // scaling from 1 to 1, is not added.
    void StartEffect(EffectType type) { m_pending[int(type)] = true; }
    void SimpleEffects_StartScaleEffect() { StartEffect(EffectType::Scale); }
    void SimpleEffects_StartOscillation() { StartEffect(EffectType::Oscillate); }
    void SimpleEffects_StartBounce() { StartEffect(EffectType::Bounce); }
    void SimpleEffects_StartColourEffect() { StartEffect(EffectType::Colour); }
    void SimpleEffects_StartRotation() { StartEffect(EffectType::Rotate); }
    void SimpleEffects_DisableScaleEffect() { DisableEffect(EffectType::Scale); }
    void SimpleEffects_DisableOscillation() { DisableEffect(EffectType::Oscillate); }
    void SimpleEffects_DisableBounce() { DisableEffect(EffectType::Bounce); }
    void SimpleEffects_DisableColourEffect() { DisableEffect(EffectType::Colour); }
    void SimpleEffects_DisableRotation() { DisableEffect(EffectType::Rotate); }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    static constexpr int effectCount = 5;

    bool& Switch(EffectType type);
    bool Allowed(EffectType type) const;
    void DisableEffect(EffectType type);
    Routine Loop();
    float CycleValue(float angle) const;
    void Show(float angle, float value);

    bool m_playOnAwake = true;
    Ref<Rectangle> m_target; // if null, this object's own rectangle is used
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
    bool m_clampRotation = false; // true: one full turn per animation cycle; false: m_rotationSpeed sets the speed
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
             SimpleEffects_StopGracefully, SimpleEffects_SetCycleDuration, StartEffect, SimpleEffects_StartScaleEffect,
             SimpleEffects_StartOscillation, SimpleEffects_StartBounce, SimpleEffects_StartColourEffect,
             SimpleEffects_StartRotation, SimpleEffects_DisableScaleEffect, SimpleEffects_DisableOscillation,
             SimpleEffects_DisableBounce, SimpleEffects_DisableColourEffect, SimpleEffects_DisableRotation)
};
