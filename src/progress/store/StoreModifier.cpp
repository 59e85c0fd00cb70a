#include "progress/store/StoreModifier.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "core/logging/QVOutput.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/store/EventEffectStoreGlobalModifier.h"
#include "progress/liveevents/effects/store/EventEffectStoreItemModifier.h"
#include "progress/store/StoreContent.h"

REGISTER_TYPE(StoreModifier);

namespace {

using GlobalModifier = EventEffectStoreGlobalModifier;
using ItemModifier = EventEffectStoreItemModifier;

void Scale(int& value, float multiplier) { value = TruncateToInt(std::ceil(float(value) * multiplier)); }

// Sets a price or an amount in a store entry to `value`. `player` is the current price or amount, `base` the normal
// one. A discount changes only `player`, so that the store can show both.
void Replace(int& base, int& player, int value, const ItemModifier& modifier) {
    player = value;
    if (!modifier.OnSale()) base = value;
}

bool CanBeGiven(const StoreEntry& entry, StoreEntryType needed, std::string_view reward) {
    if (entry.m_type == needed) return true;
    QVOutput::LogError("Unable to modify {} for a store item {} with type {}.", reward, entry.m_identifier,
                       entry.TypeName());
    return false;
}

void UpdateStoreEntryWithGlobalModifier(StoreEntry& entry, const GlobalModifier& modifier) {
    Scale(entry.m_awards.m_playerRings, modifier.RingMultiplier());
    Scale(entry.m_awards.m_playerStars, modifier.KorvexMultiplier());
    Scale(entry.m_awards.m_playerGems, modifier.GemMultiplier());
    for (StoreEntry::Cost& cost : entry.m_cost) Scale(cost.m_playerCost, modifier.PlayerCostsMultiplier());
}

bool UpdateCharacterReward(StoreEntry& entry, const ItemModifier& modifier) {
    if (IsBlank(modifier.GetCharacterReward()) || !CanBeGiven(entry, StoreEntryType::Character, "a character reward"))
        return false;
    entry.m_character = modifier.GetCharacterReward();
    return true;
}

bool UpdateCurrencyRewards(StoreEntry& entry, const ItemModifier& modifier) {
    const auto rewards = modifier.CurrencyRewardModifiers();
    if (rewards.empty() || !CanBeGiven(entry, StoreEntryType::Currency, "any currency rewards")) return false;
    StoreEntry::Awards& awards = entry.m_awards;
    for (const auto& [currency, amount] : rewards) {
        if (currency == StoreGroup::Rings) Replace(awards.m_baseRings, awards.m_playerRings, amount, modifier);
        else if (currency == StoreGroup::Korvex) Replace(awards.m_baseStars, awards.m_playerStars, amount, modifier);
        else if (currency == StoreGroup::Gems) Replace(awards.m_baseGems, awards.m_playerGems, amount, modifier);
        else QVOutput::LogError("Unsupported currency type {}.", NameOf(currency));
    }
    return true;
}

void UpdatePowerUpReward(StoreEntry& entry, const ItemModifier& modifier) {
    const PowerUpType type = modifier.GetPowerUpRewardType();
    if (type == PowerUpType::None || !CanBeGiven(entry, StoreEntryType::PowerUp, "a powerUp reward")) return;
    if (modifier.GetPowerUpRewardAmount() == -1)
        return QVOutput::LogError("PowerUpType has been provided, but no accompanying amount received.");
    entry.m_powerUpType = type;
    entry.m_powerUpCount = modifier.GetPowerUpRewardAmount();
}

void UpdatePaymentMethod(StoreEntry& entry, const ItemModifier& modifier) {
    const PaymentMethod method = modifier.GetPaymentMethod();
    const std::span<const int> prices = modifier.GetPaymentStoreCosts();
    if (method == PaymentMethod::None || StoreContent::OneShot_CheckOneShotPurchased(&entry)) return;
    if (prices.empty())
        return QVOutput::LogError("Payment method has been provided, but no accompanying costs received.");
    const bool inCards = method == PaymentMethod::CharacterCards;
    // Ignore new prices in character cards if the server hasn't sent a character id for each price.
    if (inCards && modifier.CharacterCostIDModifiers().size() != prices.size()) return;

    entry.m_payment = entry.m_paymentBack = method;
    entry.m_cost.resize(prices.size());
    for (std::size_t i = 0; i < prices.size(); ++i) {
        StoreEntry::Cost& cost = entry.m_cost[i];
        if (inCards) {
            Replace(cost.m_baseCharacterCardCost, cost.m_playerCharacterCardCost, prices[i], modifier);
            cost.m_characterCardID = modifier.CharacterCostIDModifiers()[i];
        } else {
            Replace(cost.m_baseCost, cost.m_playerCost, prices[i], modifier);
        }
    }
}

void UpdateStoreEntryWithItemModifier(StoreEntry& entry, const ItemModifier& modifier) {
    entry.Set(StoreEntry::State::OnSale, modifier.OnSale());
    entry.Set(StoreEntry::State::Hidden, modifier.HideInStore());
    if (!UpdateCharacterReward(entry, modifier) && !UpdateCurrencyRewards(entry, modifier))
        UpdatePowerUpReward(entry, modifier);
    UpdatePaymentMethod(entry, modifier);
    entry.m_offerSellText = LanguageUtils::PrepareIdentifier(modifier.StoreOfferLocID());
}

}

void StoreModifier::OnStart() {
    EventDispatch::RegisterInterest("OnStoreInitialised", this, &StoreModifier::ModifyStockList);
    EventDispatch::RegisterInterest("OnStoreEntryDefaultsUpdated", this, &StoreModifier::ChangePrices);
    // Priority::Low: the StoreContent must add the event's own offers first.
    EventDispatch::RegisterInterest("EventAction", this, &StoreModifier::Event_EventAction,
                                    EventDispatch::Priority::Low);
}

void StoreModifier::Event_EventAction(const Event& event, Event::EventActions action) {
    const EventManager::Query all{.eventUniqueId = event.UniqueId(), .includeInactive = true, .includeCompleted = true};
    const bool hasModifiers = !EventManager::GetEffectsOfType<ItemModifier>(all).empty() ||
                              EventManager::GetEffectOfType<GlobalModifier>(all);
    // True if price modifiers of this live event may have been removed, so that prices must go back to normal. A change
    // of the event's status removes no modifiers.
    const bool mayHaveLostSome = m_needed && action != Event::EventActions::ChangedStatus;
    if (!hasModifiers && !mayHaveLostSome) return;
    m_needed = true;
    ChangePrices();
}

void StoreModifier::ChangePrices() const {
    ModifyStockList();
    EventDispatch::GenerateEvent("RequestStoreRefresh");
}

void StoreModifier::ModifyStockList() const {
    if (!m_needed || !StoreContent::StoreInitialised()) return;
    const GlobalModifier* global = EventManager::GetEffectOfType<GlobalModifier>();
    for (StoreEntry* entry : StoreContent::StockList()) {
        entry->ResetToDefaults();
        if (global) UpdateStoreEntryWithGlobalModifier(*entry, *global);
    }
    for (const ItemModifier* modifier : EventManager::GetEffectsOfType<ItemModifier>()) {
        const std::string id = modifier->StoreID();
        for (StoreEntry* entry : StoreContent::StockList())
            if (entry->m_identifier == id) UpdateStoreEntryWithItemModifier(*entry, *modifier);
    }
}
