#include "menus/characters/dialogs/DownloadDialog.h"
#include "core/logging/QVOutput.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(DownloadDialog);

void DownloadDialog::Display(std::string_view identifier, std::string_view className, Callback<void()> onCloseButton,
                             std::any parameters) {
    const Ref<DialogRoot> shown = DialogStack::ShowDialog(identifier, std::move(parameters));
    if (const auto dialog = shown.As<DownloadDialog>()) dialog->m_onCloseButton = onCloseButton;
    else if (shown) QVOutput::LogWarning("Couldn't find the {} component!", className);
    else QVOutput::LogWarning("Failed to spawn a dialog for {}!", className);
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
