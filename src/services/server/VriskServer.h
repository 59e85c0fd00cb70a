#pragma once
#include "common/events/EventDispatch.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/ProcessManager.h"
#include "services/server/Endpoints.h"
#include "services/server/Gatekeeper.h"
#include "services/tuning/GameData.h"

class Account;
class CloudSave;
class ServerIdentifiers;
struct PropertyStoreComparison;
struct VriskServerConnectionInfo;
namespace GameServerAPI {
struct DeleteAccountResult;
struct ServerError;
}

// The game's client of its server, and the owner of what comes from there: account and tuning.
// A system that the application registers at its start:
//   SystemRef<VriskServer> m_server;        m_server->GetGameData().Revive().reviveTimerDurationSeconds
class VriskServer : public PlainSystem, public IConditionalLogger {
public:
    using Status = HTTPRequestBehaviour::Status;
    ENUMERATION(ConnectStatus, NotConnected, Connecting, Connected)
    ENUMERATION(ConnectionError, None, Unknown, ClientOutOfDate, MaintenanceMode, ConnectionFailure, Banned,
                NoAccessTokenReturned, NoValidResponse, SocialsChanged, BlockedAccountCreationFTUEActive,
                BlockedAccountCreation, GatekeeperNotProcessed)

    // It is told how much the player's saves are worth, for the cloud save.
    explicit VriskServer(Callback<PropertyStoreComparison(const CloudSave&)> compareSaves);
    ~VriskServer() override;

    Gatekeeper& GetGatekeeper() { return m_gatekeeper; }
    Account& PlayerAccount() { return *m_playerAccount; }
    GameData& GetGameData() { return m_gameData; }
    ServerIdentifiers& LoginIdentifiers() { return *m_loginIdentifiers; }

    // Always ends, and raises "VriskServerConnectionAttempt" even if its caller has been stopped meanwhile.
    Routine Login();
    void Disconnect(std::string_view reason = {});
    // Tells everybody how a login has ended. A result in the binary form may bring tuning and texts, too.
    void FinaliseLogin(const VriskServerConnectionInfo& connection);
    // That of the player's account.
    Routine SyncCloudSave();

    // The boot has asked it, with whatever result.
    static bool HasVriskServerInitialised();
    void SetVriskServerInitialised() { m_hasBeenAsked = true; }
    // A banned player is Connected here, though not in the event.
    ConnectStatus ConnectionStatus() const { return m_connectionStatus; }
    // As the last login said. A change raises "OnPaidUserFlagUpdated".
    bool IsPayingUser() const { return m_isPayingUser; }
    // For the player's eyes: without an account, a text that says so.
    std::string GetLastKnownAccountId() const;
    static std::string GetUserIso2CountryCode();

    // Of the last call that failed.
    ConnectionError Error() const { return m_error; }
    Status LastStatus() const { return m_lastStatus; }
    const GameServerAPI::ServerError* LastServerError() const { return m_lastServerError.get(); }

    // None before a login and after a disconnection; then every address is empty.
    const std::optional<VriskServerInfo>& SelectedServer() const { return m_selectedServer; }
    void SetSelectedServer(std::optional<VriskServerInfo> server) { m_selectedServer = std::move(server); }
    void SetServerUrl(); // selects that of the setting "game-server"
    std::span<const VriskServerInfo> AvailableServers() const;
    std::string GetEndpointURI(Endpoints endpoint) const;

private:
    void Initialise();
    void Shutdown();
    void ResetValues(bool freshInstance);

    Routine RequestLogin();
    Routine AutomaticAccessTokenExpiry();
    void ReconnectInMenu(std::string_view reason);

    void OnError(Status status, const GameServerAPI::ServerError* error);
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);
    void Event_VriskServerAccountDeleted(const GameServerAPI::DeleteAccountResult&);
    void Event_OnSocialUserIdChanged();

    Gatekeeper m_gatekeeper;
    std::unique_ptr<Account> m_playerAccount;
    GameData m_gameData;
    std::unique_ptr<ServerIdentifiers> m_loginIdentifiers;

    std::optional<VriskServerInfo> m_selectedServer;
    ConnectStatus m_connectionStatus = ConnectStatus::NotConnected;
    bool m_hasBeenAsked = false;
    bool m_isPayingUser = false;
    Ref<Running> m_expiry;

    ConnectionError m_error = ConnectionError::None;
    Status m_lastStatus = Status::UnknownError;
    std::unique_ptr<GameServerAPI::ServerError> m_lastServerError;
};
