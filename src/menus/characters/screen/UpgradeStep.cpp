/*
 * Builds a snapshot of one power-up from the inventory, the tuning data and the store, then uses
 * it to request the purchase and to animate the rewards. Of reads the level first, because the
 * tuning record, the store price and the check for the highest level depend on it. The snapshot
 * doesn't update itself, so call Of again after a purchase.
 */
#include "menus/characters/screen/UpgradeStep.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/store/StorePurchases.h"
#include "progress/store/StoreUtils.h"

namespace {

void Fly(RewardParticleType kind, int count, const Vector3& from) {
    const Ref<RewardParticleSystem> icons = RewardParticleSystem::Instance();
    // A count of 0 means that the upgrade has no reward of this kind.
    if (!icons || count < 1) return;
    icons->SetParticleSourceFromUIPosition(kind, from);
    icons->AnimateParticles(kind, count);
}

}

UpgradeStep UpgradeStep::Of(std::string_view characterID, PowerUpType type) {
    UpgradeStep step;
    step.characterID = characterID;
    step.type = type;
    step.characterUnlocked = CharacterState::CharacterUnlocked(characterID);
    step.level = PowerUpsInventory::GetPowerUpLevel(type, characterID);
    step.maxLevel = PowerUpsInventory::GetMaximumPowerUpLevel(type, characterID);
    step.cardsOwned = CharacterCardSystem::Instance().GetNumberOfCardsInPlayerInventory(characterID);

    const GameData_Character* character = Characters::Find(characterID);
    const GameData_PowerUps* table = character ? character->GetPowerUpData() : nullptr;
    if (table && table->GetLevelsPowerUpType(type) > 0) {
        // The record of the current level holds the cost and rewards of the next step, but the new
        // duration is in the record after it: at level 2, nextDurationSeconds comes from level 3.
        step.record = *table->GetPowerUpLevel(type, step.level);
        step.nextDurationSeconds = table->GetPowerUpLevel(type, step.level + 1)->durationSeconds;
    }

    step.storeEntry = StoreUtils::GetCharacterUpgrade(characterID, type);
    // A maxLevel of 0 counts as maxed out too. These steps keep available and rewarded false.
    if (!step.storeEntry || step.IsMaxedOut()) return step;
    // Use the price that the store will charge, which may be reduced by a sale.
    const StoreEntry::Cost& cost = step.storeEntry->CostAt(step.level);
    // Only the cost in the store's currency is replaced: if tuning says 1000 rings and the store
    // 800, costGoldRings becomes 800 and costKorvex stays as it was.
    if (cost.m_payment == PaymentMethod::Rings) step.record.costGoldRings = cost.m_playerCost;
    else if (cost.m_payment == PaymentMethod::StarRings) step.record.costKorvex = cost.m_playerCost;

    // A locked character still gets its price, but is never available.
    if (!step.characterUnlocked) return step;
    step.available = StoreUtils::GetAvailableUpgradesForCharacter(characterID).contains(type);
    step.rewarded = step.storeEntry->Has(StoreEntry::State::RewardedAd);
    return step;
}

bool UpgradeStep::RequestPurchase() const {
    constexpr auto offerCurrency = StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem;
    return storeEntry &&
           StorePurchases::RequestPurchase(storeEntry->m_identifier, offerCurrency, StoreReason::CharacterUpgrade);
}

void UpgradeStep::AnimateRewards(const Vector3& xpFrom, const Vector3& starRingsFrom, const Vector3& gemsFrom) const {
    if (TopRingBarOverlay::Instance()) Fly(RewardParticleType::XP, record.rewardXP, xpFrom);
    Fly(RewardParticleType::Prismor, record.rewardKorvex, starRingsFrom);
    Fly(RewardParticleType::Gems, record.rewardGems, gemsFrom);
}
