/*
 * Loads, caches and applies two separate sets of settings, one from the gatekeeper and one from
 * the game server. The constructor only decodes the server set, from the cache or else from the
 * package. A connection attempt or a login later hands a set to UpdateProperties, with a callback
 * that marks the set as initialised and raises GameDataUpdated. If there are no data to apply, the
 * event is sent directly, and the sections keep their defaults. A failure to write the cache is
 * only logged, and the new data are used anyway.
 */
#include "services/tuning/GameData.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "common/messages/MessageCodec.h"
#include "common/messages/MessageType.h"
#include "common/messages/schema/GameDataMessages.h"
#include "common/saves/PropertyStore.h"
#include "core/json/JSONSerializer.h"
#include "core/logging/QVOutput.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "services/tuning/ZoneSections.h"

using namespace Quovell;
using Configuration = GameServerAPI::GameData;

namespace {

constexpr std::string_view bundledDataServerFileResource = "GameData/BundledServerData";
// Version of the packaged data. A cache that was written with another version is ignored.
constexpr std::string_view bundleVersion = "1732705758";

std::string CachedDataGatekeeperPath() { return Paths::Join(Folders::Data(), "CachedGatekeeperData"); }
std::string CachedDataServerPath() { return Paths::Join(Folders::Data(), "CachedServerData"); }
std::string CachedDataServerBundleVersionPath() {
    return Paths::Join(Folders::Data(), "CachedDataServerBundleVersion");
}

// Turns each server entry into a key and a message for UpdateProperties. The key is the id of the
// message type as decimal text.
class PayloadReaderNetworkGameData final
    : public IPayloadReader<std::optional<GameServerAPI::GameDataEntry>, const AnyMessage&> {
public:
    std::optional<Entry> GetKeyValueFromData(const PayloadItem& entry) const override {
        if (!entry || !entry->messageInstance) return {};
        const MessageType& type = *entry->messageInstance.GetType();
        // The declared id must agree with the message that the entry carries. An entry that
        // declares 12 and carries type 12 gets the key "12", but one that carries type 15 is
        // logged and left out.
        if (entry->messageInstanceId == type.Id()) return Entry{std::to_string(type.Id()), entry->messageInstance};
        QVOutput::LogError("The game data entry {} is left out: it carries a {}.", entry->messageInstanceId,
                           type.Name());
        return {};
    }
};

// Fails if the data are cut off. The codec doesn't notice a cut between two fields, so this function checks that no
// field is missing.
Result<Configuration> DecodeWhole(std::string_view bytes) {
    Result<Configuration> read = MessageCodec::Decode<Configuration>(bytes);
    // Both fields are thus mandatory: data without a payloadIdentifier are rejected even if the
    // decoding succeeds.
    if (read && (!read->entries || !read->payloadIdentifier)) return Failure("it is cut off");
    return read;
}

std::optional<Configuration> LoadCached() {
    if (!Files::Exists(CachedDataServerPath())) return {};
    // After a game update with another bundleVersion, the packaged data win over the older cache.
    if (Files::Read(CachedDataServerBundleVersionPath()).value_or("") != bundleVersion) return {};
    const Result<std::string> bytes = Files::Read(CachedDataServerPath());
    Result<Configuration> cached = bytes ? DecodeWhole(*bytes) : Failure(bytes.error());
    if (cached) return *std::move(cached);
    QVOutput::LogError("The cached game data give way to the packaged ones: {}", cached.error());
    return {};
}

std::optional<Configuration> LoadBundled() {
    const Ref<TextAsset> file = Resources::Load<TextAsset>(bundledDataServerFileResource);
    Result<Configuration> bundled =
        file ? DecodeWhole(file->Bytes()) : Failure("No bundled game data file found. Run 'rebuild data' from tools.");
    if (bundled) return *std::move(bundled);
    QVOutput::LogError(bundled.error());
    return {};
}

// Writes the version last. If writing the data fails after a change of bundleVersion, the old
// version stays on disk, and LoadCached goes on ignoring the cache.
Result<> StoreGameData(const Configuration& configuration) {
    const Result<std::string> bytes = MessageCodec::Encode(configuration);
    if (!bytes) return Failure(bytes.error());
    if (Result<> written = Files::Write(CachedDataServerPath(), *bytes); !written) return written;
    return Files::Write(CachedDataServerBundleVersionPath(), bundleVersion);
}

void WarnUnlessCached(const Result<>& stored) {
    if (!stored) LogWarning("The game data are used but not cached: {}", stored.error());
}

}

GameData::GameData() {
    AddPayloads(m_debug, m_updateDialog, m_ageGate, m_analytics, m_bosses, m_cloudSave, m_dayNightCycle,
                m_friendScoreHud, m_missions, m_munchor, m_tumblink, m_starterPack, m_revive, m_characterUpgrades,
                m_wheelOfFortune, m_freeRingsAd, m_advertisements, m_rateMeDialog, m_offerwall, m_characters,
                m_oneOffPromos, m_zones, m_emailRegistration, m_rewardedVideos, m_storeSections, m_dailyRewards,
                m_crossPromotionDialog, m_newsfeed, m_resourceConstraints, m_upgradeScreen, m_runSummary,
                m_springSection);
    EventDispatch::RegisterInterest("GatekeeperConnectionAttempt", this, &GameData::Event_GatekeeperConnectionAttempt,
                                    EventDispatch::Priority::Highest);
    LoadServerData();
}

