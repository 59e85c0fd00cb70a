#include "progress/collectables/DailyCollectibleFallbackReward.h"
#include "core/logging/QVOutput.h"
#include "progress/characters/CharacterState.h"
#include "progress/store/StoreContent.h"

void DailyCollectibleFallbackReward::InitialiseShopReward(std::string_view storeId, int quantity,
                                                          std::string_view fallbackId, int fallbackQuantity) {
    DailyCollectibleReward::InitialiseShopReward(storeId, quantity);
    m_fallbackRewardShopID = StoreContent::FormatIdentifier(fallbackId);
    m_fallbackQuantity = fallbackQuantity;
}

// Returns true if the player already has the character, or if the store doesn't know the character. In both cases, the
// player gets the fallback reward.
bool DailyCollectibleFallbackReward::AlreadyOwnsCharacter(StoreEntry* entry) {
    if (!entry) return true;
    if (entry->m_type != StoreEntryType::Character) return false;
    return CharacterState::CharacterUnlocked(entry->m_character) ||
           (entry->IsOneShot() && StoreContent::OneShot_IsPurchased(entry));
}

bool DailyCollectibleFallbackReward::FallsBack() const {
    return AlreadyOwnsCharacter(StoreContent::GetStoreEntryNoAsserts(RewardShopID()));
}

StoreEntry* DailyCollectibleFallbackReward::GetRewardStoreEntry() const {
    return GetStoreEntry(FallsBack() ? m_fallbackRewardShopID : RewardShopID());
}

bool DailyCollectibleFallbackReward::Award(std::string_view reason) const {
    return FallsBack() ? AwardFallback(GetRewardStoreEntry(), reason) : DailyCollectibleReward::Award(reason);
}

bool DailyCollectibleFallbackReward::AwardFallback(const StoreEntry* entry, std::string_view reason) const {
    if (entry) AwardStoreItem(*entry, reason);
    else QVOutput::LogError("Null or invalid fallback award set for main reward {0}", RewardShopID());
    return entry;
}
