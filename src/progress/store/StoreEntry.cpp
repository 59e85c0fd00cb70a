#include "progress/store/StoreEntry.h"
#include "progress/store/StoreContent.h"

void StoreEntry::Set(State flag, bool on) {
    m_state = on ? m_state | flag : m_state & ~flag;
    if (HasFlag(flag, State::Hidden)) m_hiddenByValidation.reset();
}

bool StoreEntry::IsSocialLink() const {
    return m_purchasedString.contains("STORE_RINGS_TWITTER_PURCHASED") ||
           m_purchasedString.contains("STORE_RINGS_FACEBOOK_PURCHASED");
}

const StoreEntry::Cost& StoreEntry::CostAt(int level) const {
    static const Cost none{.m_payment = PaymentMethod::Free};
    return level >= 0 && level < std::ssize(m_cost) ? m_cost[level] : none;
}

void StoreEntry::SetPrice(int price) {
    for (std::vector<Cost>* costs : {&m_cost, &m_defaults.m_cost}) {
        if (costs->empty()) costs->emplace_back();
        costs->front().m_baseCost = costs->front().m_playerCost = price;
    }
}

void StoreEntry::ResetToDefaults() {
    constexpr State kept = State::Purchased | State::Downloaded | State::Downloading | State::RewardedAd;
    const State state = (m_defaults.m_state & ~kept) | (m_state & kept);
    static_cast<StoreTerms&>(*this) = m_defaults;
    m_state = state;
    m_hiddenByValidation.reset();
    if (Has(State::Purchased)) m_payment = PaymentMethod::Free;

    if (m_type != StoreEntryType::Upgrade) return;
    if (const GameData_Character* character = StoreContent::FindCharacterData(m_character))
        StoreContent::SetupStoreEntryUpgradesForCharacter(*this, *character, m_powerUpType);
}
