#include "shell/stacks/DialogStack.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "engine/sound/SoundClip.h"
#include "shell/stacks/DialogRoot.h"

REGISTER_TYPE(DialogStack);

namespace {

const LogCategory<DialogStack> logCategory;

constexpr std::string_view generalInfoDialog = "General Info Dialog";

}

void DialogStack::OnUpdate() {
    if (m_backgroundActive == m_backgroundNeeded) return;
    m_backgroundActive = m_backgroundNeeded;
    if (m_DialogCanvas) m_DialogCanvas->SetActive(m_backgroundActive);
}

void DialogStack::RegisterDialogRoot(DialogRoot& dialog) {
    if (m_DialogRoots.emplace(dialog.Identifier(), dialog).second) m_dialogPageIDs.push_back(dialog.Identifier());
}

Ref<DialogRoot> DialogStack::FindDialog(std::string_view identifier) const {
    const auto found = m_DialogRoots.find(identifier);
    return found == m_DialogRoots.end() ? nullptr : found->second;
}

Ref<DialogRoot> DialogStack::CurrentDialog() { return NotNull() ? Instance()->m_currentDialog : nullptr; }

std::string DialogStack::GetDialogShown() {
    return QueueSize() == 0 ? "" : Instance()->m_dialogShowRequestQueue.front().dialogRoot->Identifier();
}

bool DialogStack::GetDialogShownOrQueued(std::string_view identifier) {
    return NotNull() &&
           std::ranges::any_of(Instance()->m_dialogShowRequestQueue, [&](const DialogShowRequest& request) {
               return request.dialogRoot->Identifier() == identifier;
           });
}

Ref<DialogRoot> DialogStack::ShowDialog(std::string_view identifier, std::any parameters) {
    const Ref<DialogRoot> dialog = Instance()->FindDialog(identifier);
    if (!dialog) {
        QVOutput::LogWarning(
            fmt::format("DialogStack::_ShowDialog() Dialog not found in dialog roots: {}", identifier));
        return {};
    }
    // Don't queue the general info dialog twice: several systems may report the same problem at once.
    const bool isRepeat = identifier == generalInfoDialog && GetDialogShownOrQueued(identifier);
    if (!isRepeat && dialog->CanShow()) Instance()->Enqueue(*dialog, std::move(parameters));
    return dialog;
}

void DialogStack::Enqueue(DialogRoot& dialog, std::any parameters) {
    m_dialogShowRequestQueue.push_back({dialog, std::move(parameters)});
    InformDialog(dialog.GetObject(), true);
    if (m_dialogShowRequestQueue.size() == 1) ShowHead();
}

void DialogStack::ShowHead() {
    m_backgroundNeeded = true;
    // Copied, because showing the dialog may change the queue.
    const DialogShowRequest head = m_dialogShowRequestQueue.front();
    try {
        head.dialogRoot->Show(head.parameters);
    } catch (const std::exception&) { // close the dialog, or no later dialog would be shown
        LogCaught(head.dialogRoot->Identifier());
        if (!head.dialogRoot->IsHidden()) Close(*head.dialogRoot);
        return;
    }
    // A dialog that has already closed itself must not become the current dialog.
    if (head.dialogRoot->IsHidden()) return;
    m_currentDialog = head.dialogRoot;
    ConditionalLog("Shows {}", head.dialogRoot->Identifier());
    EventDispatch::GenerateEvent("OnDialogShown");
    m_isDialogShown = !m_dialogShowRequestQueue.empty();
}

void DialogStack::HideDialog(Ref<DialogRoot> dialog) {
    if (dialog) Instance()->Close(*dialog);
}

void DialogStack::HideDialog(std::string_view identifier) { HideDialog(Instance()->FindDialog(identifier)); }

void DialogStack::CloseDialog() {
    if (!m_dialogShowRequestQueue.empty()) Close(*m_dialogShowRequestQueue.front().dialogRoot);
}

void DialogStack::Close(DialogRoot& dialog) {
    auto& queue = m_dialogShowRequestQueue;
    if (queue.empty()) return;
    EventDispatch::GenerateEvent("CloseDialog", dialog.Identifier());
    InformDialog(dialog.GetObject(), false);
    if (m_clipDialogTransition) Audio::PlayClip(m_clipDialogTransition, false);
    // Nothing is left to close if a listener of "CloseDialog" has already closed the dialog.
    if (queue.empty()) return;

    const Ref<DialogRoot> head = queue.front().dialogRoot;
    queue.pop_front();
    head->Hide();
    while (!queue.empty() && !queue.front().dialogRoot->CanShow()) queue.pop_front();
    if (!queue.empty()) {
        InformDialog(queue.front().dialogRoot->GetObject(), true);
        return ShowHead();
    }
    EventDispatch::GenerateEvent("OnDialogHidden");
    // Keep the background if a listener of "OnDialogHidden" has shown another dialog.
    if (!queue.empty()) return;
    m_isDialogShown = m_backgroundNeeded = false;
    m_currentDialog = nullptr;
}

void DialogStack::InformDialog(Ref<Object> dialog, bool pushed) {
    if (!pushed) return dialog->SendBelow("DialogPopped");
    StartRoutine(CallAfter(NextFrame(), [dialog] {
        if (dialog) dialog->SendBelow("DialogPushed");
    }));
}
