#include "services/server/cloudsave/CloudSave.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/Language.h"
#include "common/localisation/StringTable.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "common/saves/PropertyStore.h"
#include "common/saves/SaveFile.h"
#include "common/saves/SaveText.h"
#include "core/json/JSONRecord.h"
#include "core/routines/QVCoroutine.h"
#include "engine/device/Device.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/io/Urls.h"
#include "services/platform/PublisherSdk.h"
#include "services/server/VriskServer.h"
#include "services/server/cloudsave/SaveState.h"
#include "services/server/http/RESTClient.h"
#include "shell/stacks/DialogStack.h"

using GameServerAPI::UpdateCloudSaveResult;

namespace {

const LogCategory<CloudSave> logCategory;

constexpr std::string_view runsProperty = "NumberOfRuns_Total", bestScoreProperty = "Highest Score";

const ActiveProperties& Local() { return PropertyStore::GetActiveProperties(); }
std::string LocalAccount() { return Local().GetString(CloudSave::PropertyUserAccountKey); }
std::int64_t LocalSyncTime() { return std::max<std::int64_t>(Local().GetLong(CloudSave::SaveFileSyncedTime), 0); }

std::string PresentPlayer() { return Crypto::Md5Hex(PublisherSdk::OpenId()); }
std::string KeptSavePath(std::string_view player) {
    return Paths::Join(Folders::Data(), fmt::format("players/{}.txt", Urls::EscapePart(player)));
}

std::string ValueIn(const PropertyList& save, std::string_view name) {
    const PropertyList::Property* property = save.Find(name);
    return property ? property->value : "";
}

// The fields of a hero's saved record that HasUnlistedProgress needs.
struct SavedHero {
    static SavedHero In(const PropertyList& save, std::string_view property) {
        return JSONRecord::Read<SavedHero>(ValueIn(save, property)).value_or(SavedHero());
    }
    bool IsUnlocked() const { return m_flags & 1; }

    int m_flags = 0, m_cards = 0;

    DESCRIBE(SavedHero, void, m_flags, m_cards)
};

// Returns true if `save` has progress that `other` lacks and that no PropertyStoreComparison lists, such as runs, a
// best score, freed animals, a single hero or prizes that are still owed.
bool HasUnlistedProgress(const PropertyList& save, const PropertyList& other) {
    const auto isAhead = [&](const PropertyList::Property& property) {
        const std::string_view name = property.name;
        if (name.starts_with("CharID_")) {
            const SavedHero hero = SavedHero::In(save, name), otherHero = SavedHero::In(other, name);
            return hero.IsUnlocked() > otherHero.IsUnlocked() || hero.m_cards > otherHero.m_cards;
        }
        const std::string otherValue = ValueIn(other, name);
        if (name.starts_with("Owed ")) return !property.value.empty() && property.value != otherValue;
        const bool isCount = name == runsProperty || name == bestScoreProperty || name.starts_with("HappinessZone") ||
                             name.ends_with("StorageProperty");
        const auto count = [](std::string_view value) { return ParseNumber<std::int64_t>(value).value_or(0); };
        return isCount && count(property.value) > count(otherValue);
    };
    return std::ranges::any_of(save, isAhead);
}

std::string TextOf(const PropertyList& save) {
    std::string text;
    SaveText::Write(save, text);
    return text;
}

// Returns the time in UTC, so that a save has the same time on all devices of the player.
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
    LoadEvent::RegisterInterest(this, &CloudSave::Event_OnGameDataLoaded);
    PropertyStore::OnTrouble().Add(
        *this, [this](SaveTrouble trouble) { m_isRemnant |= trouble == SaveTrouble::ProgressLost; });
}

void CloudSave::Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection) {
    m_connected = connection.Connected() && !IsBlank(connection.networkMessage->accountId.value_or(""));
    if (!m_connected) return;
    const GameServerAPI::LoginResult& login = *connection.networkMessage;
    // Ignore the late reply to a login from before the last upload, because its copy is outdated.
    if (login.accountId == m_userAccount && login.serverTime > 0 && login.serverTime < m_lastUploadTime) return;
    m_userAccount = *login.accountId;
    m_copy = {.dataVersion = login.clientDataVersion};
    if (!login.saveState || IsBlank(*login.saveState)) return;

    Result<PropertyList> properties = SaveState::Decode(*login.saveState);
    m_copy.exists = true;
    m_copy.isReadable = properties.has_value();
    if (!properties) return QVOutput::LogError("Cloud Save: The server's copy cannot be read: {}", properties.error());
    m_copy.properties = std::move(*properties);
    m_copy.syncTime = std::max<std::int64_t>(login.lastSynced, 0);
    m_copy.isEnforced = login.enforceServerSave;
}

