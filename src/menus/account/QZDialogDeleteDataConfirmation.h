#pragma once
#include "common/localisation/Strings.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class ScrollView;
class Text;
}

// Two pages that tell what deleting the account means. Only the button of the second deletes it.
class QZDialogDeleteDataConfirmation : public DialogRoot {
public:
    static constexpr std::string_view QZIdentifier = "s_qz_dialog_delete_data_confirmation";

    void ClearData(); // the confirm button
    bool IsConfirm() const { return m_isConfirm; }
    static void ClearAllData();
    static Routine ExitApp();

    // A tab indents, and a backslash with an n breaks the line.
    static std::string TransformString(std::string_view text);

protected:
    void BeforeShow(const std::any&) override;

private:
    void ShowPage(Strings title, Strings body);

    // Authored
    Ref<Text> m_titleDesc, m_relieveItemText;
    Ref<ScrollView> m_scrollRectViewport;

    bool m_isConfirm = false; // the second page shows

    DESCRIBE(QZDialogDeleteDataConfirmation, DialogRoot, m_titleDesc, m_relieveItemText, m_scrollRectViewport,
             ClearData, IsConfirm)
};
