#include "progress/characters/cards/CharacterCardDailyLimits.h"
#include "common/time/TimeValidation.h"
#include "core/time/TimeUtils.h"

namespace {
DateTime NextMidnight() { return TimeValidation::GetCurrentTimeUtc().Date().AddDays(1); }
}

void CharacterCardDailyLimits::Initialise(int dailyCollectionCap, std::vector<ExtraCardDrops> runCosts) {
    m_dayLimit = dailyCollectionCap;
    m_extraRunCosts = std::move(runCosts);
    if (m_dailyLimitResetTime.Date() == DateTime::Max().Date()) ResetDailyLimits();
    else CheckDailyLimit();
}

void CharacterCardDailyLimits::ResetDailyLimits() {
    m_dailyLimitResetTime = NextMidnight();
    m_cardsCollected = m_extraRuns = 0;
    m_hasExtraRun = m_metDailyLimit = false;
}

bool CharacterCardDailyLimits::BeginDayIfDue() {
    // A clock that is set back by a day and forth again begins none.
    m_dailyLimitResetTime =
        TimeValidation::Believable(m_dailyLimitResetTime, NextMidnight().AddDays(1), NextMidnight());
    if (TimeValidation::GetCurrentTimeUtc() <= m_dailyLimitResetTime) return false;
    ResetDailyLimits();
    return true;
}

void CharacterCardDailyLimits::CheckDailyLimit() {
    if (!BeginDayIfDue() && m_dayLimit > 0 && m_cardsCollected > m_dayLimit) m_metDailyLimit = true;
}

std::optional<ExtraCardDrops> CharacterCardDailyLimits::GetNextExtraRunCost() const {
    if (m_extraRuns < 0 || m_extraRuns >= std::ssize(m_extraRunCosts)) return {};
    return m_extraRunCosts[m_extraRuns];
}

void CharacterCardDailyLimits::OnBeforeWriting() { m_resetTime = TimeUtils::DateTimeToString(m_dailyLimitResetTime); }

// A time that cannot be read is long past.
void CharacterCardDailyLimits::OnAfterReading() {
    m_dailyLimitResetTime = TimeUtils::DateTimeFromString(m_resetTime).value_or(DateTime::Min());
}
