#pragma once
#include "common/messages/schema/RunEffectMessages.h"
#include "common/time/DailyReset.h"
#include "core/Engine.h"

using GameServerAPI::ExtraCardDrops;

// Counts the cards of one day against the cap of a live event, and the runs with cards that are bought beyond it. The
// day ends at midnight UTC, by the trusted clock. The CharacterCardSystem owns and saves it.
class CharacterCardDailyLimits {
public:
    void Initialise(int dailyCollectionCap, std::vector<ExtraCardDrops> runCosts);
    bool BeginDayIfDue();
    // Notes that the cap has been passed. So no run loses its cards midway.
    void CheckDailyLimit();

    void CountCardsCollected(int count) { m_cardsCollected = TruncateToInt(double(m_cardsCollected) + count); }
    int CardCollectionLimit() const { return m_dayLimit; } // below 1 there is no cap
    bool MetDailyLimit() const { return m_dayLimit > 0 && m_metDailyLimit; }

    // None when all of the day's have been used.
    std::optional<ExtraCardDrops> GetNextExtraRunCost() const;
    int ExtraRuns() const { return m_extraRuns; }
    void PurchaseExtraCardsRun() { m_hasExtraRun = true; }
    bool HasExtraRun() const { return m_hasExtraRun; }
    void AllowExtraRunWithoutCards() { m_runWithoutCards = true; }
    bool RunWithoutCards() const { return m_runWithoutCards; }
    void RunStarted() { m_extraRuns += m_hasExtraRun; }
    void RunEnded() { m_hasExtraRun = m_runWithoutCards = false; }

    // For JSONRecord.
    void OnBeforeWriting();
    void OnAfterReading();

private:
    void ResetDailyLimits();

    // Saved
    int m_cardsCollected = 0, m_extraRuns = 0, m_dayLimit = 0;
    std::string m_resetTime;
    bool m_hasExtraRun = false; // bought, and not yet over

    DailyReset m_reset;
    std::vector<ExtraCardDrops> m_extraRunCosts;
    bool m_metDailyLimit = false, m_runWithoutCards = false;

    DESCRIBE(CharacterCardDailyLimits, void, m_cardsCollected, m_extraRuns, m_dayLimit, m_resetTime, m_hasExtraRun)
};

// The card system's record in the save.
struct CharacterCardSystemSaveData {
    CharacterCardDailyLimits m_dailyLimits;

    DESCRIBE(CharacterCardSystemSaveData, void, m_dailyLimits)
};
