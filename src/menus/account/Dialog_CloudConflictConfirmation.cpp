#include "menus/account/Dialog_CloudConflictConfirmation.h"
#include "common/localisation/StringTable.h"
#include "core/routines/QVCoroutine.h"
#include "engine/ui/Text.h"
#include "menus/account/Dialog_CloudConflict.h"
#include "menus/account/SaveBenefitList.h"
#include "services/server/Account.h"
#include "shell/dialogs/DialogPanel.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_CloudConflictConfirmation);

using Comparison = PropertyStoreComparison;

void Dialog_CloudConflictConfirmation::Display(const Comparison& comparison) {
    DialogStack::ShowDialog("Cloud Conflict Confirmation Dialog", comparison);
}

void Dialog_CloudConflictConfirmation::BeforeShow(const std::any& parameters) {
    const auto* comparison = std::any_cast<Comparison>(&parameters);
    if (!comparison) return Close();
    m_comparisonResult = *comparison;

    const CloudSave& save = Account::Current().Save();
    const bool losesLocal = comparison->RecommendsLocal();
    m_descLocalLabel->SetActive(losesLocal);
    m_descCloudLabel->SetActive(!losesLocal);
    m_saveGameName->SetText(losesLocal ? Dialog_CloudConflict::LocalSaveName()
                                       : StringTable::GetString("CLOUD_CONFLICT_CLOUD_SAVE"_text));
    m_saveGameDate->SetText(losesLocal ? save.GetLocalDateTimeString() : save.GetCloudDateTimeString());
    m_list->PopulateScrollList(losesLocal ? comparison->benefitsSource1 : comparison->benefitsSource2, "-");
}

void Dialog_CloudConflictConfirmation::AfterHide() { m_list->WipeScrollList(); }

std::optional<Comparison> Dialog_CloudConflictConfirmation::TakeAnswer() {
    m_panel->Dismiss();
    return std::exchange(m_comparisonResult, {});
}

void Dialog_CloudConflictConfirmation::UseSelection() {
    CloudSave& save = Account::Current().Save();
    if (const std::optional<Comparison> comparison = TakeAnswer())
        QVCoroutine::Start(comparison->RecommendsLocal() ? save.UseCloudSave() : save.UseLocalSave());
}

void Dialog_CloudConflictConfirmation::Cancel() {
    if (const std::optional<Comparison> comparison = TakeAnswer())
        DialogStack::ShowDialog(CloudSave::ConflictDialog, *comparison);
}

bool Dialog_CloudConflictConfirmation::OnBackButton() {
    Cancel();
    return BackButtonHandler::BackButtonProcessed;
}
