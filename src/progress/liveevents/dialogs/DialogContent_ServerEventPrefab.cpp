/*
 * Shows one stage of an event in a template whose parts may be missing. PartFor maps a state to
 * its part, and ActivateDialogState uses it both to hide the parts of all states and to fill and
 * show the one that the context asks for. Closing goes through m_closeAction, so SetCloseAction
 * has to be called before the player can close the content.
 */
#include "progress/liveevents/dialogs/DialogContent_ServerEventPrefab.h"
#include "common/ui/buttons/QVButton.h"
#include "core/logging/QVOutput.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "shell/stacks/BackButtonHandler.h"

REGISTER_TYPE(DialogContent_ServerEventPrefab);
DOWNLOADABLE(DialogContent_ServerEventPrefab, Action_Close);

namespace {

void ShowPicture(Ref<RawImage> image, Ref<Texture> texture) {
    if (!image) return;
    // Without a texture the image is disabled, so neither an empty area nor the picture of an
    // earlier context stays visible.
    image->SetEnabled(bool(texture));
    image->SetTexture(texture);
}

}

Ref<ServerPrefabEventDialogState> DialogContent_ServerEventPrefab::PartFor(DialogState state) const {
    switch (state) {
    case DialogState::ComingSoon: return m_comingSoonDialogState;
    case DialogState::Started: return m_startedDialogState;
    case DialogState::InProgress: return m_inProgressDialogState;
    case DialogState::Completed: return m_completedDialogState;
    case DialogState::Failed: return m_failedDialogState;
    }
    // Reached only by a value outside the five cases. A known state whose part is missing returns
    // its null reference above, without an error.
    QVOutput::LogError("Unexpected state {0} passed when checking if dialog is linked.", int(state));
    return {};
}

void DialogContent_ServerEventPrefab::ActivateDialogState(const DialogContext& context) {
    m_currentContext = context;
    // Hiding comes first, because an earlier call may have shown another part: going from Started
    // to Completed would otherwise leave both visible.
    for (const auto& state : EnumerationOf<DialogState>().Members())
        if (const auto part = PartFor(DialogState(state.value))) part->GetObject().SetActive(false);
    if (m_dialogSharedContent) m_dialogSharedContent->InitialiseAndShow(context);
    if (const auto part = PartFor(context.StateToDisplay)) part->InitialiseAndShow(context);

    if (m_dialogTitle) m_dialogTitle->SetText(context.EventTitle);
    ShowPicture(m_dialogKeyArt, context.EventKeyArt);
    ShowPicture(m_dialogBackground, context.Background);
    if (m_closeButton) m_closeButton->GetObject().SetActive(!context.CloseButtonDisabled);
}

// Presses the close button of the event's dialog. If the dialog has no close button, closes the dialog directly, so
// that the player can always leave.
bool DialogContent_ServerEventPrefab::OnBackButton() {
    if (m_closeButton) m_closeButton->SimulateClick();
    else Action_Close();
    return BackButtonHandler::BackButtonProcessed;
}
