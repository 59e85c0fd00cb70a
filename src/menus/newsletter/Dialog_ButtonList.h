#pragma once

#include "menus/newsletter/ButtonListElement.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

struct DialogButtonListParameters {
    std::string Title;
    std::vector<ButtonListParameters> ListParameters;
};

// The list of rows in a Dialog_ButtonList.
class ButtonListComposer : public VerticalRecyclingScrollRect<ButtonListElement, ButtonListParameters> {
protected:
    void OnCreate() override;

private:
    void SubscribeOnClickEvent(ButtonListElement& row);
    void OnButtonClick(const std::string& /*value*/) { m_onAnyButtonClick(); }

    CallbackList<> m_onAnyButtonClick;

    DESCRIBE(ButtonListComposer, RecyclingList, m_onAnyButtonClick)
};

// Lets the player choose from a long list. The dialog's parameter is a DialogButtonListParameters.
class Dialog_ButtonList : public DialogRoot {
protected:
    void AfterShow(const std::any& parameters) override;
    void BeforeHide() override { m_composer->Clear(); }

private:
    Ref<Text> m_titleLabel;
    Ref<ButtonListComposer> m_composer;

    DESCRIBE(Dialog_ButtonList, DialogRoot, m_titleLabel, m_composer)
};
