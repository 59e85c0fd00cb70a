/*
 * Decides whether a press counts, informs the listeners and animates the button. A click reaches
 * Press, which leads to Accept, to Refuse or to a bare report of failure. State changes arrive
 * from QVSelectable in DoStateTransition, which chooses the press curve, the release curve or
 * rest; m_clickAccepted tells it that a press has just been accepted. One animation at a time is
 * kept in m_animation, and Animate ends it before starting another.
 */
#include "common/ui/buttons/QVButton.h"
#include "common/ui/buttons/ButtonState.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/pointers/PointerSystem.h"
#include <utility>

REGISTER_TYPE(QVButton);
DOWNLOADABLE(QVButton, SetInteractable, SetLabel);

namespace {

struct AllButtons {
    Listeners<std::string_view, bool> onPress;
    bool isPressed = false;
};

void PlayCue(QVAudioTypes cue) {
    if (QVUIEffectManager::NotNull()) QVUIEffectManager::Instance()->PlayAudioClip(cue);
}

}

void QVButton::SimulateClick() { PointerSystem::Click(GetObject()); }

void QVButton::SetLabel(std::string_view text) {
    if (m_buttonState) m_buttonState->SetText(text);
}

std::string QVButton::GetAnalyticsName() const {
    // For example, "Play" with the tag "Menu" gives "Play_Menu".
    return m_analyticsTag.empty() ? Name() : Name() + "_" + m_analyticsTag;
}

void QVButton::OnEnable() {
    m_clickAccepted = false;
    QVSelectable::OnEnable();
}

void QVButton::OnDisable() {
    QVSelectable::OnDisable();
    // Restore the button's scale, because a click may have hidden the button in the middle of its animation.
    Rest();
    m_cooldownEnd = 0;
}

void QVButton::OnPointerClick(const PointerEvent& event) {
    if (!m_allowMultiTouch && event.pointer > 0) return;
    // A listener may destroy the button during Press, so no member may be used afterwards until
    // this reference has been tested.
    const Ref<QVButton> self = this;
    Press();
    if (!self) return;
    EvaluateAndTransitionToSelectionState(event);
    // Cleared only after the evaluation, which needs the flag to start the release curve.
    m_clickAccepted = false;
}

void QVButton::Press() {
    const bool coolingDown = Clock::UnscaledTime() < m_cooldownEnd;
    // The condition is called even during the cooldown, but not if the button is inactive or not
    // interactable.
    const bool isUsable = Active() && IsInteractable() && (!m_pressCondition || m_pressCondition());
    if (!isUsable || coolingDown) Refuse();
    else if (m_shaking) Report(false);
    else Accept();
}

void QVButton::Accept() {
    m_clickAccepted = true;
    // The cooldown starts before the listeners run, so a press made by one of them is refused.
    // With 0.05 seconds, a press accepted at 10.00 blocks others until 10.05.
    if (m_hasPressCooldown) m_cooldownEnd = Clock::UnscaledTime() + m_cooldownTimeSeconds;
    const Ref<QVButton> self = this;
    // Copied now, because the button may no longer exist when the sound is played.
    const QVAudioTypes cue = m_buttonAudioType;
    {
        // The earlier value is restored instead of false, so that a press nested in another leaves
        // the flag true for the outer one.
        const bool wasPressed = std::exchange(Shared<AllButtons>().isPressed, true);
        const Finally end([=] { Shared<AllButtons>().isPressed = wasPressed; });
        m_onClick();
    }
    PlayCue(cue);
    if (self) Report(true);
}

void QVButton::Refuse() {
    PlayCue(QVAudioTypes::Disabled);
    m_clickAccepted = false;
    Report(false);
    Animate(AnimateOnPressDisabled());
}

Listeners<std::string_view, bool>& QVButton::OnAnyPress() { return Shared<AllButtons>().onPress; }
bool QVButton::IsAnyPressed() { return Shared<AllButtons>().isPressed; }

void QVButton::Report(bool accepted) {
    OnAnyPress()(Name(), accepted);
    m_onButtonClickAttempt(accepted);
}

void QVButton::DoStateTransition(SelectionState state) {
    using enum SelectionState;
    // Must be read before ShowClickable overwrites it. It is false if no state has been shown yet.
    const bool wasClickable = m_shownClickable == true;
    ShowClickable(state != Disabled);

    if (state == Pressed) {
        m_clickAccepted = false;
        Animate(AnimateScale(&QVUIEffectManager::OnPressCurve));
    } else if (m_clickAccepted && (state == Highlighted || (state == Disabled && wasClickable))) {
        Animate(AnimateScale(&QVUIEffectManager::OnReleaseCurve));
    } else if (state == Highlighted || wasClickable) {
        Rest();
    }
}

void QVButton::ShowClickable(bool clickable) {
    // An unset value equals neither true nor false, so the first call runs the callbacks in both
    // cases.
    if (std::exchange(m_shownClickable, clickable) == clickable) return;
    (clickable ? m_clickable : m_unclickable)();
    if (!m_buttonState) return;
    if (clickable) m_buttonState->Enable();
    else m_buttonState->Disable();
}

// Stops the animation. Restores the scale only if this button has changed it, because a QVPop may be scaling the same
// object.
void QVButton::Rest() {
    StopRoutine(m_animation);
    if (std::exchange(m_scaled, false)) TargetTransform().SetLocalScale(Vector3(1));
}

void QVButton::Animate(Routine animation) {
    if (!IsAnimatable() || !Active() || QVUIEffectManager::IsNull()) return;
    // The old animation must end first, because a shake takes the position it finds as its resting
    // place.
    Rest();
    m_animation = StartRoutine(std::move(animation));
}

Routine QVButton::AnimateScale(Motion motion) {
    m_scaled = true;
    // The manager may disappear between frames, so it is fetched again for each one, and the
    // animation ends without it.
    for (float time = 0; const Ref<QVUIEffectManager> effects = QVUIEffectManager::Instance();) {
        const Curve& curve = (*effects.*motion)();
        time += Clock::UnscaledFrameTime();
        TargetTransform().SetLocalScale(Vector3(curve.Evaluate(time)));
        // Tested after scaling, so that the last value of the curve is applied.
        if (time >= QVUIEffectManager::GetCurveEndTime(curve)) break;
        co_await NextFrame();
    }
}

Routine QVButton::AnimateOnPressDisabled() {
    const Ref<Rectangle> target = Rectangle::Of(TargetTransform());
    const Vector2 place = target->AnchoredPosition();
    m_shaking = true;
    // Runs whichever way the loop below is left, so the shake never ends with the object
    // displaced.
    const Finally putBack([this, target, place] {
        m_shaking = false;
        if (target) target->SetAnchoredPosition(place);
    });

    for (float time = 0; const Ref<QVUIEffectManager> effects = QVUIEffectManager::Instance();) {
        const Curve& curve = effects->OnDisabledPressCurve();
        time += Clock::UnscaledFrameTime();
        if (time >= QVUIEffectManager::GetCurveEndTime(curve)) break;
        target->SetAnchoredPosition(place + effects->DisableWobbleScaler() * curve.Evaluate(time));
        co_await NextFrame();
    }
}
