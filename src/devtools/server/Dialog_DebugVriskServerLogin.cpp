#include "devtools/server/Dialog_DebugVriskServerLogin.h"
#include "devtools/server/DialogContent_VriskServerSelectionEntry.h"
#include "engine/io/Preferences.h"
#include "engine/text/Numbers.h"
#include "engine/ui/Text.h"
#include "engine/ui/pointers/InputField.h"
#include "services/server/ServerIdentifiers.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_DebugVriskServerLogin);

bool Dialog_DebugVriskServerLogin::Display() {
    if (ProcessManager::GetSystem<VriskServer>()->AvailableServers().empty()) return false;
    DialogStack::ShowDialog(dialog_identifier);
    return true;
}

void Dialog_DebugVriskServerLogin::GeneratingServerList() {
    m_selectedAccountId.clear();
    for (const VriskServerInfo& server : ProcessManager::GetSystem<VriskServer>()->AvailableServers()) {
        Entry& entry = CopyOf(*m_entryTemplate, m_contentParent);
        m_availableServers.push_back(entry);
        entry.GetObject().SetName(server.id);
        entry.GetObject().SetActive(true);
        entry.Initialise(server);
    }
    SetInitialSelection();
    StartWhileShown(CountDown());
}

void Dialog_DebugVriskServerLogin::CleanupAvailableServerButtons() {
    for (const Ref<Entry>& entry : m_availableServers) entry->GetObject().Destroy();
    m_availableServers.clear();
    m_selectedServer = nullptr;
}

void Dialog_DebugVriskServerLogin::SetInitialSelection() {
    if (m_availableServers.empty()) return;
    const std::string saved = Preferences::GetText(saved_server_url);
    const auto last = std::ranges::find_if(m_availableServers,
                                           [&](Ref<Entry> entry) { return entry->ServerInfo().gameURL == saved; });
    Action_OnVriskServerClicked(saved.empty() || last == m_availableServers.end() ? m_availableServers.front() : *last);
}

void Dialog_DebugVriskServerLogin::Action_OnVriskServerClicked(Ref<Entry> entry) {
    if (!entry) return;
    if (m_selectedServer) m_selectedServer->SetHighlighted(false);
    m_selectedServer = entry;
    entry->SetHighlighted(true);
    UpdateCountdownTimer(automatic_login_timer);
    m_inputField->SetText(ServerIdentifiers::GetLocalAccountId(entry->ServerInfo().environment));
}

void Dialog_DebugVriskServerLogin::Action_OnVriskDebugAccountChanged(std::string account) {
    m_selectedAccountId = std::move(account);
    UpdateCountdownTimer(automatic_login_timer);
}

void Dialog_DebugVriskServerLogin::Action_OnVriskLoginClicked() {
    if (m_selectedServer) {
        Preferences::SetText(saved_server_url, m_selectedServer->ServerInfo().gameURL);
        if (const Result<> saved = Preferences::Save(); !saved) QVOutput::LogError(saved.error());
    }
    DialogStack::HideDialog();
}

// Counts in real time, because game time stops while a dialog is open.
Routine Dialog_DebugVriskServerLogin::CountDown() {
    UpdateCountdownTimer(automatic_login_timer);
    while (m_currentCountdown >= 0) {
        co_await RealSeconds(1);
        if (!m_inputField->Focused()) UpdateCountdownTimer(m_currentCountdown - 1);
    }
    Action_OnVriskLoginClicked();
}

void Dialog_DebugVriskServerLogin::UpdateCountdownTimer(float seconds) {
    m_currentCountdown = seconds;
    m_countdownSubtitle->SetText(fmt::format("Automatic login: {}s...", engine::ToText(seconds)));
}
