/*
 * Copies the event's template into the dialog, fills it from the parameters, and connects its
 * close action to the panel once the dialog is shown.
 */
#include "progress/liveevents/dialogs/Dialog_ServerEventPrefab.h"
#include "shell/dialogs/DialogPanel.h"

REGISTER_TYPE(Dialog_ServerEventPrefab);

void Dialog_ServerEventPrefab::InstantiateContent(const std::any& parameters) {
    const auto* data = std::any_cast<DialogContent_ServerEventPrefab::DialogContentData>(&parameters);
    if (!data || !data->DialogEventPrefab) return;
    m_instantiatedContent = CopyOf(*data->DialogEventPrefab, m_contentRoot);
    m_instantiatedContent->ActivateDialogState(data->DialogContext);
}

void Dialog_ServerEventPrefab::AfterShow(const std::any& parameters) {
    PrefabContentScreen::AfterShow(parameters);
    // Without content, for example after parameters of another type, there is nothing to show, so
    // the dialog closes.
    if (m_instantiatedContent) m_instantiatedContent->SetCloseAction(Bind<&DialogPanel::Dismiss>(m_panel.Get()));
    else Close();
}
