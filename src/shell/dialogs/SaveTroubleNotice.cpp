#include "shell/dialogs/SaveTroubleNotice.h"
#include "common/saves/PropertyStore.h"
#include "shell/dialogs/DialogContent_GeneralInfo.h"
#include "shell/loading/LoadingScreenFlow.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(SaveTroubleNotice);

namespace {

bool MainMenuIsFree() {
    return MenuStack::GetCurrentPageEnum() == MenuEnums::menu_main && !DialogStack::IsDialogShown() &&
           !LoadingScreenFlow::IsLoadingScreenActive();
}

}

void SaveTroubleNotice::OnCreate() {
    PropertyStore::OnTrouble().Add(Bind<&SaveTroubleNotice::OnTrouble>(this));
    PropertyStore::OnReplaced().Add(*this, [this] { m_isRestored = true; });
}

void SaveTroubleNotice::OnTrouble(SaveTrouble trouble) {
    if (Active() && m_told.insert(trouble).second) StartRoutine(Tell(trouble));
}

Routine SaveTroubleNotice::Tell(SaveTrouble trouble) {
    co_await Until(&MainMenuIsFree);
    if (trouble == SaveTrouble::ProgressLost && m_isRestored)
        DialogContent_GeneralInfo::Display({"SAVE_RESTORED_TITLE"_text, "SAVE_RESTORED_BODY"_text});
    else if (trouble == SaveTrouble::ProgressLost)
        DialogContent_GeneralInfo::Display({"SAVE_LOST_TITLE"_text, "SAVE_LOST_BODY"_text});
    else DialogContent_GeneralInfo::Display({"SAVE_FAILED_TITLE"_text, "SAVE_FAILED_BODY"_text});
}
