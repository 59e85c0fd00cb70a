#include "progress/rewards/Reward.h"
#include "core/logging/QVOutput.h"
#include "progress/levels/XpSystem.h"
#include "progress/store/StoreContent.h"
#include "progress/wallets/GemStorage.h"

void Reward::Grant(std::string_view reason, RewardReason dialogReason, StorePurchases::ShowDialog showDialog) const {
    switch (m_type) {
    case Prize::Rings:
        return StorePurchases::RequestReward(StoreContent::DefaultRingOffer, m_amount, dialogReason, showDialog,
                                             reason);
    case Prize::Prismors:
        return StorePurchases::RequestReward(StoreContent::DefaultStarOffer, m_amount, dialogReason, showDialog,
                                             reason);
    case Prize::Xp: return XpSystem::AwardXp(m_amount, reason, /*saveData=*/true, /*skipLevelUpSequence=*/false);
    case Prize::Gems: return GemStorage::AwardGems(m_amount, StoreReason::MissionReward);
    case Prize::Cards: return AwardCharacterCards(StoreContent::DefaultCardsOffer, reason, dialogReason);
    default:
        QVOutput::LogError("Reward Type has been incorrectly setup: Type({}) Amount({})", ToText(m_type), m_amount);
    }
}

void Reward::AwardCharacterCards(std::string_view storeID, std::string_view reason, RewardReason dialogReason) const {
    StoreEntry* entry = StoreContent::GetStoreEntryNoAsserts(storeID);
    if (!entry) return QVOutput::LogError("Reward - The store has no entry \"{}\" to give cards with.", storeID);
    entry->m_character = m_character;
    entry->m_awards.m_baseCharacterCards = entry->m_awards.m_playerCharacterCards = m_amount;
    StorePurchases::RequestReward(storeID, 1, dialogReason, StorePurchases::ShowDialog::Yes, reason);
}
