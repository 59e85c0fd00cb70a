#include "devtools/server/ConnectionStatus.h"
#include "services/server/ServerIdentifiers.h"
#include "services/server/VriskServer.h"

REGISTER_TYPE(ConnectionStatus);
REGISTER_TYPE(DebugVriskServerIdentifier);
REGISTER_TYPE(DebugVriskServerIdentifiers);

namespace {

VriskServerInfo SelectedServer() {
    const Ref<VriskServer> server = ProcessManager::GetSystemSafe<VriskServer>();
    return server ? server->SelectedServer().value_or(VriskServerInfo()) : VriskServerInfo();
}

}

std::string ConnectionStatus::Status() const {
    const Ref<VriskServer> server = ProcessManager::GetSystemSafe<VriskServer>();
    return engine::ToText(server ? server->ConnectionStatus() : VriskServer::ConnectStatus::NotConnected);
}

std::string ConnectionStatus::Address() const { return SelectedServer().gameURL; }

void DebugVriskServerIdentifier::OnEnable() {
    m_textEnvironment = SelectedServer().environment;
    m_textAccountIdentifier = ServerIdentifiers::GetLocalAccountId(m_textEnvironment);
}
