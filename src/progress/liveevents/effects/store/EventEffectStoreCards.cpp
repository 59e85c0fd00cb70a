#include "progress/liveevents/effects/store/EventEffectStoreCards.h"
#include "common/localisation/LanguageUtils.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StoreUtils.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectStoreCards);

namespace {

void SetPayment(StoreEntry& entry, const GameServerAPI::EventEffectStoreCardsPayment& payment) {
    entry.m_payment = entry.m_paymentBack = payment.korvexPayment ? PaymentMethod::StarRings : PaymentMethod::Money;
    if (payment.korvexPayment) return entry.SetPrice(payment.korvexCost);
    const std::string product = payment.backendId.value_or("");
    entry.m_osStore = {payment.baseBackendId.value_or(product), product};
}

}

bool EventEffectStoreCards::CanEventProgressToNextState(EventStatus current, EventStatus) const {
    return current != EventStatus::Ongoing || !StoreUtils::IsStoreBusy();
}

void EventEffectStoreCards::OnParentEventAction(Event&, EventActions action) {
    if (action != EventActions::Initialised) return;
    m_storeEntryIdentifier =
        StoreContent::FormatIdentifier("EventEffectStoreCards_" + EffectNetworkData().uniqueId.value_or(""));
}

void EventEffectStoreCards::UpdateStoreEntry(StoreEntry& entry) const {
    const Message& offer = EffectNetworkData();
    // Set the identifier even if the offer isn't for this platform: the store needs it to find this entry at the next
    // update.
    entry.m_identifier = m_storeEntryIdentifier;
    if (!offer.paymentAndroid) {
        entry.m_supportedPlatforms = {};
        return entry.StoreDefaults();
    }

    SetPayment(entry, *offer.paymentAndroid);
    entry.m_group = StoreGroup::CharacterCardsStore;
    entry.m_type = StoreEntryType::CharacterCards;
    entry.m_supportedPlatforms |= StoreContent::GetCurrentPlatform();
    entry.m_state = offer.onSale ? StoreEntry::State::OnSale : StoreEntry::State{};

    const auto enabled = [](const GameServerAPI::DisplayRuleStoreCards& rule) { return rule.enabled; };
    entry.m_displayIfCharacterUnlocked = offer.displayRuleUnlocked.transform(enabled);
    entry.m_displayIfEnoughToUnlockCharacter = offer.displayRuleEnoughToUnlock.transform(enabled);
    entry.m_offerSellText = LanguageUtils::PrepareIdentifier(offer.storeOfferLocId.value_or(""));
    entry.m_character = CharacterCard();
    entry.m_awards.m_baseCharacterCards = entry.m_awards.m_playerCharacterCards = offer.awardAmount;
    entry.StoreDefaults();
}

}
