#include "progress/promotions/OneOffPromoStage.h"
#include "engine/text/Strings.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/CharacterState.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"

namespace {

int TotalRuns() { return PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total); }

}

void OneOffPromoStage::Activate(bool hasGameBooted) {
    m_hasGameBooted = hasGameBooted;
    m_activateRunCount = TotalRuns();
}

bool OneOffPromoStage::CanClaim() const {
    if (m_isClaimed || (m_stageData.triggerAfterBoot && !m_hasGameBooted)) return false;
    return m_stageData.triggerAfterRunCount <= 0 ||
           TotalRuns() - m_activateRunCount >= m_stageData.triggerAfterRunCount;
}

void OneOffPromoStage::SetClaimed() {
    const std::string& entry =
        IsFallbackReward() ? m_stageData.fallbackRewardStoreEntryId : m_stageData.rewardStoreEntryId;
    const int amount = GetRewardAmount();
    m_isClaimed = true;
    if (amount <= 0 || IsBlank(entry)) return;
    StorePurchases::RequestReward(entry, amount, RewardReason::OneOffPromo, StorePurchases::ShowDialog::No,
                                  m_propertyName);
}

bool OneOffPromoStage::IsFallbackReward() const {
    const std::string_view character = CharacterContentManager::GetCharacterIDFromStoreID(
        StoreContent::FormatIdentifier(m_stageData.rewardStoreEntryId));
    return !character.empty() && CharacterState::CharacterUnlocked(character);
}

int OneOffPromoStage::GetRewardAmount() const {
    return IsFallbackReward() ? m_stageData.fallbackRewardAmount : m_stageData.rewardAmount;
}
