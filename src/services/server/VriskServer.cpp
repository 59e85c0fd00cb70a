#include "services/server/VriskServer.h"
#include "common/AppModes.h"
#include "common/localisation/StringTable.h"
#include "common/messages/ErrorTypes.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "common/time/TimeValidation.h"
#include "core/platform/QVCore.h"
#include "engine/device/Device.h"
#include "engine/io/Urls.h"
#include "engine/text/Unicode.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/platform/PublisherSdk.h"
#include "services/platform/ServiceSettings.h"
#include "services/server/Account.h"
#include "services/server/RunApart.h"
#include "services/server/ServerIdentifiers.h"
#include "services/server/http/RESTClient.h"

using GameServerAPI::LoginResult;
using GameServerAPI::ServerError;

namespace {

const LogCategory<VriskServer> logCategory;

constexpr float usedShareOfTokenLife = 0.9f;
constexpr double expiryCheckSeconds = 1;

// Requests contain the account and the save, so only accepts an encrypted connection or a server on this machine.
std::string GameServerAddress() {
    const std::string& address = ServiceSettings::gameServer();
    if (address.empty()) return {};
    if (Urls::IsPrivate(address)) return address.ends_with('/') ? address : address + '/';
    QVOutput::LogError("The game server is not used: its address must begin with https://");
    return {};
}

VriskServerConnectionInfo GenerateNoConnectionInfo() { return {}; }

GameServerAPI::LoginRequest MakeLoginRequest() {
    return {.accountId = PublisherSdk::OpenId(),
            .deviceId = Device::Identifier(),
            .platform = PublisherSdk::PlatformId(),
            .channel = PublisherSdk::ChannelId()};
}

std::optional<DateTime> TimeOf(const LoginResult& result) {
    return result.serverTime >= 1 ? DateTime::FromUnixSeconds(result.serverTime) : std::nullopt;
}

}

VriskServer::VriskServer(CloudSave::Compare compareSaves)
    : m_playerAccount(std::make_unique<Account>(*this, compareSaves)),
      m_loginIdentifiers(std::make_unique<ServerIdentifiers>()) {
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&VriskServer::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&VriskServer::Shutdown>(this));
}

VriskServer::~VriskServer() = default;

void VriskServer::Initialise() {
    ResetValues(/*freshInstance=*/true);
    RESTDispatch::OnError() += {.listener = Bind<&VriskServer::OnError>(this)};
    EventDispatch::RegisterInterest("VriskServerConnectionAttempt", this,
                                    &VriskServer::Event_VriskServerConnectionAttempt, EventDispatch::Priority::Highest);
    EventDispatch::RegisterInterest("VriskServerAccountDeleted", this, &VriskServer::Event_VriskServerAccountDeleted);
    EventDispatch::RegisterInterest("OnSocialUserIdChanged", this, &VriskServer::Event_OnSocialUserIdChanged,
                                    EventDispatch::Priority::Highest);
}

void VriskServer::Shutdown() {
    RESTDispatch::OnError() -= Bind<&VriskServer::OnError>(this);
    EventDispatch::UnregisterAllInterest(this);
    RESTClient::AccessToken().reset();
    ResetValues(/*freshInstance=*/true);
}

void VriskServer::ResetValues(bool freshInstance) {
    if (freshInstance) {
        m_lastServerError.reset();
        m_error = ConnectionError::None;
        m_lastStatus = Status::UnknownError;
    }
    StopRoutine(m_expiry);
    m_connectionStatus = ConnectStatus::NotConnected;
    SetSelectedServer({});
}

void VriskServer::SetServerUrl() {
    SetSelectedServer(VriskServerInfo{.id = "123",
                                      .gameURL = GameServerAddress(),
                                      .environment = std::string(ZoltVrisk::Server::GatekeeperProductionEnvironment)});
}

std::span<const VriskServerInfo> VriskServer::AvailableServers() const {
    if (!m_gatekeeper.ConnectionResult()) return {};
    return m_gatekeeper.ConnectionResult()->servers;
}

std::string VriskServer::GetEndpointURI(Endpoints endpoint) const {
    if (!m_selectedServer || m_selectedServer->gameURL.empty()) return {};
    return m_selectedServer->gameURL + std::string(PathOf(endpoint));
}

Routine VriskServer::Login() { return RunApart(RequestLogin()); }

bool VriskServer::HasVriskServerInitialised() {
    const Ref<VriskServer> server = ProcessManager::GetSystemSafe<VriskServer>();
    return server && server->m_hasBeenAsked;
}

Routine VriskServer::SyncCloudSave() { return m_playerAccount->Save().SyncCloudSave(); }

