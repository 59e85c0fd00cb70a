#include "shell/dialogs/Dialog_GeneralInfo.h"
#include "common/localisation/StringTable.h"
#include "common/ui/buttons/QVButton.h"
#include "core/logging/QVOutput.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(Dialog_GeneralInfo);

void Dialog_GeneralInfo::OnCreate() {
    DialogRoot::OnCreate();
    if (s_instance) Remove();
    else s_instance = this;
}

void Dialog_GeneralInfo::BeforeShow(const std::any&) {
    m_titleString = StringTable::GetString(m_content.titleLocID);
    m_infoString = StringTable::GetString(m_content.infoLocID);

    bool hasButtons = false;
    for (std::size_t slot = 0; slot < m_buttons.size(); ++slot) {
        const auto* info = ButtonIn(slot);
        m_buttons[slot].button->GetObject().SetActive(info);
        if (!info) continue;
        m_buttons[slot].buttonText->SetText(StringTable::GetString(info->buttonLocID));
        hasButtons = true;
    }
    m_buttonGroup->SetActive(hasButtons);
}

const DialogContent_GeneralInfo::ButtonInfo* Dialog_GeneralInfo::ButtonIn(std::size_t slot) const {
    const auto& buttons = m_content.buttonDatas;
    return slot < buttons.size() && buttons[slot] ? &*buttons[slot] : nullptr;
}

void Dialog_GeneralInfo::Action_OnClickButton(int buttonIndex) {
    if (buttonIndex < 0 || buttonIndex >= std::ssize(m_buttons))
        return QVOutput::LogError("buttonIndex {0} is out of range, must be between 0 and {1}", buttonIndex,
                                  std::ssize(m_buttons) - 1);
    const auto* info = ButtonIn(buttonIndex);
    // Call a copy of the action, because the action may close the dialog and so delete itself.
    if (const auto action = info ? info->onClickAction : nullptr) action();
}
