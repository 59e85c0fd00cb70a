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

// The only way to give or take character cards, whose counts lie in the characters' records. During a live event it
// also deals the cards of the track and of springs, up to the day's cap. A system of the application.
class CharacterCardSystem : public PlainSystem, public IConditionalLogger {
public:
    ENUMERATION(CardWeightingTypes, TrackDropWeighting, SpringRewardsWeighting)
    using Tally = OrderedMap<std::string, int>; // by character, in the order of their first cards

    static constexpr std::string_view PropertyStoreCharacterCardSystemSaveData = "CharacterCardSystem_SaveData";
    // The two reasons that count towards the cap.
    static constexpr std::string_view CollectedInRun = "CollectedInRun", RunSpring = "RunSpring";

    static CharacterCardSystem& Instance();
    CharacterCardSystem();

    // What the player holds. Both changes answer false, with nothing changed, for an amount that cannot be.
    int GetNumberOfCardsInPlayerInventory(std::string_view characterID) const;
    bool AddCardsToPlayerInventory(std::string_view characterID, int amount, std::string_view reason,
                                   bool supressSave = false);
    bool RemoveCardsFromPlayerInventory(std::string_view characterID, int amount, std::string_view reason,
                                        bool supressSave = false);

    // False once the player holds all cards that unlocking the character and every upgrade will still cost.
    bool NeedsCards(std::string_view characterID) const;

    // Unlocking. No number is enough for a character that the tuning does not know.
    bool CardsWillUnlockCharacter(std::string_view characterID, std::int64_t numberOfCards) const;
    bool GainingCardsWillUnlockCharacter(std::string_view characterID, int cardGain) const;
    bool EnoughInventoryCardsToUnlockCharacter(std::string_view id) const {
        return GainingCardsWillUnlockCharacter(id, 0);
    }
    bool CanUnlockWithCards(std::string_view characterID) const; // he is locked, and there are enough of them
    // Price and unlock go into one save. False, with nothing changed, for one who cannot be unlocked so.
    bool UnlockWithCards(std::string_view characterID);
    bool HasDisplayedUnlockDialogForLockedCharacter(std::string_view id) const {
        return m_characterHasDisplayedUnlockDialog.contains(id);
    }
    void SetCharacterUnlockDialogDisplayed(std::string_view id) { m_characterHasDisplayedUnlockDialog.emplace(id); }

    // Rarities. The two names are for analytics, and empty for an unknown character.
    static CharacterCardRarity GetCharacterRarity(std::string_view id) { return Characters::RarityOf(id); }
    static int CompareRarity(CharacterCardRarity x, CharacterCardRarity y); // -1, 0, or 1 if the first is rarer
    static std::string GetRarityString(std::string_view characterID);
    static std::string GetCardResourceNameString(std::string_view characterID);

    // The cards of a live event
    Ref<ZoltVrisk::Server::EventEffectTrackCards> TrackCards() const { return m_cardsEffect; } // may be none
    Listeners<>& OnTrackCardsChanged() { return m_onTrackCardsChanged; } // they have come, changed or gone
    std::string GetNextTrackCard() const;                                // may be empty
    void TrackCardDealt(bool wasLaid);                                   // the next one's turn
    void TrackCardCollected(std::string_view characterID);
    std::string GetNextSpringRewardCard(); // may be empty
    bool HasChanceOfDropping(CardWeightingTypes type, std::string_view id) const {
        return Of(type).HasChanceOfDropping(id);
    }
    bool IsSpotlitCard(CardWeightingTypes type, std::string_view id) const { return Of(type).IsSpotlitCharacter(id); }
    bool HasSpotlitCards(CardWeightingTypes type) const { return Of(type).GetSpotlitCharacterCount() > 0; }
    std::string_view GetFirstSpotlitCharacterID(CardWeightingTypes type) const {
        return Of(type).GetFirstSpotlitCharacterID();
    }
    std::string GetCurrentEventName() const; // empty without one

    // The day's cap
    bool DailyCardSpawnLimitReached() const { return m_dailyLimits.MetDailyLimit() && !m_dailyLimits.HasExtraRun(); }
    bool ShouldDisplayDailyCapDialog();
    // The track was laid without cards, and a purchase or a new day has changed that.
    bool NeedsNewTrack() const {
        return HasPurchasedExtraCardsRun() || (m_trackLacksCards && !DailyCardSpawnLimitReached());
    }
    void AllowRunWithoutCards() { m_dailyLimits.AllowExtraRunWithoutCards(); }
    std::optional<ExtraCardDrops> GetExtraDailyCapRunCost() const { return m_dailyLimits.GetNextExtraRunCost(); }
    void PurchaseExtraCardsRun() { m_dailyLimits.PurchaseExtraCardsRun(); }
    bool HasPurchasedExtraCardsRun() const { return m_dailyLimits.HasExtraRun(); }

    // Tallies: picked up in this run or the last; laid on its track; gained in any way since the last toasts.
    const Tally& RunCollectedTrackCards() const { return m_runCollectedTrackCards; }
    const Tally& RunSpawnedCards() const { return m_runSpawnedCards; }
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
    void Event_EventAction(const Event&, Event::EventActions) { ApplyEventEffects(); }
    void Event_OnNewGameStarted();
    void Event_CardToastSetup() { m_allRunCollectedCards.clear(); }
    void Event_ResetTrackState();

    Ref<ZoltVrisk::Server::EventEffectTrackCards> m_cardsEffect;
    Ref<ZoltVrisk::Server::EventEffectSpringRewards> m_springRewards;
    std::array<CharacterCardWeighting, 2> m_weightingTypes;
    CharacterCardDailyLimits m_dailyLimits;
    bool m_trackLacksCards = false;
    Listeners<> m_onTrackCardsChanged;

    Tally m_runCollectedTrackCards, m_runSpawnedCards, m_allRunCollectedCards;
    bool m_runReported = true;
    std::set<std::string, std::less<>> m_characterHasDisplayedUnlockDialog; // in this session
};
