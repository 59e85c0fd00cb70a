#pragma once
#include "core/collections/OrderedMap.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/ISystem.h"
#include "progress/characters/Characters.h"
#include "progress/characters/cards/CharacterCardDailyLimits.h"
#include "progress/characters/cards/CharacterCardWeighting.h"
#include "progress/liveevents/Event.h"

namespace ZoltVrisk::Server {
class EventEffectSpringRewards;
class EventEffectTrackCards;
}
class ActiveProperties;
class GameData;
enum class GameDataTypes : int;

// Keeps the number of the player's character cards. During a live event, also chooses which cards the player can find.
// Application-wide system.
class CharacterCardSystem : public PlainSystem, public IConditionalLogger {
public:
    ENUMERATION(CardWeightingTypes, TrackDropWeighting, SpringRewardsWeighting)
    // Number of cards for each character id. Keeps the ids in the order in which they were added to the map.
    using Tally = OrderedMap<std::string, int>;

    static constexpr std::string_view PropertyStoreCharacterCardSystemSaveData = "CharacterCardSystem_SaveData";
    // Reasons for AddCardsToPlayerInventory. Cards that are added for these reasons count towards the daily cap.
    static constexpr std::string_view CollectedInRun = "CollectedInRun", RunSpring = "RunSpring";

    static CharacterCardSystem& Instance();
    CharacterCardSystem();

    int GetNumberOfCardsInPlayerInventory(std::string_view characterID) const;
    // Returns false and changes nothing if `amount` is below 1.
    bool AddCardsToPlayerInventory(std::string_view characterID, int amount, std::string_view reason,
                                   bool supressSave = false);
    // Returns false and changes nothing if the player doesn't have that many cards.
    bool RemoveCardsFromPlayerInventory(std::string_view characterID, int amount, std::string_view reason,
                                        bool supressSave = false);

    // True if this many cards are enough to unlock the character. False for an unknown character.
    bool CardsWillUnlockCharacter(std::string_view characterID, std::int64_t numberOfCards) const;
    bool GainingCardsWillUnlockCharacter(std::string_view characterID, int cardGain) const;
    bool EnoughInventoryCardsToUnlockCharacter(std::string_view id) const {
        return GainingCardsWillUnlockCharacter(id, 0);
    }
    // True if the character is locked and the player has enough cards to unlock it.
    bool CanUnlockWithCards(std::string_view characterID) const;
    // Unlocks the character and takes the cards that this costs. Returns false and changes nothing if the player can't
    // unlock the character with cards.
    bool UnlockWithCards(std::string_view characterID);
    bool HasDisplayedUnlockDialogForLockedCharacter(std::string_view id) const {
        return m_characterHasDisplayedUnlockDialog.contains(id);
    }
    void SetCharacterUnlockDialogDisplayed(std::string_view id) { m_characterHasDisplayedUnlockDialog.emplace(id); }

    static CharacterCardRarity GetCharacterRarity(std::string_view id) { return Characters::RarityOf(id); }
    static int CompareRarity(CharacterCardRarity x, CharacterCardRarity y); // 1: x is rarer, -1: y is rarer, 0: equal
    // Returns the character's rarity as text for analytics, such as "Epic". Empty for an unknown character.
    static std::string GetRarityString(std::string_view characterID);
    // Returns the name of the character's cards for analytics, such as "Zolt_Cards". Empty for an unknown character.
    static std::string GetCardResourceNameString(std::string_view characterID);

