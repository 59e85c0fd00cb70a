#include "progress/characters/cards/CardSources.h"
#include "core/systems/ProcessManager.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/store/EventEffectStoreCards.h"
#include "progress/rewards/DailyRewards.h"
#include "progress/store/StoreContent.h"
#include "progress/wheel/WheelOfFortuneRewards.h"
#include "progress/zones/HappinessSystem.h"

namespace {

bool EntryIsCardsForCharacter(std::string_view characterID, std::string_view storeID) {
    const StoreEntry* entry = StoreContent::GetStoreEntry(storeID);
    return entry && entry->m_type == StoreEntryType::CharacterCards && entry->m_character == characterID;
}

bool StoreOfferContainsCharacter(std::string_view characterID) {
    return std::ranges::any_of(
        EventManager::GetEffectsOfType<EventEffectStoreCards>(),
        [&](const EventEffectStoreCards* offer) { return offer->CharacterCard() == characterID; });
}

bool TrackContainsCharacter(std::string_view characterID) {
    constexpr auto onTrack = CharacterCardSystem::CardWeightingTypes::TrackDropWeighting;
    return CharacterCardSystem::Instance().HasChanceOfDropping(onTrack, characterID);
}

bool BuilderContainsCharacter(std::string_view characterID) {
    const Ref<HappinessSystem> happiness = HappinessSystem::Instance();
    return happiness && happiness->GetZoneFromCharacterReward(characterID) != TrackZone::Invalid;
}

bool DailyCollectibleContainsCharacter(std::string_view characterID) {
    return ProcessManager::GetSystem<DailyCollectibleSystem>()->AwardsCardsForCharacter(characterID);
}

bool PrizeWheelContainsCharacter(std::string_view characterID) {
    const Ref<WheelOfFortuneRewards> wheel = WheelOfFortuneRewards::Instance();
    return wheel && std::ranges::any_of(wheel->JackpotRewardIDs(), [&](const std::string& id) {
               return EntryIsCardsForCharacter(characterID, id);
           });
}

bool DailyRewardContainsCharacter(std::string_view characterID) {
    return DailyRewards::NotNull() &&
           EntryIsCardsForCharacter(characterID,
                                    DailyRewards::GetDailyRewardForIndex(DailyRewards::LastDayIndex).m_rewardPrizeIds);
}

// Sources of character cards, each with a hint text for the player. If several sources give a character's cards, the
// first one's hint is shown.
constexpr struct {
    bool (*gives)(std::string_view characterID);
    Strings hint;
} sources[] = {
    {DailyRewardContainsCharacter, "CARDS_FROM_DAILY_GIFTS"_text},
    {PrizeWheelContainsCharacter, "CARDS_FROM_WHEEL"_text},
    {BuilderContainsCharacter, "ZONE_CHARACTER_DESC"_text},
    {DailyCollectibleContainsCharacter, "CARDS_FROM_DAILY_TREASURES"_text},
    {TrackContainsCharacter, "CARDS_FROM_TRACK"_text},
    {StoreOfferContainsCharacter, "CARDS_FROM_SHOP"_text},
};

}

bool CardSources::CharacterObtainable(std::string_view characterID) {
    return std::ranges::any_of(sources, [&](const auto& source) { return source.gives(characterID); });
}

Strings CardSources::HintFor(std::string_view characterID) {
    const auto found = std::ranges::find_if(sources, [&](const auto& source) { return source.gives(characterID); });
    return found == std::end(sources) ? "CARDS_FROM_EVENTS"_text : found->hint;
}
