#pragma once

#include "common/ui/lists/RecyclingScrollRect.h"
#include <string>

namespace engine {
class Text;
}

struct ButtonListParameters {
    std::string LeftValue, LeftDisplayText, RightValue, RightDisplayText;
    Callback<void(const std::string&)> OnClickCallback;
};

// A row with two buttons in a long list. Each button has a value, which a click passes to the listeners. A button
// without a text is hidden.
class ButtonListElement : public RecyclingScrollRectElement<ButtonListParameters> {
public:
    void Initialise(const ButtonListParameters& row) override; // replaces all listeners of OnClickCallback()
    Listeners<const std::string&>& OnClickCallback() { return m_onClickCallback; }

    void Action_SelectLeftButton() { m_onClickCallback(std::string(m_leftValue)); }
    void Action_SelectRightButton() { m_onClickCallback(std::string(m_rightValue)); }

private:
    Ref<Object> m_leftButton, m_rightButton;
    Ref<Text> m_leftLabel, m_rightLabel;

    std::string m_leftValue, m_rightValue;
    Listeners<const std::string&> m_onClickCallback;

    DESCRIBE(ButtonListElement, Component, m_leftButton, m_rightButton, m_leftLabel, m_rightLabel,
             Action_SelectLeftButton, Action_SelectRightButton)
};
