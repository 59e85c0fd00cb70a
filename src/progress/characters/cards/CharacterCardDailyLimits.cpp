#include "progress/characters/cards/CharacterCardDailyLimits.h"
#include "core/time/TimeUtils.h"

void CharacterCardDailyLimits::Initialise(int dailyCollectionCap, std::vector<ExtraCardDrops> runCosts) {
    m_dayLimit = dailyCollectionCap;
    m_extraRunCosts = std::move(runCosts);
    m_needsReserialize = true;
    CheckDailyLimit();
}

bool CharacterCardDailyLimits::BeginDayIfDue() {
    if (!m_reset.IsDue()) return false;
    ResetDailyLimits();
    return true;
}

void CharacterCardDailyLimits::ResetDailyLimits() {
    m_cardsCollected = m_extraRuns = 0;
    m_hasExtraRun = m_metDailyLimit = false;
    m_needsReserialize = true;
}

void CharacterCardDailyLimits::CheckDailyLimit() {
    if (!BeginDayIfDue() && m_dayLimit > 0 && m_cardsCollected > m_dayLimit) m_metDailyLimit = true;
}

void CharacterCardDailyLimits::CountCardsCollected(int count) {
    m_cardsCollected = TruncateToInt(double(m_cardsCollected) + count);
    m_needsReserialize = true;
}

void CharacterCardDailyLimits::RunStarted() {
    if (!m_hasExtraRun) return;
    ++m_extraRuns;
    m_needsReserialize = true;
}

void CharacterCardDailyLimits::RunEnded() {
    m_hasExtraRun = m_runWithoutCards = false;
    m_needsReserialize = true;
}

std::optional<ExtraCardDrops> CharacterCardDailyLimits::GetNextExtraRunCost() const {
    if (m_extraRuns < 0 || m_extraRuns >= std::ssize(m_extraRunCosts)) return {};
    return m_extraRunCosts[m_extraRuns];
}

void CharacterCardDailyLimits::OnBeforeWriting() {
    m_resetTime = TimeUtils::DateTimeToString(m_reset.Time());
    m_needsReserialize = false;
}

// If the saved reset time can't be read, uses the earliest date. The reset is then overdue, so a new day begins.
void CharacterCardDailyLimits::OnAfterReading() {
    m_reset = DailyReset(TimeUtils::DateTimeFromString(m_resetTime).value_or(DateTime::Min()));
}
