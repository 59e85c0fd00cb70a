#include "menus/account/QZDialogDeleteDataConfirmation.h"
#include "common/Quitting.h"
#include "common/localisation/StringTable.h"
#include "core/routines/QVCoroutine.h"
#include "engine/text/Strings.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "menus/account/NukeAllDataFlow.h"

REGISTER_TYPE(QZDialogDeleteDataConfirmation);

void QZDialogDeleteDataConfirmation::BeforeShow(const std::any&) {
    m_isConfirm = false;
    ShowPage("DELETE_ACCOUNT_CHECK_TITLE"_text, "DELETE_ACCOUNT_CHECK_BODY"_text);
}

void QZDialogDeleteDataConfirmation::ClearData() {
    if (!std::exchange(m_isConfirm, true))
        return ShowPage("DELETE_ACCOUNT_WARNING_TITLE"_text, "DELETE_ACCOUNT_WARNING_BODY"_text);
    Close();
    ClearAllData();
}

void QZDialogDeleteDataConfirmation::ClearAllData() { QVCoroutine::Start(NukeAllDataFlow::NukeAllData()); }

Routine QZDialogDeleteDataConfirmation::ExitApp() { return CallAfter(NextFrame(), &Quitting::QuitApplication); }

void QZDialogDeleteDataConfirmation::ShowPage(Strings title, Strings body) {
    m_titleDesc->SetText(StringTable::GetString(title));
    m_relieveItemText->SetText(TransformString(StringTable::GetString(body)));
    m_scrollRectViewport->SetPosition({0, 1});
}

std::string QZDialogDeleteDataConfirmation::TransformString(std::string_view text) {
    return ReplaceAll(ReplaceAll(text, "\t", "\u00A0\u00A0\u00A0"), "\\n", "\n");
}
