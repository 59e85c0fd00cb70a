#include "services/server/cloudsave/CloudSave.h"
#include "common/AppModes.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/Language.h"
#include "common/localisation/StringTable.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "common/saves/OldSaves.h"
#include "common/saves/PropertyStore.h"
#include "common/saves/SaveFile.h"
#include "common/saves/SaveText.h"
#include "core/routines/QVCoroutine.h"
#include "engine/device/Device.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "services/platform/PublisherSdk.h"
#include "services/server/VriskServer.h"
#include "services/server/cloudsave/SaveState.h"
#include "services/server/http/RESTClient.h"
#include "shell/stacks/DialogStack.h"

using GameServerAPI::UpdateCloudSaveResult;

namespace {

const LogCategory<CloudSave> logCategory;

constexpr std::string_view runsProperty = "NumberOfRuns_Total";

const ActiveProperties& Local() { return PropertyStore::GetActiveProperties(); }
std::string LocalAccount() { return Local().GetString(CloudSave::PropertyUserAccountKey); }
std::string KeyOf(std::string_view openId) { return Crypto::Md5Hex(openId); }
bool IsKey(std::string_view text) {
    return text.size() == KeyOf("").size() && text.find_first_not_of("0123456789abcdef") == text.npos;
}
// Returns the player key of the local save, or "" if the key is not safe to use in a file name.
std::string LocalPlayer() {
    std::string key = Local().GetString(CloudSave::PropertyPlayerKey);
    return IsKey(key) ? key : "";
}
std::int64_t LocalSyncTime() { return std::max<std::int64_t>(Local().GetLong(CloudSave::SaveFileSyncedTime), 0); }

std::string KeptSavesFolder() { return Paths::Join(Folders::Data(), "players"); }
std::string KeptSavePath(std::string_view playerKey) {
    return Paths::Join(KeptSavesFolder(), fmt::format("{}.txt", playerKey));
}

// Returns nothing if the file is missing or damaged. A damaged file is moved aside.
std::optional<PropertyList> ReadKeptSave(const std::string& path) {
    if (!Files::Exists(path)) return {};
    Result<PropertyList> save = SaveText::ParseWhole(Files::ReadText(path).value_or(""));
    if (save) return *std::move(save);
    QVOutput::LogError("Cloud Save: {} is damaged and is moved aside: {}", path, save.error());
    if (const Result<> moved = OldSaves().Take("damaged", path); !moved) QVOutput::LogError(moved.error());
    return {};
}

std::string ValueIn(const PropertyList& save, std::string_view name) {
    const PropertyList::Property* property = save.Find(name);
    return property ? property->value : "";
}

std::string TextOf(const PropertyList& save) {
    std::string text;
    SaveText::Write(save, text);
    return text;
}

std::string ShownTime(std::int64_t unixSeconds) {
    const DateTime time = CloudSave::FromUnixTime(unixSeconds);
    const Languages language = Language::GetLanguage();
    const bool yearFirst = language == Languages::ChineseSimplified || language == Languages::ChineseTraditional;
    return (yearFirst ? ToText(time, {"yyyy/M/d"}) : ToShortDateText(time)) + ToText(time, {" HH:mm:ss"});
}

}

CloudSave::CloudSave(VriskServer& server, Compare compare) : m_server(server), m_compare(compare) {
    EventDispatch::RegisterInterest("VriskServerConnectionAttempt", this,
                                    &CloudSave::Event_VriskServerConnectionAttempt);
    EventDispatch::RegisterInterest("MainMenuActive", this, &CloudSave::UploadEarnings);
    LoadEvent::RegisterInterest(this, &CloudSave::Event_OnGameDataLoaded);
    PropertyStore::OnTrouble().Add(
        *this, [this](SaveTrouble trouble) { m_isRemnant |= trouble == SaveTrouble::ProgressLost; });
}

