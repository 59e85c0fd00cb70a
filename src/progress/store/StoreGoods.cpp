#include "progress/store/StoreGoods.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/CharacterUnlockParameters.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/rewards/RewardAnnouncement.h"
#include "progress/store/DoubleStoreRings.h"
#include "progress/store/StorePurchases.h"
#include "progress/store/StoreUtils.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "shell/stacks/DialogStack.h"

namespace {

using UnlockState = CharacterUnlockParameters::State;

// Which dialog celebrates a new character. Depends on the reason for which the player gets the character. The first row
// that fits is used.
constexpr struct {
    std::string_view reason;
    std::optional<UnlockState> state; // the unlock dialog to show; nullopt: none
    // If true, `reason` also matches longer texts that contain it.
    bool anywhere = false;
} unlockDialogs[] = {
    {StoreReason::OneOffPromoClaimed, UnlockState::Unlocked, true},
    {StoreReason::DailyCollectibleReward, UnlockState::Unlocked, true},
    {StoreReason::CompletedBuilder, UnlockState::Unlocked},
    {StoreReason::EmailRegReward, UnlockState::Unlocked},
    {StoreReason::DailyReward, UnlockState::Unlocked},
    {StoreReason::MetaItem, UnlockState::Unlocked},
    {StoreReason::SpinReward, UnlockState::Won},
    {StoreReason::EventWonReward, UnlockState::Won},
    {StoreReason::VideoAdForSpinReward, UnlockState::Won},
    {StoreReason::StorePurchase, UnlockState::Purchased},
    {StoreReason::CohortRewardSystem, std::nullopt},
};

int Times(int quantity, double each) { return TruncateToInt(quantity * each); }

std::optional<UnlockState> UnlockStateFor(std::string_view reason) {
    for (const auto& row : unlockDialogs)
        if (row.anywhere ? reason.contains(row.reason) : reason == row.reason) return row.state;
    QVOutput::LogWarning("Character Reward Reason not handled: {}.", reason);
    return UnlockState::Unlocked;
}

void ShowUnlockDialog(const std::string& characterID, UnlockState state) {
    DialogStack::ShowDialog(CharacterUnlockParameters::DialogId, CharacterUnlockParameters{characterID, state});
}

void GiveCurrency(const StoreEntry& entry, int quantity, std::string_view reason) {
    const double factor = DoubleStoreRings::Factor(entry);
    const StoreEntry::Awards& awards = entry.m_awards;
    const std::string_view id = entry.m_identifier;
    if (const int rings = Times(quantity, factor * awards.m_playerRings); rings > 0)
        RingStorage::AwardRings(rings, reason, id);
    if (const int stars = Times(quantity, factor * awards.m_playerStars); stars > 0)
        RingStorage::AwardStarRings(stars, reason, id);
    if (const int gems = Times(quantity, awards.m_playerGems); gems > 0) GemStorage::AwardGems(gems, reason, id);
}

void GivePowerUps(const StoreEntry& entry, int quantity, std::string_view reason) {
    const int count = Times(quantity, entry.m_powerUpCount);
    if (count < 1) return;
    PowerUpsInventory::ModifyPowerUpCount(entry.m_powerUpType, Carousel::FrontCharacterID(), count, reason,
                                          entry.m_identifier, StoreUtils::IsStoreEntryABooster(entry));
}

void GiveUpgrade(const StoreEntry& entry, int quantity, const StoreQuote& paid) {
    const int levels = entry.m_upgradeToMax
                           ? PowerUpsInventory::GetMaximumPowerUpLevel(entry.m_powerUpType, entry.m_character)
                           : quantity;
    PowerUpsInventory::ModifyPowerUpLevel(entry.m_powerUpType, entry.m_character, levels, NameOf(paid.payment),
                                          paid.price, paid.cards);
}

void GiveCharacter(const StoreEntry& entry, std::string_view reason, bool allowDialog) {
    if (!StorePurchases::IsNoCharacterOrLocked(entry.m_identifier)) return;
    CharacterState::UnlockCharacter(entry.m_character, reason);
    PropertyStore::SaveDelayed();
    const std::optional<UnlockState> state = UnlockStateFor(reason);
    if (state && allowDialog) ShowUnlockDialog(entry.m_character, *state);
}

void GiveCards(const StoreEntry& entry, int quantity, std::string_view reason) {
    const int gain = Times(quantity, entry.m_awards.m_playerCharacterCards);
    if (gain < 1) return;
    const std::string character = entry.m_character;
    CharacterCardSystem& cards = CharacterCardSystem::Instance();
    if (!CharacterState::CharacterUnlocked(character) && !cards.HasDisplayedUnlockDialogForLockedCharacter(character) &&
        cards.GainingCardsWillUnlockCharacter(character, gain)) {
        ShowUnlockDialog(character, UnlockState::CardsPurchased);
        cards.SetCharacterUnlockDialogDisplayed(character);
    } else {
        RewardAnnouncement::Display(RewardReason::CardsRewarded, entry, gain, RewardDialogType::CardsReward, reason);
    }
    cards.AddCardsToPlayerInventory(character, gain, reason, /*suppressSave=*/false);
}

}

void StoreGoods::TakeCurrency(const StoreEntry& entry, const StoreQuote& quote, std::string_view reason) {
    if (quote.price <= 0) return;
    switch (quote.payment) {
    case PaymentMethod::Rings: return RingStorage::SpendRings(quote.price, reason, entry.m_identifier);
    case PaymentMethod::StarRings: return RingStorage::SpendStarRings(quote.price, reason, entry.m_identifier);
    case PaymentMethod::Gems: return GemStorage::SpendGems(quote.price, reason, entry.m_identifier);
    default: return;
    }
}

void StoreGoods::TakeCards(const StoreEntry& entry, const StoreQuote& quote) {
    if (quote.cards == 0) return;
    const bool isUpgrade = entry.m_type == StoreEntryType::Upgrade;
    CharacterCardSystem::Instance().RemoveCardsFromPlayerInventory(
        quote.cardID, quote.cards, isUpgrade ? StoreReason::CharacterUpgrade : StoreReason::CharacterCardPayment,
        /*suppressSave=*/false);
}

void StoreGoods::Give(const StoreEntry& entry, int quantity, const StoreQuote& paid, std::string_view reason,
                      bool allowUnlockDialog) {
    switch (entry.m_type) {
    case StoreEntryType::Currency: return GiveCurrency(entry, quantity, reason);
    case StoreEntryType::PowerUp: return GivePowerUps(entry, quantity, reason);
    case StoreEntryType::Upgrade: return GiveUpgrade(entry, quantity, paid);
    case StoreEntryType::Character: return GiveCharacter(entry, reason, allowUnlockDialog);
    case StoreEntryType::CharacterCards: return GiveCards(entry, quantity, reason);
    default: return;
    }
}
