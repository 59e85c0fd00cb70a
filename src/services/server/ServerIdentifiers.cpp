#include "services/server/ServerIdentifiers.h"
#include "common/events/EventDispatch.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Crypto.h"
#include "engine/io/Preferences.h"
#include "engine/text/Unicode.h"
#include "services/server/Endpoints.h"

namespace {

constexpr std::size_t longestId = 256;
constexpr std::string_view LocalSavedAccountIdentifier = "VRISK_SERVER_LOCAL_ACCOUNT_ID";

void SavePreferences() {
    if (const Result<> saved = Preferences::Save(); !saved) QVOutput::LogWarning(saved.error());
}

}

ServerIdentifiers::ServerIdentifiers() {
    EventDispatch::RegisterInterest("VriskServerConnectionAttempt", this,
                                    &ServerIdentifiers::Event_VriskServerConnectionAttempt);
}

bool ServerIdentifiers::IsUsable(const std::string& id) { return id.size() <= longestId && ToUtf8(ToUtf32(id)) == id; }

std::string ServerIdentifiers::DigestOf(std::string_view accountId) {
    return accountId.empty() ? "" : Crypto::Md5Hex(accountId);
}

std::string ServerIdentifiers::GetSaveAccountIdentifier(std::string_view environment) {
    if (environment == ZoltVrisk::Server::GatekeeperProductionEnvironment)
        return std::string(LocalSavedAccountIdentifier);
    return fmt::format("{}_{}", LocalSavedAccountIdentifier, environment);
}

std::string ServerIdentifiers::GetLocalAccountId(std::string_view environment) {
    return Preferences::GetText(GetSaveAccountIdentifier(environment));
}

void ServerIdentifiers::OverrideStoredLocalSavedAccountId(std::string_view accountId, std::string_view environment) {
    const std::string digest = DigestOf(accountId);
    if (digest == GetLocalAccountId(environment)) return;
    Preferences::SetText(GetSaveAccountIdentifier(environment), digest);
    SavePreferences();
}

void ServerIdentifiers::ClearAccountId(std::string_view environment) {
    Preferences::Delete(GetSaveAccountIdentifier(environment));
    SavePreferences();
}

void ServerIdentifiers::Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection) {
    if (connection.Connected())
        OverrideStoredLocalSavedAccountId(connection.networkMessage->accountId.value_or(""), connection.environment);
}
