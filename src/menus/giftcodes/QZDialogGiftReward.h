#pragma once
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// Lists the rewards of a gift code. The dialog's parameter is a GiftCodeActivityCallbackClassList.
class QZDialogGiftReward : public DialogRoot {
public:
    static constexpr std::string_view QZIdentifier = "s_qz_dialog_gift_reward";

protected:
    void BeforeShow(const std::any& parameters) override;

private:
    Ref<Text> m_contentTxt;

    DESCRIBE(QZDialogGiftReward, DialogRoot, m_contentTxt)
};
