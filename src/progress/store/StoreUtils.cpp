/*
 * Works out what a store entry costs now and whether the player can pay it, from the entry's
 * prices, the character's power-up levels and the wallets. Quote puts payment method, price and
 * cards together, and Shortfall, HasCardsFor and the affordability checks work on that quote.
 * Upgrades are kept in a shared table by character, which SetCharacterUpgrade must fill before the
 * lookups find anything. The RewardedAd state of an upgrade is shared too: the methods that
 * collect or count a character's available upgrades refresh it first, and GetItemPaymentMethod
 * reads it.
 */
#include "progress/store/StoreUtils.h"
#include "common/bundles/Internet.h"
#include "common/localisation/StringTable.h"
#include "core/collections/ReadOnlyListExtensions.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Unicode.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePopulator.h"
#include "progress/store/StorePurchases.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "services/adverts/RewardedVideoStatus.h"

namespace {

using State = StoreEntry::State;

// IsStoreEntryABooster looks up an entry's identifier here, so a new booster counts as one only
// after its id is added.
constexpr std::string_view BoosterStoreEntries[] = {"booster_spring_bonus",
                                                    "booster_enemy_combo",
                                                    "booster_ring_streak",
                                                    "booster_score_multiplier",
                                                    "booster_golden_enemy",
                                                    "starter_bundle_spring_bonus",
                                                    "starter_bundle_combo_bonus",
                                                    "starter_bundle_streak_bonus",
                                                    "starter_bundle_score_multiplier",
                                                    "starter_bundle_golden_enemy",
                                                    "wof_reward3",
                                                    "wof_reward4",
                                                    "wof_reward5",
                                                    "wof_reward6",
                                                    "wof_reward7"};

struct UpgradeTable {
    // Holds pointers, not copies, so an entry must stay alive for as long as it is in the table.
    // std::less<> lets a string_view be looked up without building a std::string.
    std::map<std::string, std::vector<StoreEntry*>, std::less<>> byCharacter;
};

bool IsUpgrade(const StoreEntry& entry) { return entry.m_type == StoreEntryType::Upgrade; }

int LevelOf(const StoreEntry& upgrade) {
    return PowerUpsInventory::GetPowerUpLevel(upgrade.m_powerUpType, upgrade.m_character);
}

int MaximumLevelOf(const StoreEntry& upgrade) {
    return PowerUpsInventory::GetMaximumPowerUpLevel(upgrade.m_powerUpType, upgrade.m_character);
}

// Returns the price in cards. An upgrade costs cards in addition to its normal price.
int CardCostOf(const StoreEntry& entry, PaymentMethod payment) {
    // `payment` must be the resolved method, not Mixed, or an entry that turns out to cost cards
    // would be quoted with 0 cards. A negative card cost counts as 0.
    const bool takesCards = IsUpgrade(entry) || payment == PaymentMethod::CharacterCards;
    return takesCards ? std::max(StoreUtils::CurrentCost(entry).m_playerCharacterCardCost, 0) : 0;
}

// Run this before quoting a character's upgrades, because the RewardedAd state decides whether the
// payment method is External. The span points into the shared table, so don't add an upgrade for
// the same character while using it.
std::span<StoreEntry* const> UpgradesWithVideosMarked(std::string_view characterID) {
    const StorePopulator::UpgradeList videos = StorePopulator::GetRewardedVideoUpgrades(characterID);
    const std::span upgrades = StoreUtils::CharacterUpgrades(characterID);
    // Upgrades that aren't in the video list have the state cleared, so an offer from an earlier
    // call doesn't linger.
    for (StoreEntry* upgrade : upgrades)
        upgrade->Set(State::RewardedAd, ReadOnlyListExtensions::Contains(*videos, upgrade));
    return upgrades;
}

}

StoreQuote StoreUtils::Quote(const StoreEntry& entry) {
    const PaymentMethod payment = GetItemPaymentMethod(entry);
    // For example, an upgrade whose next step costs 500 rings and 10 cards gives payment Rings,
    // price 500 and cards 10.
    return {payment, GetItemCost(entry), CardCostOf(entry, payment), CurrentCost(entry).m_characterCardID};
}

