#include "progress/collectables/DailyCollectibleReward.h"
#include "core/logging/QVOutput.h"
#include "progress/characters/Carousel.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"

void DailyCollectibleReward::InitialiseShopReward(std::string_view storeId, int quantity) {
    m_rewardShopID = StoreContent::FormatIdentifier(storeId);
    m_rewardQuantity = quantity;
}

void DailyCollectibleReward::InitialiseCharacterCardReward(std::string characterId, int quantity) {
    m_isCardsReward = true;
    m_cardsRewardCharacterID = std::move(characterId);
    m_rewardQuantity = quantity;
}

StoreEntry* DailyCollectibleReward::GetStoreEntry(std::string_view storeId) {
    StoreEntry* entry = StoreContent::GetStoreEntryNoAsserts(storeId);
    if (!entry) QVOutput::LogError("No store entry found for the reward identifier {0}.", storeId);
    return entry;
}

// All rewards that consist of cards share one store entry, so first set its character and number of cards.
StoreEntry* DailyCollectibleReward::GetRewardStoreEntry() const {
    if (!m_isCardsReward) return GetStoreEntry(m_rewardShopID);
    StoreEntry* entry = GetStoreEntry(DailyCollectibleCardsStoreEntry);
    if (!entry) return nullptr;
    entry->m_type = StoreEntryType::CharacterCards;
    entry->m_character = m_cardsRewardCharacterID;
    entry->m_awards.m_baseCharacterCards = entry->m_awards.m_playerCharacterCards = GetQuantity();
    return entry;
}

bool DailyCollectibleReward::Award(std::string_view reason) const {
    const StoreEntry* entry = GetRewardStoreEntry();
    if (!entry) return false;
    if (m_isCardsReward) AwardCards(*entry, reason);
    else AwardStoreItem(*entry, reason);
    return true;
}

void DailyCollectibleReward::AwardCards(const StoreEntry& entry, std::string_view reason) {
    StorePurchases::RequestReward(entry.m_identifier, 1, RewardReason::DailyCollectibleComplete,
                                  StorePurchases::ShowDialog::Yes, reason);
}

void DailyCollectibleReward::AwardStoreItem(const StoreEntry& entry, std::string_view reason) const {
    StorePurchases::RequestReward(entry.m_identifier, GetQuantity(), RewardReason::DailyCollectibleComplete,
                                  StorePurchases::ShowDialog::No, reason, RewardDialogType::SimpleReward,
                                  /*allowUnlockDialog=*/false);
    if (entry.m_type == StoreEntryType::Character) Carousel::SetFrontCharacterID(entry.m_character);
}