    // The event effect that puts cards on the track. Null if no live event does this now.
    Ref<ZoltVrisk::Server::EventEffectTrackCards> TrackCards() const { return m_cardsEffect; }
    // Listeners are called when the return value of TrackCards() may have changed.
    Listeners<>& OnTrackCardsChanged() { return m_onTrackCardsChanged; }
    std::string GetNextTrackCard() const; // character id; empty if no card may appear now
    // Chooses the next card for the track. `wasLaid` is true if the previous card was placed there.
    void TrackCardDealt(bool wasLaid);
    void TrackCardCollected(std::string_view characterID);
    std::string GetNextSpringRewardCard(); // character id; empty if springs give no cards now
    bool HasChanceOfDropping(CardWeightingTypes type, std::string_view id) const {
        return Of(type).HasChanceOfDropping(id);
    }
    bool IsSpotlitCard(CardWeightingTypes type, std::string_view id) const { return Of(type).IsSpotlitCharacter(id); }
    bool HasSpotlitCards(CardWeightingTypes type) const { return Of(type).GetSpotlitCharacterCount() > 0; }
    std::string_view GetFirstSpotlitCharacterID(CardWeightingTypes type) const {
        return Of(type).GetFirstSpotlitCharacterID();
    }
    std::string GetCurrentEventName() const; // empty if no event is running

    // Always false if no event puts cards on the track. The limit in the save is then from an earlier event.
    bool DailyCardSpawnLimitReached() const {
        return m_cardsEffect && m_dailyLimits.MetDailyLimit() && !m_dailyLimits.HasExtraRun();
    }
    bool ShouldDisplayDailyCapDialog();
    void AllowRunWithoutCards() { m_dailyLimits.AllowExtraRunWithoutCards(); }
    std::optional<ExtraCardDrops> GetExtraDailyCapRunCost() const { return m_dailyLimits.GetNextExtraRunCost(); }
    void PurchaseExtraCardsRun() { m_dailyLimits.PurchaseExtraCardsRun(); }
    bool HasPurchasedExtraCardsRun() const { return m_dailyLimits.HasExtraRun(); }
    // True if the track was generated without cards because of the daily limit, but the limit no longer applies.
    bool TrackLacksCards() const { return m_limitedTrack && !DailyCardSpawnLimitReached(); }

    // Cards picked up in the current run. Between two runs, returns the cards from the previous run.
    const Tally& RunCollectedTrackCards() const { return m_runCollectedTrackCards; }
    const Tally& RunSpawnedCards() const { return m_runSpawnedCards; }
    // Returns all new cards that no toast has shown to the player yet, including cards gained between runs.
    const Tally& AllRunCollectedCards() const { return m_allRunCollectedCards; }
    bool HasCollectedCardsInRun() const { return !m_allRunCollectedCards.empty(); }

private:
    void InitialiseSystem();
    void ShutdownSystem();

    const CharacterCardWeighting& Of(CardWeightingTypes type) const { return m_weightingTypes[int(type)]; }
    CharacterCardWeighting& Of(CardWeightingTypes type) { return m_weightingTypes[int(type)]; }
    void ApplyEventEffects();
    void UpdateBoostEventAnalytics();
    void Report(std::string_view characterID, int change, std::string_view reason) const;
    void EndRun();

    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();
    void Event_GameDataUpdated(const GameData&, GameDataTypes typeUpdated);
    void Event_EventAction(const Event&, Event::EventActions);
    void Event_OnNewGameStarted();
    void Event_CardToastSetup() { m_allRunCollectedCards.clear(); }
    void Event_ResetTrackState();

    Ref<ZoltVrisk::Server::EventEffectTrackCards> m_cardsEffect;
    Ref<ZoltVrisk::Server::EventEffectSpringRewards> m_springRewards;
    std::array<CharacterCardWeighting, 2> m_weightingTypes;
    CharacterCardSystemSaveData m_systemSaveData;
    CharacterCardDailyLimits& m_dailyLimits = m_systemSaveData.m_dailyLimits;
    Listeners<> m_onTrackCardsChanged;

    Tally m_runCollectedTrackCards, m_runSpawnedCards, m_allRunCollectedCards;
    bool m_runReported = true;
    bool m_limitedTrack = false; // the daily limit was reached when the track was generated
    // Characters whose unlock dialog was shown in this session
    std::set<std::string, std::less<>> m_characterHasDisplayedUnlockDialog;
};