void CloudSave::Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection) {
    m_connected = connection.Connected();
    if (!m_connected) return;
    const GameServerAPI::LoginResult& login = *connection.networkMessage;
    const std::string account = login.accountId.value_or("");
    // True if the server's reply is outdated, because a newer copy of the save is already known.
    const bool isLate = account == m_userAccount && login.lastSynced < m_copy.syncTime;
    if (isLate && !m_isCopyOutdated && !login.enforceServerSave) return;
    m_isCopyOutdated = false;
    m_userAccount = account;
    m_copy = {.dataVersion = login.clientDataVersion};
    if (!login.saveState || IsBlank(*login.saveState)) return;

    Result<PropertyList> properties = SaveState::Decode(*login.saveState);
    m_copy.exists = true;
    if (!properties) {
        m_copy.unreadable = *login.saveState;
        return QVOutput::LogError("Cloud Save: The server's copy cannot be read: {}", properties.error());
    }
    m_copy.properties = std::move(*properties);
    m_copy.syncTime = std::max<std::int64_t>(login.lastSynced, 0);
    m_copy.isEnforced = login.enforceServerSave;
}

void CloudSave::Event_OnGameDataLoaded(const ActiveProperties&) {
    if (std::exchange(m_hasLoaded, true)) return;
    // If the save is only the rest of a damaged file, remove its sync data. With these data, the incomplete save would
    // replace the server's complete copy.
    if (m_isRemnant)
        for (const std::string_view key : {PropertyUserAccountKey, SaveFileSyncedTime, PropertyUnconfirmedUploadKey})
            PropertyStore::Remove(key);
    if (LocalPlayer().empty() && LocalAccount().empty())
        PropertyStore::Store(PropertyPlayerKey, KeyOf(PublisherSdk::OpenId()));
    if (IsOfAnotherPlayer()) QVCoroutine::Start(CallAfter(NextFrame(), [this] { ChangePlayer(); }));
}

// Uploads the save if the player has earned something in the menus or offline. Without this upload, another device
// would continue from an older save.
void CloudSave::UploadEarnings() {
    if (m_server.ConnectionStatus() != VriskServer::ConnectStatus::Connected || m_sync || m_isCopyOutdated) return;
    if (Decide() == Step::Upload && m_compare(*this).hasOwnSource1) QVCoroutine::Start(UseLocalSave());
}

Routine CloudSave::LogInAndUpload() {
    co_await m_server.Login();
    if (AppModes::InMenu()) UploadEarnings();
}

Routine CloudSave::SyncCloudSave() {
    co_await Until([this] { return !m_sync; });
    m_sync = QVCoroutine::Start(Synchronise());
    co_await Until([sync = m_sync] { return !sync; });
}

Routine CloudSave::Synchronise() {
    if (!m_connected) co_return;
    co_await Until([this] { return PropertyStore::IsSaveGameLoaded() && !m_activeSynchronisation; });
    if (IsOfAnotherPlayer() && !ChangePlayer()) co_return;

    if (!m_isCopyOutdated) co_await Reconcile();
    if (m_isCopyOutdated) {
        co_await m_server.Login();
        if (m_connected) co_await Reconcile();
    }
    if (!std::exchange(m_hasHandedOver, true)) QVCoroutine::Start(HandOverOtherPlayers());
}

Routine CloudSave::Reconcile() {
    const Step step = Decide();
    ConditionalLog("Synced at {} here and at {} there: {}", LocalSyncTime(), m_copy.syncTime, NameOf(step));
    switch (step) {
    case Step::Nothing: break;
    case Step::Enforce: co_await EnforceServerSave(); break;
    case Step::Download: co_await UseCloudSave(); break;
    case Step::Compare: co_await ResolveDifference(); break;
    case Step::Upload: co_await UseLocalSave(); break;
    }
}

