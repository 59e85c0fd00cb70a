#pragma once
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// Lists what a gift code has brought. Its parameter is the GiftCodeActivityCallbackClassList.
class QZDialogGiftReward : public DialogRoot {
public:
    static constexpr std::string_view QZIdentifier = "s_qz_dialog_gift_reward";

protected:
    void BeforeShow(const std::any& parameters) override;

private:
    Ref<Text> m_contentTxt; // authored

    DESCRIBE(QZDialogGiftReward, DialogRoot, m_contentTxt)
};