// Resolves Mixed, which means that the method depends on the price that counts now. Other methods
// are returned unchanged, so the RewardedAd state matters only for Mixed upgrades.
PaymentMethod StoreUtils::GetItemPaymentMethod(const StoreEntry& entry) {
    if (entry.m_payment != PaymentMethod::Mixed) return entry.m_payment;
    if (!IsUpgrade(entry)) return entry.CostAt(0).m_payment;
    if (LevelOf(entry) > MaximumLevelOf(entry)) return PaymentMethod::Free;
    return entry.Has(State::RewardedAd) ? PaymentMethod::External : CurrentCost(entry).m_payment;
}

const StoreEntry::Cost& StoreUtils::CurrentCost(const StoreEntry& entry) {
    // The level is the index of the next step's price: at level 2, CostAt(2) is the price of going
    // from 2 to 3. An upgrade straight to the maximum has one price for the whole way, at index 0.
    return entry.CostAt(IsUpgrade(entry) && !entry.m_upgradeToMax ? LevelOf(entry) : 0);
}

int StoreUtils::GetItemCost(const StoreEntry& entry, EntryType price) {
    const bool player = price == EntryType::Player;
    const StoreEntry::Cost& cost = CurrentCost(entry);
    // This looks at the entry's own method, not the resolved one. A Mixed entry therefore reaches
    // the default case and keeps its currency price even while a video can pay for it.
    switch (entry.m_payment) {
    case PaymentMethod::Free: return 0;
    case PaymentMethod::EventLinked: return -1;
    case PaymentMethod::CharacterCards: return player ? cost.m_playerCharacterCardCost : cost.m_baseCharacterCardCost;
    default:
        if (IsUpgrade(entry) && !entry.m_upgradeToMax && IsAtMaximumLevel(entry)) return 0;
        return player ? cost.m_playerCost : cost.m_baseCost;
    }
}

int StoreUtils::GetAwardedQuantity(const StoreEntry& entry) {
    const StoreEntry::Awards& awards = entry.m_awards;
    switch (entry.m_type) {
    case StoreEntryType::Currency:
        // The first positive award wins, in the order gems, stars, rings: an entry with 10 gems
        // and 500 rings gives 10.
        if (awards.m_playerGems > 0) return awards.m_playerGems;
        return awards.m_playerStars > 0 ? awards.m_playerStars : std::max(awards.m_playerRings, 0);
    case StoreEntryType::PowerUp: return entry.m_powerUpCount;
    case StoreEntryType::Character: return 1;
    case StoreEntryType::CharacterCards: return awards.m_playerCharacterCards;
    default: return 0;
    }
}

bool StoreUtils::IsStorePurchaseRequired(const StoreEntry& entry) {
    if (entry.m_type == StoreEntryType::Character) return !CharacterState::CharacterUnlocked(entry.m_character);
    const PowerUpType type = entry.m_powerUpType;
    // These two power-ups are needed only while the player has none. Other entries that aren't
    // characters return true whatever the player owns.
    const bool oneIsEnough =
        entry.m_type == StoreEntryType::PowerUp && (type == PowerUpType::FreeRevive || type == PowerUpType::DoubleRing);
    return !oneIsEnough || PowerUpsInventory::GetPowerUpCount(type, entry.m_character) == 0;
}

std::string StoreUtils::GetStoreIdName(const StoreEntry& entry) {
    return entry.m_title.empty() ? "" : StringTable::GetString(entry.m_title);
}

bool StoreUtils::IsOsStoreIdValid(const StoreEntry& entry) {
    // Both ids are required, so that GetOsStoreId has one to return for either EntryType.
    return !entry.m_osStore.m_baseiTunesId.empty() && !entry.m_osStore.m_playeriTunesId.empty();
}

