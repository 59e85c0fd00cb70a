#include "services/platform/identity/VriskServerConnectionPanels.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "common/messages/schema/AccountMessages.h"
#include "engine/ui/Text.h"
#include "services/platform/plugins/NQPlugin.h"
#include "services/server/Account.h"
#include "services/server/VriskServer.h"

REGISTER_TYPE(VriskServerConnectionStatusData);

namespace {

constexpr std::string_view BlankField = "N/A";

// Zero-width space, inserted into an account id so that the long word can break into two lines.
constexpr std::string_view lineBreak = "\u200B";
std::string InTwoLines(std::string id) { return id.insert(id.size() / 2, lineBreak); }

}

void VriskServerConnectionStatusData::OnStart() {
    EventDispatch::RegisterInterest("VriskServerConnectionAttempt", this,
                                    &VriskServerConnectionStatusData::Event_VriskServerConnectionAttempt);
}

void VriskServerConnectionStatusData::Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection) {
    Refresh(connection.Connected());
}

void VriskServerConnectionStatusData::Refresh(bool loginHeld) const {
    VriskServer& server = *ProcessManager::GetSystem<VriskServer>();
    const bool isConnected =
        loginHeld && server.ConnectionStatus() == VriskServer::ConnectStatus::Connected && server.SelectedServer();
    m_accountId->SetText(isConnected ? InTwoLines(server.PlayerAccount().Id()) : BlankField);
    m_serverURL->SetText(isConnected ? server.SelectedServer()->gameURL : BlankField);
    const GameServerAPI::ServerError* error = server.LastServerError();
    m_lastServerError->SetText(error && error->msg ? *error->msg : BlankField);
    const bool hasFailed = server.Error() != VriskServer::ConnectionError::None ||
                           // UnknownError doesn't count as a failure, because it is the initial value of LastStatus().
                           server.LastStatus() != VriskServer::Status::UnknownError;
    m_lastStatusError->SetText(hasFailed ? engine::ToText(server.LastStatus()) : BlankField);
}

void VriskServerConnectionStatusData::Action_CopyDataToClipboard() const {
    NQPlugin::CopyToClipboard(
        fmt::format("Connection state: {}\nAccount Id: {}\nServer Url: {}\nLast server error: {}\nLast status: {}\n",
                    NameOf(ProcessManager::GetSystem<VriskServer>()->ConnectionStatus()),
                    ReplaceAll(m_accountId->GetText(), lineBreak, ""), m_serverURL->GetText(),
                    m_lastServerError->GetText(), m_lastStatusError->GetText()));
}