Routine VriskServer::RequestLogin() {
    m_gameData.UpdateServerGameData();
    SetServerUrl();
    const VriskServerInfo server = *m_selectedServer;

    std::optional<LoginResult> result;
    if (!server.gameURL.empty()) {
        result =
            (co_await RESTClient::PostSigned<LoginResult>(GetEndpointURI(Endpoints::LoginAccount), MakeLoginRequest()))
                .result;
    }
    // An unusable id must not get into the save.
    if (result && !ServerIdentifiers::IsUsable(result->accountId.value_or(""))) result->accountId.reset();

    ConditionalLog("The login has ended {}", result ? "with a connection" : "without a connection");
    m_connectionStatus = result ? ConnectStatus::Connected : ConnectStatus::NotConnected;
    if (!result) co_return FinaliseLogin(GenerateNoConnectionInfo());
    SetSelectedServer(server); // again, because a disconnection during the login clears the selection
    FinaliseLogin({std::move(result), server.environment});
}

void VriskServer::FinaliseLogin(const VriskServerConnectionInfo& connection) {
    if (const std::optional<LoginResult>& result = connection.networkMessage) {
        if (result->gameData) m_gameData.UpdateServerGameData(*result->gameData);
        if (const auto& bytes = result->localisations)
            StringTable::Instance()->UpdateLocalisationDefinition(std::string(bytes->begin(), bytes->end()));
        if (m_isPayingUser != result->isPayingUser) {
            m_isPayingUser = result->isPayingUser;
            EventDispatch::GenerateEventGuarded("OnPaidUserFlagUpdated", bool(m_isPayingUser));
        }
    }
    EventDispatch::GenerateEventGuarded("VriskServerConnectionAttempt", connection);
    StopRoutine(m_expiry);
    m_expiry = QVCoroutine::Start(AutomaticAccessTokenExpiry());
}

// Passes the server's time to TimeValidation. Runs before all other listeners, because they may need the current time.
void VriskServer::Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection) {
    if (TimeValidation::IsNull()) return;
    TimeValidation::Instance()->TakeServerTime(connection.Connected() ? TimeOf(*connection.networkMessage)
                                                                      : std::nullopt);
}

Routine VriskServer::AutomaticAccessTokenExpiry() {
    const float seconds = RESTClient::AccessTokenExpiryTimeSeconds() * usedShareOfTokenLife;
    const DateTime expiry = TimeValidation::GetCurrentTimeUtc().AddSeconds(seconds);
    do co_await RealSeconds(expiryCheckSeconds);
    while (TimeValidation::GetCurrentTimeUtc() < expiry);
    ReconnectInMenu("Access token expired");
}

// Disconnects. If the menu is open, logs in again at once. During a run, the login waits until the player returns to
// the menu.
void VriskServer::ReconnectInMenu(std::string_view reason) {
    Disconnect(reason);
    if (AppModes::GetMode() == AppMode::Menu) QVCoroutine::Start(RequestLogin());
}

void VriskServer::Disconnect(std::string_view reason) {
    ConditionalLog("Disconnected: {}", reason);
    if (!RESTClient::AccessToken().value_or("").empty()) {
        RESTClient::AccessToken().reset();
        FinaliseLogin(GenerateNoConnectionInfo());
    }
    ResetValues(/*freshInstance=*/false);
}

void VriskServer::OnError(Status status, const ServerError* error) {
    m_lastServerError = error ? std::make_unique<ServerError>(*error) : nullptr;
    m_lastStatus = status;
    if (status == Status::LoginTimeOut) Disconnect(ToText(status));

    if (!error) return GameAnalyticsCollector::VriskServerErrorEvent(ToText(status));
    GameAnalyticsCollector::VriskServerErrorEvent(ToText(status),
                                                  Enums::EnumExtentions::GetString(Enums::ErrorTypes(error->code)),
                                                  ToText(ZoltVrisk::Server::Severity(error->severity)));
}

void VriskServer::Event_VriskServerAccountDeleted(const GameServerAPI::DeleteAccountResult&) {
    if (m_selectedServer) ServerIdentifiers::ClearAccountId(m_selectedServer->environment);
    Disconnect("Account deleted");
}

void VriskServer::Event_OnSocialUserIdChanged() {
    if (m_connectionStatus == ConnectStatus::Connected) ReconnectInMenu("Another player has signed in");
}

std::string VriskServer::GetLastKnownAccountId() const {
    const std::string id =
        m_connectionStatus == ConnectStatus::Connected
            ? m_playerAccount->Id()
            : ServerIdentifiers::GetLocalAccountId(m_selectedServer ? m_selectedServer->environment : "");
    return IsBlank(id) ? std::string(StringTable::GetString("VRISK_SERVER_SYNC_UNAVAILABLE"_text)) : id;
}

std::string VriskServer::GetUserIso2CountryCode() {
    const std::string code = QVCore::GetDeviceISO2CountryCode();
    return code.empty() ? "US" : ToUpper(code);
}