std::string StoreUtils::GetOsStoreId(const StoreEntry& entry, EntryType which) {
    return ToLower(which == EntryType::Base ? entry.m_osStore.m_baseiTunesId : entry.m_osStore.m_playeriTunesId);
}

int StoreUtils::Balance(PaymentMethod currency) {
    switch (currency) {
    case PaymentMethod::Rings: return RingStorage::TotalBankedRings();
    case PaymentMethod::StarRings: return RingStorage::TotalStarRings();
    case PaymentMethod::Gems: return GemStorage::TotalCount();
    default: return 0;
    }
}

int StoreUtils::Shortfall(const StoreQuote& quote) {
    // With a price of 300 and a balance of 120 the result is 180; with a balance of 400 it is 0,
    // not -100. Because other payment methods also give 0, callers must check IsVirtualCurrency
    // before they take 0 as "can pay".
    return StoreContent::IsVirtualCurrency(quote.payment) ? std::max(quote.price - Balance(quote.payment), 0) : 0;
}

bool StoreUtils::HasCardsFor(const StoreQuote& quote) {
    // A quote without cards passes at once, without asking the card inventory about its cardID.
    return quote.cards == 0 ||
           quote.cards <= CharacterCardSystem::Instance().GetNumberOfCardsInPlayerInventory(quote.cardID);
}

int StoreUtils::GetAffordableItemCount(const StoreEntry* entry, std::span<const StoreEntryType> removedStoreGroups) {
    if (!entry || entry->IsHidden() || entry->Has(State::Purchased) ||
        ReadOnlyListExtensions::Contains(removedStoreGroups, entry->m_type))
        return 0;
    // An upgrade at its maximum level must be ruled out before the quote: GetItemCost can give 0
    // for it, and a price of 0 would look affordable.
    if (IsUpgrade(*entry) && (!CharacterState::CharacterUnlocked(entry->m_character) || IsAtMaximumLevel(*entry)))
        return 0;
    const StoreQuote quote = Quote(*entry);
    if (!HasCardsFor(quote)) return 0;
    // HasCardsFor has already checked the cards, which are the whole price here. This comes before
    // the check for events, so an event entry that is paid with cards can still give 1.
    if (quote.payment == PaymentMethod::CharacterCards) return 1;
    if (entry->m_type == StoreEntryType::Event) return 0;
    if (quote.payment == PaymentMethod::External) return 1;
    // The bool becomes 1 or 0. For a price of 500, a balance of 500 gives 1 and a balance of 499
    // gives 0.
    return StoreContent::IsVirtualCurrency(quote.payment) && Shortfall(quote) == 0;
}

bool StoreUtils::IsAtMaximumLevel(const StoreEntry& upgrade) {
    const int level = LevelOf(upgrade);
    // With three prices and a maximum of 5, an upgrade stops at level 3, since there is no price
    // at index 3. Upgrades straight to the maximum skip this test, because their number of prices
    // says nothing about levels.
    return level >= MaximumLevelOf(upgrade) || (!upgrade.m_upgradeToMax && level >= std::ssize(upgrade.m_cost));
}

bool StoreUtils::GetAllowedVideoRewardForUpgrade(const StoreEntry* entry) {
    if (!entry) {
        QVOutput::LogError("Checking if video reward for upgrade on a null store offer.");
        return false;
    }
    return IsUpgrade(*entry) && entry->m_payment == PaymentMethod::Mixed && !IsAtMaximumLevel(*entry) &&
           CurrentCost(*entry).m_allowVideoPayment;
}

// Looks at the currency only and ignores quote.cards, so true doesn't mean that the upgrade can be
// bought. It also uses the RewardedAd state as last set, without refreshing it.
bool StoreUtils::HasEnoughCurrencyForUpgradeLevelUp(std::string_view characterID, PowerUpType type) {
    const StoreEntry* upgrade = GetCharacterUpgrade(characterID, type);
    if (!upgrade) return false;
    const StoreQuote quote = Quote(*upgrade);
    if (StoreContent::IsVirtualCurrency(quote.payment)) return Shortfall(quote) == 0;
    return quote.payment == PaymentMethod::Free || quote.payment == PaymentMethod::External;
}

