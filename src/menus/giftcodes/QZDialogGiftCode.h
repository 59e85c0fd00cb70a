#pragma once
#include "menus/giftcodes/GiftCodeRecords.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class InputField;
class Text;
}

// The dialog in which the player enters a gift code. The player gets the rewards even if the dialog has been closed
// before the service replies.
class QZDialogGiftCode : public DialogRoot {
public:
    static constexpr std::string_view QZIdentifier = "s_qz_dialog_gift_code";

    void GiftCode(); // redeems the code that the player has entered
    bool IsWaiting() const;

protected:
    void BeforeShow(const std::any&) override { SetPopDesc({}); }

private:
    void OnReply(bool succeeded, const std::string& text);
    static Routine ShowRewards(GiftCodeActivityCallbackClassList rewards);
    void SetPopDesc(std::string_view message);

    Ref<InputField> m_inputField;
    Ref<Text> m_popDesc;

    bool m_isCanClick = true;
    std::map<std::string, Ref<Running>> m_requests; // by gift code
    Ref<Running> m_clearing;

    DESCRIBE(QZDialogGiftCode, DialogRoot, m_inputField, m_popDesc, GiftCode, IsWaiting)
};
