#pragma once
#include "common/ui/buttons/QVSelectable.h"
#include "common/ui/effects/QVUIEffectManager.h"
#include "core/Engine.h"
#include <optional>
#include <string>
#include <string_view>

class ButtonState;

// The game's button. Changes its size under the finger. If it rejects a press, it shakes and plays a dull sound.
class QVButton : public QVSelectable {
public:
    void RegisterOnClick(Callback<void()> action) { m_onClick.Add(action); }
    void UnregisterOnClick(Callback<void()> action) { m_onClick.Remove(action); }
    void ClearOnClick() { m_onClick.RemoveAll(); }
    // The listeners are called after a press, unless the button rejects the press, for example because it is disabled.
    Listeners<>& OnClick() { return m_onClick; }
    // The listeners are called after every press. The argument is false if the button has rejected the press.
    Listeners<bool>& OnButtonClickAttempt() { return m_onButtonClickAttempt; }
    // The listeners are called after every press of any button. The arguments are the button's name, and false if the
    // button has rejected the press.
    static Listeners<std::string_view, bool>& OnAnyPress();

    // True while the listeners of a button that was pressed are called.
    static bool IsAnyPressed();

    // Each press first calls `condition`, and is rejected if that returns false.
    void SetPressCondition(Callback<bool()> condition) { m_pressCondition = condition; }
    virtual void Press();
    // Acts like a tap. Does nothing while the button is inactive.
    void SimulateClick();

    void SetLabel(std::string_view text);
    Ref<ButtonState> GetButtonState() const { return m_buttonState; }
    void SetAnalyticsTag(std::string tag) { m_analyticsTag = std::move(tag); }
    std::string GetAnalyticsName() const;

    PointerEvents Handles() const override { return QVSelectable::Handles() | PointerEvents::Click; }
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void DoStateTransition(SelectionState state) override;

private:
    using Motion = const Curve& (QVUIEffectManager::*)() const;

    void Accept();
    void Refuse();
    void Report(bool accepted);
    void ShowClickable(bool clickable);
    void Rest();
    void Animate(Routine animation);
    Routine AnimateScale(Motion motion);
    Routine AnimateOnPressDisabled();

    QVAudioTypes m_buttonAudioType = QVAudioTypes::None;
    CallbackList<> m_onClick, m_clickable, m_unclickable;
    bool m_hasPressCooldown = true;
    float m_cooldownTimeSeconds = 0.05f;
    bool m_allowMultiTouch = false;
    Ref<ButtonState> m_buttonState;
    std::string m_analyticsTag;

    Listeners<bool> m_onButtonClickAttempt;
    Callback<bool()> m_pressCondition;
    double m_cooldownEnd = 0;
    Ref<Running> m_animation;
    bool m_clickAccepted = false, m_scaled = false, m_shaking = false;
    std::optional<bool> m_shownClickable;

    DESCRIBE(QVButton, QVSelectable, m_buttonAudioType, m_onClick, m_clickable, m_unclickable, m_hasPressCooldown,
             m_cooldownTimeSeconds, m_allowMultiTouch, m_buttonState, m_analyticsTag, SimulateClick, SetLabel)
};
