/*
 * Turns a live event's offer of character cards into a store entry priced in star rings, and keeps
 * the event from leaving Ongoing while the store is busy. The entry's identifier comes from
 * uniqueId alone, so two offers with the same uniqueId would share one.
 */
#include "online/liveevents/StoreEffects.h"
#include "common/localisation/LanguageUtils.h"
#include "meta/store/StoreContent.h"
#include "meta/store/StoreUtils.h"

std::string EventEffectStoreCards::StoreEntryIdentifier() const {
    return StoreContent::FormatIdentifier("EventEffectStoreCards_" + uniqueId);
}

void EventEffectStoreCards::UpdateStoreEntry(StoreEntry& entry) const {
    entry.m_identifier = StoreEntryIdentifier();
    entry.m_group = StoreGroup::CharacterCardsStore;
    entry.m_type = StoreEntryType::CharacterCards;
    // The platform is added to those the entry already has, which stay.
    entry.m_supportedPlatforms |= StoreContent::GetCurrentPlatform();
    entry.m_payment = entry.m_paymentBack = PaymentMethod::StarRings;
    entry.SetPrice(korvexCost);
    // Without a sale the empty state is written, so an OnSale left by an earlier update goes.
    entry.m_state = onSale ? StoreEntry::State::OnSale : StoreEntry::State{};
    entry.m_displayIfCharacterUnlocked = displayRuleUnlocked;
    entry.m_displayIfEnoughToUnlockCharacter = displayRuleEnoughToUnlock;
    entry.m_offerSellText = LanguageUtils::PrepareIdentifier(storeOfferLocID);
    entry.m_character = characterCard;
    entry.m_awards.m_baseCharacterCards = entry.m_awards.m_playerCharacterCards = awardAmount;
    entry.StoreDefaults();
}

bool EventEffectStoreCards::CanEventProgressToNextState(EventStatus current, EventStatus) const {
    // The store holds up only the step out of Ongoing; from other states the event moves on at
    // once.
    return current != EventStatus::Ongoing || !StoreUtils::IsStoreBusy();
}
