#include "services/server/Account.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "common/saves/PropertyStore.h"
#include "services/analytics/PayloadDataProvider.h"
#include "services/platform/PublisherSdk.h"
#include "services/server/ServerIdentifiers.h"
#include "services/server/VriskServer.h"
#include "services/server/http/RESTClient.h"

namespace {

void StoreOrRemove(std::string_view name, const std::optional<std::string>& value) {
    if (value && ServerIdentifiers::IsUsable(*value)) PropertyStore::Store(name, *value);
    else PropertyStore::Remove(name);
}

}

Account::Account(VriskServer& server, CloudSave::Compare compareSaves)
    : m_server(server), m_save(server, compareSaves) {
    EventDispatch::RegisterInterest("VriskServerConnectionAttempt", this, &Account::Event_VriskServerConnectionAttempt);
}

Account& Account::Current() { return ProcessManager::GetSystem<VriskServer>()->PlayerAccount(); }

std::string Account::GetActiveExperimentGroupId() {
    return PropertyStore::GetActiveProperties().GetString(ActiveServerExperimentGroupId);
}

// Updates the account id and the experiment group after a login attempt. If the login has failed, the player stays in
// the experiment group of the last successful login.
void Account::Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection) {
    m_id.clear();
    m_isBanned = connection.networkMessage && connection.networkMessage->banned;
    if (connection.Connected()) {
        const GameServerAPI::LoginResult& result = *connection.networkMessage;
        m_id = ServerIdentifiers::DigestOf(result.accountId.value_or(""));
        StoreOrRemove(ActiveServerExperimentGroupName, result.experimentGroupName);
        StoreOrRemove(ActiveServerExperimentGroupId, result.experimentGroupId);
    }
    PayloadDataProvider& analytics = PayloadDataProvider::Get();
    analytics.VriskServerAccountId = m_id;
    analytics.ExperimentGroupName = PropertyStore::GetActiveProperties().GetString(ActiveServerExperimentGroupName);
    analytics.ExperimentGroupId = GetActiveExperimentGroupId();
    analytics.IsExperimentDataSet = true;
}

RoutineOf<bool> Account::DeleteServerAccount() {
    if (m_isDeleting || m_id.empty()) co_return false;
    m_isDeleting = true;
    const Finally end([this] { m_isDeleting = false; });

    const auto reply = co_await RESTClient::PostSigned<GameServerAPI::DeleteAccountResult>(
        m_server.GetEndpointURI(Endpoints::DeleteAccount), GameServerAPI::DeleteAccount{PublisherSdk::OpenId()});
    const bool isDeleted = reply.result && !reply.result->err;
    EventDispatch::GenerateEventGuarded("VriskServerAccountDeleted", isDeleted ? &*reply.result : nullptr);
    co_return isDeleted;
}
