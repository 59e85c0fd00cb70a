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
    return wheel && EntryIsCardsForCharacter(characterID, wheel->CachedJackpotID());
}

bool DailyRewardContainsCharacter(std::string_view characterID) {
    return DailyRewards::NotNull() &&
           EntryIsCardsForCharacter(characterID,
                                    DailyRewards::GetDailyRewardForIndex(DailyRewards::LastDayIndex).m_rewardPrizeIds);
}

constexpr bool (*sources[])(std::string_view characterID) = {
    StoreOfferContainsCharacter,       TrackContainsCharacter,      BuilderContainsCharacter,
    DailyCollectibleContainsCharacter, PrizeWheelContainsCharacter, DailyRewardContainsCharacter,
};

}

bool CardSources::CharacterObtainable(std::string_view characterID) {
    return std::ranges::any_of(sources, [&](const auto& gives) { return gives(characterID); });
}
