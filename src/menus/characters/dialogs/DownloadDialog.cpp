#include "menus/characters/dialogs/DownloadDialog.h"
#include "core/logging/QVOutput.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(DownloadDialog);

void DownloadDialog::Display(std::string_view identifier, Callback<void()> onCloseButton, std::any parameters) {
    if (const auto dialog = DialogStack::ShowDialog(identifier, std::move(parameters)).As<DownloadDialog>())
        dialog->m_onCloseButton = onCloseButton;
    else QVOutput::LogWarning("Failed to spawn a dialog for {}!", identifier);
}

Ref<DownloadDialog> DownloadDialog::Shown() { return DialogStack::CurrentDialog().As<DownloadDialog>(); }

void DownloadDialog::SetDownloadProgress(float share) {
    if (Shown()) Shown()->m_downloadSliderVal = Clamp01(share);
}

void DownloadDialog::CloseDialog() {
    if (Shown()) Shown()->Close();
}

void DownloadDialog::OnCloseButton() {
    Close();
    m_onCloseButton();
}

bool DownloadDialog::OnBackButton() {
    OnCloseButton();
    return BackButtonHandler::BackButtonProcessed;
}