CloudSave::Step CloudSave::Decide() const {
    const bool isNewToAccount = LocalAccount() != m_userAccount;
    if (!m_copy.unreadable.empty()) return isNewToAccount ? Step::Nothing : Step::Upload;
    if (!m_copy.exists) return Step::Upload;
    if (HasChangedAccount()) return IsOlderStateOfOurs() ? Step::Upload : Step::Compare;
    if (m_copy.isEnforced && Local().GetString(PropertyEnforcedCopyKey) != ToText(m_copy.syncTime))
        return Step::Enforce;
    // First sync with this account: compare the two saves if the player has earned something in the local save.
    // Otherwise, download the server's save.
    if (isNewToAccount) return m_compare(*this).hasOwnSource1 ? Step::Compare : Step::Download;
    return IsOlderStateOfOurs() || m_copy.syncTime == 0 ? Step::Upload : Step::Compare;
}

bool CloudSave::IsOlderStateOfOurs() const {
    const std::string unconfirmed = Local().GetString(PropertyUnconfirmedUploadKey);
    if (!unconfirmed.empty() && unconfirmed == GetCloudProperty(PropertyUnconfirmedUploadKey)) return true;
    return m_copy.syncTime > 0 &&
           std::abs(LocalSyncTime() - m_copy.syncTime) <= AllowedCloudSyncTimeDifferenceSeconds &&
           Local().GetLong(PropertyClientVersionKey) == m_copy.dataVersion;
}

// Returns true if the local save was last synced with a different account. This happens when the server has given the
// player a new account.
bool CloudSave::HasChangedAccount() const { return !LocalAccount().empty() && LocalAccount() != m_userAccount; }

// True if the server's save may come from a different playthrough. Then the player must choose, even if the comparison
// has a clear winner.
bool CloudSave::ReplacesUnknownGame(const PropertyStoreComparison& comparison) const {
    if (HasChangedAccount()) return !comparison.benefitsSource1.empty() || !comparison.benefitsSource2.empty();
    return comparison.RecommendsLocal() && LocalAccount() != m_userAccount &&
           ParseNumber<int>(GetCloudProperty(runsProperty)).value_or(0) > 0;
}

Routine CloudSave::ResolveDifference() {
    const PropertyStoreComparison comparison = m_compare(*this);
    if (comparison.autoResolveRecommendedSource && !ReplacesUnknownGame(comparison)) {
        co_await (comparison.RecommendsLocal() ? UseLocalSave() : UseCloudSave());
        co_return;
    }
    if (!DialogStack::GetDialogShownOrQueued(ConflictDialog)) DialogStack::ShowDialog(ConflictDialog, comparison);
    co_await Until([this] { return !DialogStack::IsDialogShown() && !m_activeSynchronisation; });
}

Routine CloudSave::Apply(Routine internal) {
    if (m_activeSynchronisation || !CanSync()) co_return;
    m_activeSynchronisation = QVCoroutine::Start(std::move(internal));
    co_await Until([running = m_activeSynchronisation] { return !running; });
}

bool CloudSave::CanSync() const {
    return m_connected && m_server.GetGameData().IsInitialised() &&
           PropertyStore::GetState() != PropertyStore::State::Disabled;
}

Routine CloudSave::UseLocalSaveInternal() {
    const GameData_CloudSave& switches = m_server.GetGameData().CloudSave();
    const bool mayUpload = switches.saveToCloud && switches.loadFromCloud;
    if (IsOfAnotherPlayer() || (mayUpload && !KeepCopy())) co_return;

    // Store the account and the sync data before the upload. If the upload fails, the next sync only repeats the
    // upload, without comparing the saves again.
    PropertyStore::Store(PropertyUserAccountKey, m_userAccount);
    PropertyStore::Store(PropertyPlayerKey, KeyOf(PublisherSdk::OpenId()));
    if (m_copy.syncTime > 0) PropertyStore::Store(SaveFileSyncedTime, m_copy.syncTime);
    PropertyStore::Store(PropertyClientVersionKey, m_copy.dataVersion);
    if (m_copy.isEnforced) PropertyStore::Store(PropertyEnforcedCopyKey, m_copy.syncTime);
    if (mayUpload) co_await Upload();
    else PropertyStore::QuietSaveToFile();
}