void CloudSave::Event_OnGameDataLoaded(const ActiveProperties&) {
    // If the save is only the rest of a damaged file, remove its sync data. With these data, the incomplete save would
    // replace the server's complete copy.
    if (std::exchange(m_isRemnant, false))
        for (const std::string_view key : {SaveFileSyncedTime, PropertyUnconfirmedUploadKey})
            PropertyStore::Remove(key);
    if (!Local().DoesPropertyExist(PropertyPlayerKey)) PropertyStore::Store(PropertyPlayerKey, PresentPlayer());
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

    const Step step = Decide();
    ConditionalLog("Synced at {} here and at {} there: {}", LocalSyncTime(), m_copy.syncTime, NameOf(step));
    switch (step) {
    case Step::Nothing: break;
    case Step::Enforce: co_await EnforceServerSave(); break;
    case Step::Compare: co_await ResolveDifference(); break;
    case Step::Upload: co_await UseLocalSave(); break;
    }
}

CloudSave::Step CloudSave::Decide() const {
    const std::int64_t syncTime = LocalSyncTime();
    const std::string unconfirmed = Local().GetString(PropertyUnconfirmedUploadKey);
    if (!m_copy.exists) return Step::Upload;
    if (!m_copy.isReadable) return syncTime > 0 && !HasChangedAccount() ? Step::Upload : Step::Nothing;
    if (m_copy.isEnforced && !HasChangedAccount() &&
        Local().GetString(PropertyEnforcedCopyKey) != ToText(m_copy.syncTime))
        return Step::Enforce;
    // The server has stored this save's last upload, but its reply was lost.
    if (!unconfirmed.empty() && unconfirmed == GetCloudProperty(PropertyUnconfirmedUploadKey)) return Step::Upload;
    // Compare the saves if this one was never synced, or was synced with another account. Equal sync times mean that
    // both are the same save.
    if (syncTime == 0 || (HasChangedAccount() && syncTime != m_copy.syncTime)) return Step::Compare;
    const bool isInStep = std::abs(syncTime - m_copy.syncTime) <= AllowedCloudSyncTimeDifferenceSeconds;
    return isInStep || m_copy.syncTime == 0 ? Step::Upload : Step::Compare;
}

// Returns true if the server has given the player another account than before.
bool CloudSave::HasChangedAccount() const { return !LocalAccount().empty() && LocalAccount() != m_userAccount; }

Routine CloudSave::ResolveDifference() {
    const PropertyStoreComparison comparison = m_compare(*this);
    // A save that was never synced may replace the server's copy only if the player says so.
    const bool isNew = LocalSyncTime() == 0, keepsLocal = comparison.RecommendsLocal() && !isNew;
    const bool isClear = !HasChangedAccount() && (isNew || comparison.autoResolveRecommendedSource);
    if (isClear && !LosesProgress(comparison, keepsLocal)) {
        co_await (keepsLocal ? UseLocalSave() : UseCloudSave());
        co_return;
    }
    if (!DialogStack::GetDialogShownOrQueued(ConflictDialog)) DialogStack::ShowDialog(ConflictDialog, comparison);
    co_await Until([this] { return !DialogStack::IsDialogShown() && !m_activeSynchronisation; });
}

// Returns true if the save that is not kept has something that the other one lacks.
bool CloudSave::LosesProgress(const PropertyStoreComparison& comparison, bool keepsLocal) const {
    const PropertyList& local = Local().properties;
    if (keepsLocal) return !comparison.benefitsSource2.empty() || HasUnlistedProgress(m_copy.properties, local);
    // Every new game begins with some star rings. They don't count before the first run.
    const bool hasRun = Local().GetInt(runsProperty) > 0;
    const auto isEarned = [&](const PropertyStoreComparison::PropertyComparison& benefit) {
        return hasRun || benefit.comparisonType != PropertyStoreComparison::PropertyComparisonType::Prismors;
    };
    return std::ranges::any_of(comparison.benefitsSource1, isEarned) || HasUnlistedProgress(local, m_copy.properties);
}

Routine CloudSave::Apply(Routine internal) {
    const bool canSync = m_connected && m_server.GetGameData().IsInitialised() && !IsOfAnotherPlayer() &&
                         PropertyStore::GetState() != PropertyStore::State::Disabled;
    if (m_activeSynchronisation || !canSync) co_return;
    m_activeSynchronisation = QVCoroutine::Start(std::move(internal));
    co_await Until([running = m_activeSynchronisation] { return !running; });
}

