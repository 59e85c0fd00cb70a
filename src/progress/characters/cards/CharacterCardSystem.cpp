#include "progress/characters/cards/CharacterCardSystem.h"
#include "common/events/LoadEvent.h"
#include "common/saves/StoreRecord.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "progress/characters/CharacterSaveDataManager.h"
#include "progress/characters/CharacterState.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/EventEffectSpringRewards.h"
#include "progress/liveevents/effects/EventEffectTrackCards.h"
#include "progress/tutorial/TutorialProgress.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/PayloadDataProvider.h"
#include "services/server/VriskServer.h"
#include "services/server/http/RESTClient.h"
#include "services/tuning/GameData.h"

namespace {

const LogCategory<CharacterCardSystem> logCategory;

using enum CharacterCardSystem::CardWeightingTypes;

CharacterSaveDataManager& Records() { return CharacterState::GetCharacterSaveDataManager(); }

// Returns the rarity's place in the order from common to legendary. The enumerators are hashes and can't be compared.
int RankOf(CharacterCardRarity rarity) {
    using enum CharacterCardRarity;
    constexpr std::array ranks{Common, Rare, Epic, Legendary};
    return int(std::ranges::find(ranks, rarity) - ranks.begin());
}

}

CharacterCardSystem& CharacterCardSystem::Instance() { return *ProcessManager::GetSystem<CharacterCardSystem>(); }

CharacterCardSystem::CharacterCardSystem() {
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise,
                                      Bind<&CharacterCardSystem::InitialiseSystem>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&CharacterCardSystem::ShutdownSystem>(this));
}