Routine CloudSave::UseCloudSaveInternal() {
    if (m_copy.exists && m_server.GetGameData().CloudSave().loadFromCloud) ReplaceLocalSave();
    co_return;
}

Routine CloudSave::EnforceServerSaveInternal() {
    if (ReplaceLocalSave()) co_await UseLocalSaveInternal();
}

bool CloudSave::ReplaceLocalSave() {
    if (!m_copy.unreadable.empty()) return false;
    if (const Result<> kept = OldSaves().Keep("replaced", PropertyStore::GetSaveContentsString()); !kept) {
        QVOutput::LogError("Cloud Save: The save stays, for it cannot be put aside: {}", kept.error());
        return false;
    }
    PropertyList save = m_copy.properties;
    save.Set(PropertyUserAccountKey, m_userAccount);
    save.Set(PropertyPlayerKey, KeyOf(PublisherSdk::OpenId()));
    save.Set(SaveFileSyncedTime, ToText(m_copy.syncTime));
    save.Set(PropertyClientVersionKey, ToText(m_copy.dataVersion));
    save.Remove(PropertyUnconfirmedUploadKey);
    if (m_copy.isEnforced) save.Set(PropertyEnforcedCopyKey, ToText(m_copy.syncTime));
    else save.Remove(PropertyEnforcedCopyKey);

    return PropertyStore::ProcessSaveString(TextOf(save));
}

// Backs up the server's save before an upload replaces it. Returns false if the backup can't be stored, and true if it
// isn't needed.
bool CloudSave::KeepCopy() const {
    if (!m_copy.exists || (IsOlderStateOfOurs() && !HasChangedAccount())) return true;
    const std::string& unreadable = m_copy.unreadable;
    const Result<> kept = OldSaves().Keep("cloud", unreadable.empty() ? TextOf(m_copy.properties) : unreadable);
    if (!kept) QVOutput::LogError("Cloud Save: The server's copy stays, for it cannot be put aside: {}", kept.error());
    return kept.has_value();
}

Routine CloudSave::Upload() {
    const std::string account = LocalAccount();
    const std::string mark = Local().GetStringWithDefault(PropertyUnconfirmedUploadKey, NewGuid());
    PropertyStore::Store(PropertyUnconfirmedUploadKey, mark);
    const PropertyList save = Local().properties;
    // Wait until the save is on disk with the mark of this upload. After a crash, the mark shows that the server's save
    // came from this device.
    co_await PropertyStore::QuietSaveToFile();

    const auto result = co_await Send(save);
    m_isCopyOutdated = result && result->syncTime < 1;
    const bool isSameSave = Local().GetString(PropertyUnconfirmedUploadKey) == mark;
    if (!result || m_isCopyOutdated || !isSameSave) co_return;

    PropertyStore::Store(SaveFileSyncedTime, result->syncTime);
    PropertyStore::Store(PropertyClientVersionKey, result->newDataVersion);
    PropertyStore::Remove(PropertyUnconfirmedUploadKey);
    PropertyStore::Remove(PropertyEnforcedCopyKey);
    PropertyStore::QuietSaveToFile();
    if (account == m_userAccount)
        m_copy = {
            .properties = save, .syncTime = result->syncTime, .dataVersion = result->newDataVersion, .exists = true};
}

