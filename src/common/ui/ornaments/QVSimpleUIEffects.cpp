/*
 * Plays looping scale, movement, colour and rotation effects on one target. SimpleEffects_Start
 * switches off the effects that would change nothing and starts Loop, which turns the elapsed time
 * into an angle and a value for Show to apply. Effects waiting in m_pending join, and a graceful
 * stop happens, only at calm points of the cycle. Movement is relative to the position stored in
 * OnCreate.
 */
#include "common/ui/ornaments/QVSimpleUIEffects.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rectangle.h"
#include <cmath>
#include <utility>

REGISTER_TYPE(QVSimpleUIEffects);
DOWNLOADABLE(QVSimpleUIEffects, SimpleEffects_Start, SimpleEffects_StopImmediately, SimpleEffects_StopGracefully);

void QVSimpleUIEffects::OnCreate() {
    if (!m_target) m_target = GetRectangle();
    m_graphic = m_target->GetObject().Find<Graphic>();
    m_startPosition = m_target->AnchoredPosition();
    m_startRotation = m_target->GetObject().LocalRotation();
}

void QVSimpleUIEffects::OnEnable() {
    Show(0, 0);
    if (m_playOnAwake) SimpleEffects_Start();
}

void QVSimpleUIEffects::OnDisable() {
    StopRoutine(m_loop);
    if (!m_target) return;
    if (m_oscillate || m_bounce) m_target->SetAnchoredPosition(m_startPosition);
    m_target->GetObject().SetLocalRotation(m_startRotation);
}

void QVSimpleUIEffects::DisableEffect(EffectType type) {
    const bool moved = m_oscillate || m_bounce;
    Switch(type) = m_pending[int(type)] = false;
    // Returns the target only when the last moving effect has gone, as the other one may still be
    // using the position.
    if (moved && !m_oscillate && !m_bounce) m_target->SetAnchoredPosition(m_startPosition);
}

bool& QVSimpleUIEffects::Switch(EffectType type) {
    return *std::array{&m_animateScale, &m_oscillate, &m_bounce, &m_animateColour, &m_animateRotation}.at(int(type));
}

bool QVSimpleUIEffects::Allowed(EffectType type) const {
    // Bounce and a vertical oscillation both set the y shift, so bounce gives way.
    const bool swingsUpAndDown = m_oscillate && m_maxDisplacement.y != 0;
    return std::array{m_minScale != m_maxScale, m_maxDisplacement != Vector2() || m_maxAngle != 0,
                      m_bounceHeight != 0 && !swingsUpAndDown, m_startColour != m_endColour, m_rotationSpeed != 0}
        .at(int(type));
}

void QVSimpleUIEffects::SimpleEffects_Start() {
    m_pending = {};
    bool anyOn = false;
    // The inner assignment runs first and for each effect, even when anyOn is already true.
    for (int i = 0; i < effectCount; ++i) anyOn |= Switch(EffectType(i)) &= Allowed(EffectType(i));
    // A running loop picks up the changed switches by itself. The duration must be positive
    // because Loop divides by it.
    if (anyOn && !m_loop && Active() && m_cycleDuration > 0) m_loop = StartRoutine(Loop());
}

Routine QVSimpleUIEffects::Loop() {
    m_stopGracefully = false;
    for (float progress = 0;;) {
        const float angle = progress > 0 ? progress / m_cycleDuration * 2 * pi : 0, value = CycleValue(angle);
        // Calm means the start value or the middle of the range. In a cycle of 4 seconds that
        // isn't pulsed, these are at 0, 1 and 3 seconds, but a frame may miss the later two.
        const bool calm = value == 0 || std::abs(value - 0.5f) < 0.00001f;
        for (int i = 0; calm && i < effectCount; ++i)
            if (std::exchange(m_pending[i], false) && Allowed(EffectType(i))) Switch(EffectType(i)) = true;
        Show(angle, value);
        if (calm && m_stopGracefully) co_return;

        progress += Clock::FrameTime();
        // Restarting at exactly 0 makes the value exactly 0, so each cycle has at least one calm
        // frame.
        if (progress > m_cycleDuration) progress = 0;
        co_await NextFrame();
    }
}

float QVSimpleUIEffects::CycleValue(float angle) const {
    // The pulsed style peaks twice per cycle, the other once, halfway through.
    return m_effectStyle == EffectStyle::Pulsed ? std::abs(std::sin(angle)) : (1 - std::cos(angle)) / 2;
}

void QVSimpleUIEffects::Show(float angle, float value) {
    Object& object = m_target->GetObject();
    if (m_animateScale) object.SetLocalScale({Lerp(m_minScale, m_maxScale, value), 1});
    if (m_animateColour && m_graphic) m_graphic->SetColour(Lerp(m_startColour, m_endColour, value));

    const float direction = m_reverseDirection ? -1 : 1;
    Vector2 shift;
    // Follows an ellipse: a displacement of (10, 5) gives (0, 5) at the start and (10, 0) after a
    // quarter of the cycle.
    if (m_oscillate) shift = Vector2(std::sin(angle), std::cos(angle)) * glm::abs(m_maxDisplacement) * direction;
    if (m_bounce) shift.y = value * m_bounceHeight;
    if (m_oscillate || m_bounce) m_target->SetAnchoredPosition(m_startPosition + shift);

    if (m_animateRotation && m_clampRotation) {
        // The angle itself is the rotation here, which makes one full turn per cycle whatever
        // m_rotationSpeed is.
        object.SetLocalRotation(FromEuler(0, 0, (m_reverseRotation ? -angle : angle) * radiansToDegrees));
    } else if (m_animateRotation) {
        const float speed = m_reverseRotation ? -std::abs(m_rotationSpeed) : m_rotationSpeed;
        object.SetLocalRotation(Normalised(object.LocalRotation() * FromEuler(0, 0, speed * Clock::FrameTime())));
    } else if (m_oscillate) {
        object.SetLocalRotation(FromEuler(0, 0, std::sin(angle) * std::abs(m_maxAngle) * direction));
    }
}