std::span<StoreEntry* const> StoreUtils::CharacterUpgrades(std::string_view characterID) {
    const auto& table = Shared<UpgradeTable>().byCharacter;
    const auto found = table.find(characterID);
    // An unknown character gives an empty span, so callers can loop over the result without a
    // check.
    return found == table.end() ? std::span<StoreEntry* const>() : found->second;
}

StoreEntry* StoreUtils::GetCharacterUpgrade(std::string_view characterID, PowerUpType type) {
    for (StoreEntry* upgrade : CharacterUpgrades(characterID))
        if (upgrade->m_powerUpType == type) return upgrade;
    return nullptr;
}

void StoreUtils::SetCharacterUpgrade(StoreEntry& upgrade) {
    std::vector<StoreEntry*>& upgrades = Shared<UpgradeTable>().byCharacter[upgrade.m_character];
    // Each character has at most one upgrade per power-up type. A second one of the same type
    // replaces the first in its place, so the order of the list stays the same.
    const auto place = std::ranges::find(upgrades, upgrade.m_powerUpType, &StoreEntry::m_powerUpType);
    if (place == upgrades.end()) upgrades.push_back(&upgrade);
    else *place = &upgrade;
}

StoreUtils::Upgrades StoreUtils::GetAvailableUpgradesForCharacter(std::string_view characterID) {
    Upgrades available;
    for (StoreEntry* upgrade : UpgradesWithVideosMarked(characterID))
        if (GetAffordableItemCount(upgrade) > 0) available[upgrade->m_powerUpType] = upgrade;
    return available;
}

int StoreUtils::AvailableUpgradesCountForCharacter(std::string_view characterID) {
    int count = 0;
    // Each call adds 0 or 1, and the table has one upgrade per type, so the sum equals the size of
    // the map that GetAvailableUpgradesForCharacter builds.
    for (const StoreEntry* upgrade : UpgradesWithVideosMarked(characterID)) count += GetAffordableItemCount(upgrade);
    return count;
}

std::vector<StoreEntry*> StoreUtils::BuildBundleChildItemList(const StoreEntry& bundle) {
    std::vector<StoreEntry*> parts;
    // Ids without a store entry are skipped, so the result can be shorter than m_metaItems and its
    // indexes needn't match.
    for (const StoreEntry::MetaItem& item : bundle.m_metaItems)
        if (StoreEntry* part = StoreContent::GetStoreEntry(item.m_id)) parts.push_back(part);
    return parts;
}

bool StoreUtils::IsBundleOrMetaItemAndOneShot(const StoreEntry* entry) {
    if (!entry || !entry->IsOneShot()) return false;
    const auto holdsIt = [entry](const StoreEntry* bundle) {
        return ReadOnlyListExtensions::Contains(BuildBundleChildItemList(*bundle), entry);
    };
    // A bundle is recognised by its own items. Only for other entries is the whole stock searched
    // for a bundle that contains this very entry, compared by pointer.
    return !entry->m_metaItems.empty() || std::ranges::any_of(StoreContent::StockList(), holdsIt);
}

bool StoreUtils::IsStoreEntryABooster(const StoreEntry& entry) {
    return ReadOnlyListExtensions::Contains(BoosterStoreEntries, entry.m_identifier);
}

void StoreUtils::HideStoreEntry(std::string_view id, bool hidden) {
    // An unknown id is ignored.
    if (StoreEntry* entry = StoreContent::GetStoreEntry(id)) entry->Set(State::Hidden, hidden);
}

bool StoreUtils::IsStoreBusy() { return StorePurchases::IsPurchaseInProgress() || !StoreContent::StoreInitialised(); }

bool StoreUtils::IsVideoAdAvailable() {
    return Internet::ConnectionAvailable() &&
           RewardedVideoStatus::RewardedVideoWatchAllowed(/*checkAdvertisement=*/true);
}
