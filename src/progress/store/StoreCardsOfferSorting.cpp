#include "progress/store/StoreCardsOfferSorting.h"
#include "engine/text/Strings.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/store/StoreEntry.h"

namespace {

bool IsCharacterCardsStoreEntry(const StoreEntry& entry) {
    return entry.m_type == StoreEntryType::CharacterCards && !entry.m_character.empty();
}

bool IsPriorityOffer(const StoreEntry& offer) {
    return !offer.m_displayIfCharacterUnlocked.has_value() && !offer.m_displayIfEnoughToUnlockCharacter.has_value();
}

bool IsUnlock(const StoreEntry& offer) {
    return !CharacterState::CharacterUnlocked(offer.m_character) &&
           CharacterCardSystem::Instance().CardsWillUnlockCharacter(offer.m_character,
                                                                    offer.m_awards.m_playerCharacterCards);
}

// Returns the sort key of an offer. Offers with a lower key come first.
auto Rank(const StoreEntry& offer) {
    const int subList = IsPriorityOffer(offer) ? 0 : IsUnlock(offer) ? 2 : 1;
    const bool special = offer.m_state == StoreEntry::State::OnSale || !IsBlank(offer.m_offerSellText);
    return std::tuple(subList, !special, offer.CostAt(0).m_playerCost);
}

}

bool StoreCardsOfferSorting::operator()(const StoreEntry* first, const StoreEntry* second) const {
    if (!IsCharacterCardsStoreEntry(*first)) return false;
    if (!IsCharacterCardsStoreEntry(*second)) return true;
    if (Rank(*first) != Rank(*second)) return Rank(*first) < Rank(*second);
    CharacterCardSystem& cards = CharacterCardSystem::Instance();
    return cards.CompareRarity(cards.GetCharacterRarity(first->m_character),
                               cards.GetCharacterRarity(second->m_character)) > 0;
}