void CharacterCardSystem::InitialiseSystem() {
    using Self = CharacterCardSystem;
    LoadEvent::RegisterInterest(this, &Self::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Self::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &Self::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("EventAction", this, &Self::Event_EventAction);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &Self::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnGameFinished", this, &Self::EndRun);
    EventDispatch::RegisterInterest("RunCancelled", this, &Self::EndRun);
    EventDispatch::RegisterInterest("CardToastSetup", this, &Self::Event_CardToastSetup);
    EventDispatch::RegisterInterest("ResetTrackState", this, &Self::Event_ResetTrackState);
}

void CharacterCardSystem::ShutdownSystem() {
    LoadEvent::UnregisterInterest(this);
    EventDispatch::UnregisterAllInterest(this);
}

int CharacterCardSystem::GetNumberOfCardsInPlayerInventory(std::string_view characterID) const {
    return Records().GetCardsCollected(characterID);
}

bool CharacterCardSystem::AddCardsToPlayerInventory(std::string_view characterID, int amount, std::string_view reason,
                                                    bool supressSave) {
    if (amount < 1) {
        QVOutput::LogError("{} is not a valid amount of player cards to add to the player card inventory.", amount);
        return false;
    }
    Records().SetsCardsCollected(characterID, TruncateToInt(double(Records().GetCardsCollected(characterID)) + amount));
    int& gained = m_allRunCollectedCards[characterID];
    gained = TruncateToInt(double(gained) + amount);

    if (reason == CollectedInRun || reason == RunSpring) m_dailyLimits.CountCardsCollected(amount);
    else Report(characterID, amount, reason);
    if (!supressSave) PropertyStore::SaveDelayed();
    return true;
}

bool CharacterCardSystem::RemoveCardsFromPlayerInventory(std::string_view characterID, int amount,
                                                         std::string_view reason, bool supressSave) {
    if (amount < 1) return false;
    const int held = GetNumberOfCardsInPlayerInventory(characterID);
    if (held < amount) {
        QVOutput::LogError("There are not enough cards in the inventory to remove {0} {1} cards. The player currently "
                           "has {2} of these cards.",
                           amount, characterID, held);
        return false;
    }
    Records().SetsCardsCollected(characterID, held - amount);
    Report(characterID, -amount, reason);
    if (!supressSave) PropertyStore::SaveDelayed();
    return true;
}

void CharacterCardSystem::Report(std::string_view characterID, int change, std::string_view reason) const {
    if (Characters::Tuning().CharacterIDs().empty()) return;
    ConditionalLog("{:+} of {} for {}", change, characterID, reason);
    GameAnalyticsCollector::ResourceChanged(ResourceName::Card, "Cards", reason, "",
                                            GetNumberOfCardsInPlayerInventory(characterID), change,
                                            GetRarityString(characterID), GetCardResourceNameString(characterID));
}

bool CharacterCardSystem::CardsWillUnlockCharacter(std::string_view characterID, std::int64_t numberOfCards) const {
    const GameData_Character* character = Characters::Find(characterID);
    return character && numberOfCards >= character->GetCharacterCardUnlockCost();
}

bool CharacterCardSystem::GainingCardsWillUnlockCharacter(std::string_view characterID, int cardGain) const {
    return CardsWillUnlockCharacter(characterID,
                                    std::int64_t(GetNumberOfCardsInPlayerInventory(characterID)) + cardGain);
}

bool CharacterCardSystem::CanUnlockWithCards(std::string_view characterID) const {
    return CharacterState::IsCharacterAvailableOnPlatform(characterID) &&
           !CharacterState::CharacterUnlocked(characterID) && Characters::UnlockCostOf(characterID) > 0 &&
           EnoughInventoryCardsToUnlockCharacter(characterID);
}

bool CharacterCardSystem::UnlockWithCards(std::string_view characterID) {
    if (!CanUnlockWithCards(characterID)) return false;
    RemoveCardsFromPlayerInventory(characterID, Characters::UnlockCostOf(characterID), "CharacterUnlockWithCards");
    CharacterState::UnlockCharacter(characterID, "Character");
    return true;
}

int CharacterCardSystem::CompareRarity(CharacterCardRarity x, CharacterCardRarity y) {
    return std::clamp(RankOf(x) - RankOf(y), -1, 1);
}

std::string CharacterCardSystem::GetRarityString(std::string_view characterID) {
    return Characters::Find(characterID) ? ToText(GetCharacterRarity(characterID)) : "";
}

std::string CharacterCardSystem::GetCardResourceNameString(std::string_view characterID) {
    return Characters::Find(characterID) ? fmt::format("{}_Cards", characterID) : "";
}

// First tells the server that no event boosts the cards, then which event does.
void CharacterCardSystem::Event_EventAction(const Event&, Event::EventActions) {
    m_cardsEffect = {};
    UpdateBoostEventAnalytics();
    ApplyEventEffects();
}

void CharacterCardSystem::ApplyEventEffects() {
    m_cardsEffect = EventManager::GetEffectOfType<EventEffectTrackCards>();
    m_springRewards = EventManager::GetEffectOfType<EventEffectSpringRewards>();
    UpdateBoostEventAnalytics();

    for (CharacterCardWeighting& weighting : m_weightingTypes) weighting.ResetWeightings();
    if (m_springRewards) Of(SpringRewardsWeighting).InitialiseWeightings(m_springRewards->CardWeights());
    if (!m_cardsEffect) return m_onTrackCardsChanged();

    Of(TrackDropWeighting).InitialiseWeightings(m_cardsEffect->CardWeights());
    m_dailyLimits.Initialise(m_cardsEffect->MaxDailyTrackCardDrops(), m_cardsEffect->ExtraDailyTrackCardDrops());
    m_onTrackCardsChanged();
}

void CharacterCardSystem::UpdateBoostEventAnalytics() {
    const bool isBoost = m_cardsEffect && m_cardsEffect->EnableEventDialogs();
    const std::string id = isBoost ? m_cardsEffect->EventUniqueId() : "";
    const std::string title = isBoost ? m_cardsEffect->ArticleAnalyticsName() : "";
    PayloadDataProvider& analytics = PayloadDataProvider::Get();
    if (id == analytics.BoostEventID && title == analytics.BoostEventTitle) return;
    analytics.BoostEventID = id;
    analytics.BoostEventTitle = title;

    const Ref<VriskServer> server = ProcessManager::GetSystemSafe<VriskServer>();
    if (!server || server->ConnectionStatus() != VriskServer::ConnectStatus::Connected) return;
    const std::string message = MessageCodec::Encode(GameServerAPI::UpdateBoostEventAnalytics{id, title}).value();
    RESTClient::PostWithAuthorization(server->GetEndpointURI(Endpoints::UpdateBoostEventAnalytics),
                                      RESTClient::Http::Body::Bytes(message),
                                      RESTClient::Http::BinaryResponseCallback{[](auto...) {}});
}

std::string CharacterCardSystem::GetCurrentEventName() const {
    const bool running = m_cardsEffect && m_cardsEffect->IsActive(m_cardsEffect->GetParentEventStatus());
    return running ? m_cardsEffect->GetTextTitle() : "";
}

std::string CharacterCardSystem::GetNextTrackCard() const {
    return DailyCardSpawnLimitReached() ? "" : Of(TrackDropWeighting).GetNextCardToDrop();
}

void CharacterCardSystem::TrackCardDealt(bool wasLaid) {
    if (wasLaid) ++m_runSpawnedCards[Of(TrackDropWeighting).GetNextCardToDrop()];
    Of(TrackDropWeighting).SelectNextCardToDrop();
}

std::string CharacterCardSystem::GetNextSpringRewardCard() {
    std::string id = Of(SpringRewardsWeighting).GetNextCardToDrop();
    Of(SpringRewardsWeighting).SelectNextCardToDrop();
    return id;
}

bool CharacterCardSystem::ShouldDisplayDailyCapDialog() {
    m_dailyLimits.BeginDayIfDue();
    return !TutorialProgress::IsTrackTutorialEnabled() && DailyCardSpawnLimitReached() &&
           !m_dailyLimits.RunWithoutCards();
}

void CharacterCardSystem::Event_OnNewGameStarted() {
    m_dailyLimits.RunStarted();
    m_runCollectedTrackCards.clear();
    m_runReported = false;
}

void CharacterCardSystem::Event_ResetTrackState() {
    m_dailyLimits.CheckDailyLimit();
    m_limitedTrack = DailyCardSpawnLimitReached();
}

void CharacterCardSystem::TrackCardCollected(std::string_view characterID) {
    ++m_runCollectedTrackCards[std::string(characterID)];
    AddCardsToPlayerInventory(characterID, 1, CollectedInRun);
}

void CharacterCardSystem::EndRun() {
    if (!std::exchange(m_runReported, true))
        for (const auto& [id, count] : m_runCollectedTrackCards) Report(id, count, CollectedInRun);
    m_runSpawnedCards.clear();
    m_dailyLimits.RunEnded();
}

// Reads the daily card limits from the save. Then applies the running live events again, because they change these
// limits.
void CharacterCardSystem::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_systemSaveData =
        JSONRecord::Read<CharacterCardSystemSaveData>(properties.GetString(PropertyStoreCharacterCardSystemSaveData))
            .value_or(CharacterCardSystemSaveData());
    m_allRunCollectedCards.clear(); // they belong to the save that was replaced
    ApplyEventEffects();
}

void CharacterCardSystem::Event_GameDataUpdated(const GameData&, GameDataTypes typeUpdated) {
    if (typeUpdated == GameDataTypes::Server) ApplyEventEffects();
}

void CharacterCardSystem::Event_OnGameDataSaveRequest() {
    StoreRecord(PropertyStoreCharacterCardSystemSaveData, m_systemSaveData);
}