Routine CloudSave::UseLocalSaveInternal() {
    const GameData_CloudSave& switches = m_server.GetGameData().CloudSave();
    if (!switches.saveToCloud || !switches.loadFromCloud) co_return;

    const std::string account = m_userAccount;
    const std::string mark = Local().GetStringWithDefault(PropertyUnconfirmedUploadKey, NewGuid());
    PropertyStore::Store(PropertyUnconfirmedUploadKey, mark);
    PropertyList save = Local().properties;
    save.Set(PropertyUserAccountKey, account);
    save.Set(PropertyClientVersionKey, ToText(m_copy.dataVersion));
    // Wait until the save is on disk with the mark of this upload. After a crash, the mark shows that the server's save
    // came from this device.
    co_await PropertyStore::QuietSaveToFile();

    const auto result = co_await Send(save);
    const bool isSameSave = Local().GetString(PropertyUnconfirmedUploadKey) == mark;
    if (!result || result->syncTime < 1 || !isSameSave) co_return;

    PropertyStore::Store(PropertyUserAccountKey, account);
    PropertyStore::Store(SaveFileSyncedTime, result->syncTime);
    PropertyStore::Store(PropertyClientVersionKey, result->newDataVersion);
    PropertyStore::Remove(PropertyUnconfirmedUploadKey);
    PropertyStore::Remove(PropertyEnforcedCopyKey);
    PropertyStore::QuietSaveToFile();
    m_lastUploadTime = result->syncTime;
    if (account == m_userAccount)
        m_copy = {.properties = save,
                  .syncTime = result->syncTime,
                  .dataVersion = result->newDataVersion,
                  .exists = true,
                  .isReadable = true};
}

Routine CloudSave::UseCloudSaveInternal() {
    if (m_server.GetGameData().CloudSave().loadFromCloud) ReplaceLocalSave();
    co_return;
}

Routine CloudSave::EnforceServerSaveInternal() {
    if (ReplaceLocalSave()) co_await UseLocalSaveInternal();
}

bool CloudSave::ReplaceLocalSave() {
    if (!m_copy.isReadable) return false;
    PropertyList save = m_copy.properties;
    save.Set(PropertyUserAccountKey, m_userAccount);
    save.Set(PropertyPlayerKey, PresentPlayer());
    save.Set(SaveFileSyncedTime, ToText(m_copy.syncTime));
    save.Set(PropertyClientVersionKey, ToText(m_copy.dataVersion));
    save.Remove(PropertyUnconfirmedUploadKey);
    if (m_copy.isEnforced) save.Set(PropertyEnforcedCopyKey, ToText(m_copy.syncTime));
    else save.Remove(PropertyEnforcedCopyKey);

    return PropertyStore::ProcessSaveString(TextOf(save));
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

bool CloudSave::IsOfAnotherPlayer() const {
    const std::string player = Local().GetString(PropertyPlayerKey);
    return !player.empty() && player != PresentPlayer();
}

// Moves the save of the previous player to the folder "players", and uploads it. Then loads the save that the present
// player has left there, or starts a new game.
bool CloudSave::ChangePlayer() {
    const std::string path = KeptSavePath(Local().GetString(PropertyPlayerKey));
    PropertyStore::Store(PropertyUnconfirmedUploadKey,
                         Local().GetStringWithDefault(PropertyUnconfirmedUploadKey, NewGuid()));
    if (const Result<> kept = Files::Write(path, PropertyStore::GetSaveContentsString()); !kept) {
        QVOutput::LogError("Cloud Save: The game of another player stays, for it cannot be put aside: {}",
                           kept.error());
        return false;
    }
    QVCoroutine::Start(HandOver(path, Local().properties));
    const std::string own = Files::ReadText(KeptSavePath(PresentPlayer())).value_or("");
    PropertyList save = SaveText::ParseWhole(own).value_or(PropertyList());
    save.Set(PropertyPlayerKey, PresentPlayer());
    return PropertyStore::ProcessSaveString(TextOf(save));
}

// Uploads the previous player's save to its own account. The file stays until the server has confirmed this.
Routine CloudSave::HandOver(std::string path, PropertyList save) const {
    if (!save.Find(PropertyUserAccountKey)) co_return;
    const auto result = co_await Send(std::move(save));
    if (!result || result->syncTime < 1) co_return;
    if (const Result<> deleted = Files::Delete(path); !deleted) QVOutput::LogError(deleted.error());
}

void CloudSave::DeleteKeptSave() {
    const Result<> deleted = Files::Delete(KeptSavePath(PresentPlayer()));
    if (!deleted) QVOutput::LogError(deleted.error());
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
