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

// The client of the game server. Owns the player's account and the settings that the server sends (GameData). Example:
//   SystemRef<VriskServer> m_server;
//   m_server->GetGameData().Revive().reviveTimerDurationSeconds
class VriskServer : public PlainSystem, public IConditionalLogger {
public:
    using Status = HTTPRequestBehaviour::Status;
    ENUMERATION(ConnectStatus, NotConnected, Connecting, Connected)
    ENUMERATION(ConnectionError, None, Unknown, ClientOutOfDate, MaintenanceMode, ConnectionFailure, Banned,
                NoAccessTokenReturned, NoValidResponse, SocialsChanged, BlockedAccountCreationFTUEActive,
                BlockedAccountCreation, GatekeeperNotProcessed)

    explicit VriskServer(Callback<PropertyStoreComparison(const CloudSave&)> compareSaves);
    ~VriskServer() override;

    Gatekeeper& GetGatekeeper() { return m_gatekeeper; }
    Account& PlayerAccount() { return *m_playerAccount; }
    GameData& GetGameData() { return m_gameData; }
    ServerIdentifiers& LoginIdentifiers() { return *m_loginIdentifiers; }

    // Raises "VriskServerConnectionAttempt" at the end, even if the calling routine is stopped meanwhile.
    Routine Login();
    void Disconnect(std::string_view reason = {});
    // Applies the GameData and the texts that a login result may contain, and then raises
    // "VriskServerConnectionAttempt".
    void FinaliseLogin(const VriskServerConnectionInfo& connection);
    Routine SyncCloudSave();

    // True once the boot has tried to log in and to sync the save. Both attempts may have failed.
    static bool HasVriskServerInitialised();
    void SetVriskServerInitialised() { m_hasBeenAsked = true; }
    // A banned player counts as Connected here, but not in the event "VriskServerConnectionAttempt".
    ConnectStatus ConnectionStatus() const { return m_connectionStatus; }
    // Set by the last login. A change raises "OnPaidUserFlagUpdated".
    bool IsPayingUser() const { return m_isPayingUser; }
    // Returns the digest of the account's id to show to the player, or the text "Not available".
    std::string GetLastKnownAccountId() const;
    static std::string GetUserIso2CountryCode();

    // Always None. To find out why a request has failed, use LastStatus and LastServerError.
    ConnectionError Error() const { return m_error; }
    Status LastStatus() const { return m_lastStatus; }
    const GameServerAPI::ServerError* LastServerError() const { return m_lastServerError.get(); }

    // Empty before a login and after a disconnection. GetEndpointURI then returns an empty address.
    const std::optional<VriskServerInfo>& SelectedServer() const { return m_selectedServer; }
    void SetSelectedServer(std::optional<VriskServerInfo> server) { m_selectedServer = std::move(server); }
    void SetServerUrl(); // selects the server of the setting "game-server"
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