// Defined here because the header only declares GameServerAPI::GameData and GameData_Zone, and
// destroying the members needs the complete types.
GameData::~GameData() = default;

void GameData::LoadServerData() {
    std::optional<Configuration> loaded = LoadCached();
    // Must be decided before the fallback fills `loaded`, because afterwards the two sources can't
    // be told apart.
    const DataSource source = loaded ? DataSource::Cached : DataSource::Bundled;
    if (!loaded) loaded = LoadBundled();
    // Without either source, m_serverGameData stays null and the data source stays Local.
    if (!loaded) return;
    m_serverGameData = std::make_unique<Configuration>(*std::move(loaded));
    m_dataSourceServer = source;
}

bool GameData::IsSafePointToUpdateProperties() const { return AppModes::GetMode() == AppMode::Menu; }

void GameData::UpdateServerGameData() {
    if (m_serverDataInitialised) return;
    // Without loaded data, the event is still sent, so that IsInitialised can become true with the
    // default settings.
    if (m_serverGameData) ApplyServerData();
    else SendUpdateEventServer();
}

void GameData::UpdateServerGameData(Configuration received) {
    // Has to come before the next line, which moves `received` away.
    WarnUnlessCached(StoreGameData(received));
    m_serverGameData = std::make_unique<Configuration>(std::move(received));
    m_dataSourceServer = DataSource::Remote;
    ApplyServerData();
}

// Needs a non-null m_serverGameData, which both callers ensure. Missing entries count as an empty
// list.
void GameData::ApplyServerData() {
    using Entries = std::vector<PayloadReaderNetworkGameData::PayloadItem>;
    UpdateProperties(m_serverGameData->entries.value_or(Entries()), PayloadReaderNetworkGameData(),
                     [this] { SendUpdateEventServer(); });
}

void GameData::Event_GatekeeperConnectionAttempt(const Gatekeeper::Connection& connection) {
    if (connection.gameData) {
        // Unlike the server cache, this one has no version file, so it stays in use after a game
        // update.
        WarnUnlessCached(Files::Write(CachedDataGatekeeperPath(), JSONSerializer::Encode(connection.gameData)));
        m_dataSourceGatekeeper = DataSource::Remote;
        ApplyGatekeeperData(*connection.gameData);
        return;
    }
    // Once gatekeeper settings are in use, a later attempt without data changes nothing.
    if (m_gatekeeperDataInitialised) return;
    ApplyCachedGatekeeperData();
    // The server set now starts from its loaded copy as well, so the game can be initialised
    // without any data from the network.
    UpdateServerGameData();
}

// Each path ends in SendUpdateEventGatekeeper, either directly or as the callback of
// ApplyGatekeeperData. A missing or damaged cache therefore doesn't keep the game from being
// initialised.
void GameData::ApplyCachedGatekeeperData() {
    const Result<std::string> text = Files::ReadText(CachedDataGatekeeperPath());
    if (!text) return SendUpdateEventGatekeeper();
    m_dataSourceGatekeeper = DataSource::Cached;
    if (const JSONTree<JSONHashtable> cached = JSONSerializer::DecodeObject(*text)) return ApplyGatekeeperData(*cached);
    QVOutput::LogError("The cached gatekeeper data are damaged and not used.");
    SendUpdateEventGatekeeper();
}

void GameData::ApplyGatekeeperData(const JSONHashtable& data) {
    UpdateProperties(PayloadReaderJSON::ItemsOf(data), PayloadReaderJSON(), [this] { SendUpdateEventGatekeeper(); });
}

void GameData::SendUpdateEventGatekeeper() {
    // The flag is set first because IsInitialised reads it, and because listeners to the event may
    // ask for it. The set that finishes second makes IsInitialised true.
    m_gatekeeperDataInitialised = true;
    if (IsInitialised()) PropertyStore::SetTuningInitialised();
    EventDispatch::GenerateEvent("GameDataUpdated", *this, GameDataTypes::Gatekeeper);
}

// Can run again when a login brings newer data, so listeners to GameDataUpdated have to cope with
// repeated events.
void GameData::SendUpdateEventServer() {
    m_serverDataInitialised = true;
    if (IsInitialised()) PropertyStore::SetTuningInitialised();
    EventDispatch::GenerateEvent("GameDataUpdated", *this, GameDataTypes::Server);
}

// Describes the configuration in m_serverGameData, which may be loaded but not yet applied.
// Without one, the hash is 0.
GameData::LoginInfo GameData::GetServerLoginInfo() const {
    if (!m_serverGameData) return {};
    return {m_serverGameData->hash, m_serverGameData->payloadIdentifier.value_or("")};
}

GameData::DataSource GameData::GetDataSource(GameDataTypes type) const {
    return type == GameDataTypes::Gatekeeper ? m_dataSourceGatekeeper : m_dataSourceServer;
}

std::string_view GameData::GetDescriptionDataSource(GameDataTypes type) const {
    // The order must match DataSource, whose value is the index: Local takes the first text and
    // Cached, with value 3, the fourth. A new source needs a text here, or the index runs past the
    // end.
    constexpr std::string_view descriptions[] = {
        "Running on parameters hardcoded in the client.", "Running on new network data.",
        "Running on data bundled with the client.", "Running on cached network data."};
    return descriptions[int(GetDataSource(type))];
}
