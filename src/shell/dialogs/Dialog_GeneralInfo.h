#pragma once

#include "core/systems/HasInstance.h"
#include "shell/dialogs/DialogContent_GeneralInfo.h"
#include "shell/stacks/DialogRoot.h"
#include <string>
#include <utility>
#include <vector>

namespace engine {
class Text;
}
class QVButton;

// The dialog for short notices, with a title, a text and a few buttons. Use DialogContent_GeneralInfo to show it. Lives
// in the interface scene; a second instance removes itself.
class Dialog_GeneralInfo : public DialogRoot, public HasInstance<Dialog_GeneralInfo> {
public:
    // Sets the content for the next time that the dialog is shown.
    void SetContent(DialogContent_GeneralInfo::Content content) { m_content = std::move(content); }
    bool HasNoButtons() const { return !m_buttonGroup->SwitchedOn(); }
    void Action_OnClickButton(int buttonIndex);

protected:
    void BeforeShow(const std::any& parameters) override;
    void OnCreate() override;

private:
    struct ButtonData {
        Ref<QVButton> button;
        Ref<Text> buttonText;

        DESCRIBE(ButtonData, void, button, buttonText)
    };

    const DialogContent_GeneralInfo::ButtonInfo* ButtonIn(std::size_t slot) const; // null for an empty slot
    void DialogPopped() { m_content = {}; }

    Ref<Object> m_buttonGroup;
    std::vector<ButtonData> m_buttons;

    DialogContent_GeneralInfo::Content m_content;
    std::string m_titleString, m_infoString; // displayed by a VriskPropertyBinding in the content files

    DESCRIBE(Dialog_GeneralInfo, DialogRoot, m_buttonGroup, m_buttons, m_titleString, m_infoString, HasNoButtons,
             Action_OnClickButton, DialogPopped)
};