// Uploads the save to the account whose id it contains. The reply has a sync time of 0 if another device has uploaded a
// newer save.
RoutineOf<std::optional<UpdateCloudSaveResult>> CloudSave::Send(PropertyList save) const {
    if (const std::size_t size = TextOf(save).size(); size > SaveText::largestSize) {
        QVOutput::LogError("Cloud Save: A save of {} bytes stays here, for no device could read it.", size);
        co_return std::nullopt;
    }

    auto reply = co_await RESTClient::PostSigned<UpdateCloudSaveResult>(
        m_server.GetEndpointURI(Endpoints::UpdateCloudSave),
        GameServerAPI::UpdateCloudSave{
            .clientDataVersion = ParseNumber<std::int64_t>(ValueIn(save, PropertyClientVersionKey)).value_or(0),
            .saveState = SaveState::Encode(TextOf(save)),
            .accountId = ValueIn(save, PropertyUserAccountKey),
            .platform = PublisherSdk::PlatformId()});
    co_return std::move(reply.result);
}

// Returns true if the local save doesn't belong to the player who is signed in. Old saves have no player key, so their
// account ids are compared.
bool CloudSave::IsOfAnotherPlayer() const {
    const std::string player = LocalPlayer(), account = LocalAccount();
    if (!player.empty()) return player != KeyOf(PublisherSdk::OpenId());
    return m_connected && !account.empty() && account != m_userAccount && account != PublisherSdk::OpenId();
}

// Moves the current save to the folder "players". Then loads the save of the player who has signed in, or starts a new
// game.
bool CloudSave::ChangePlayer() {
    const std::string before = LocalPlayer().empty() ? KeyOf(LocalAccount()) : LocalPlayer();
    const std::string player = KeyOf(PublisherSdk::OpenId());
    PropertyStore::Store(PropertyUnconfirmedUploadKey,
                         Local().GetStringWithDefault(PropertyUnconfirmedUploadKey, NewGuid()));
    if (const Result<> kept = Files::Write(KeptSavePath(before), PropertyStore::GetSaveContentsString()); !kept) {
        QVOutput::LogError("Cloud Save: The game of another player stays, for it cannot be put aside: {}",
                           kept.error());
        return false;
    }
    m_hasHandedOver = false;
    PropertyList save = ReadKeptSave(KeptSavePath(player)).value_or(PropertyList());
    save.Set(PropertyPlayerKey, player);
    return PropertyStore::ProcessSaveString(TextOf(save));
}

void CloudSave::DeleteKeptSave() {
    const Result<> deleted = Files::Delete(KeptSavePath(KeyOf(PublisherSdk::OpenId())));
    if (!deleted) QVOutput::LogError(deleted.error());
}

// Uploads the saves that other players have left on this device, each to its own account.
Routine CloudSave::HandOverOtherPlayers() {
    for (const std::string& path : Files::List(KeptSavesFolder(), "*.txt").value_or(std::vector<std::string>())) {
        if (path == KeptSavePath(KeyOf(PublisherSdk::OpenId()))) continue;
        std::optional<PropertyList> save = ReadKeptSave(path);
        if (!save || !save->Find(PropertyUserAccountKey) || !save->Find(PropertyUnconfirmedUploadKey)) continue;

        const auto result = co_await Send(*save);
        if (!result || result->syncTime < 1) continue;
        save->Set(SaveFileSyncedTime, ToText(result->syncTime));
        save->Set(PropertyClientVersionKey, ToText(result->newDataVersion));
        save->Remove(PropertyUnconfirmedUploadKey);
        BackgroundWriter::Write(path, TextOf(*save));
    }
}

std::string CloudSave::GetCloudProperty(std::string_view name) const { return ValueIn(m_copy.properties, name); }

std::string CloudSave::GetCloudDateTimeString() const { return ShownTime(m_copy.syncTime); }

std::string CloudSave::GetLocalDateTimeString() const {
    if (LocalSyncTime() < 1) return std::string(StringTable::GetString("VRISK_SERVER_SYNC_UNAVAILABLE"_text));
    return ShownTime(LocalSyncTime());
}

std::string CloudSave::DeviceDescription() { return Device::model(); }

DateTime CloudSave::FromUnixTime(std::int64_t seconds) {
    return DateTime::FromUnixSeconds(seconds).value_or(DateTime::UnixEpoch());
}
