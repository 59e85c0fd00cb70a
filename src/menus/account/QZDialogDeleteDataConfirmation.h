#pragma once
#include "common/localisation/Strings.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class ScrollView;
class Text;
}

// Explains on two pages what deleting the account means. Only the button on the second page deletes it.
class QZDialogDeleteDataConfirmation : public DialogRoot {
public:
    static constexpr std::string_view QZIdentifier = "s_qz_dialog_delete_data_confirmation";

    // Called by the confirm button. The first press shows the second page, and the next press deletes the account.
    void ClearData();
    bool IsConfirm() const { return m_isConfirm; }
    static void ClearAllData();
    static Routine ExitApp();

    // Replaces each tab by three spaces, and each backslash followed by an "n" by a line break.
    static std::string TransformString(std::string_view text);

protected:
    void BeforeShow(const std::any&) override;

private:
    void ShowPage(Strings title, Strings body);

    Ref<Text> m_titleDesc, m_relieveItemText;
    Ref<ScrollView> m_scrollRectViewport;

    bool m_isConfirm = false; // true if the next press of the confirm button deletes the account

    DESCRIBE(QZDialogDeleteDataConfirmation, DialogRoot, m_titleDesc, m_relieveItemText, m_scrollRectViewport,
             ClearData, IsConfirm)
};
