#pragma once
#include "common/messages/schema/RunEffectMessages.h"
#include "common/time/DailyReset.h"
#include "core/Engine.h"

using GameServerAPI::ExtraCardDrops;

// Limits how many cards the player can find each day during a live event, unless the player buys extra runs. Owned by
// the CharacterCardSystem.
class CharacterCardDailyLimits {
public:
    void Initialise(int dailyCollectionCap, std::vector<ExtraCardDrops> runCosts);
    // Resets the daily counts after midnight UTC. Returns true if they have been reset.
    bool BeginDayIfDue();
    // Updates the return value of MetDailyLimit(). Don't call this for each found card: a player who reaches the limit
    // may still find cards until the run ends.
    void CheckDailyLimit();

    void CountCardsCollected(int count);
    int CardCollectionLimit() const { return m_dayLimit; } // below 1: no cap
    bool MetDailyLimit() const { return m_dayLimit > 0 && m_metDailyLimit; }

    // Returns nullopt if the player has used all extra runs of the day.
    std::optional<ExtraCardDrops> GetNextExtraRunCost() const;
    int ExtraRuns() const { return m_extraRuns; }
    void PurchaseExtraCardsRun() { m_hasExtraRun = m_needsReserialize = true; }
    bool HasExtraRun() const { return m_hasExtraRun; }
    void AllowExtraRunWithoutCards() { m_runWithoutCards = true; }
    bool RunWithoutCards() const { return m_runWithoutCards; }
    void RunStarted();
    void RunEnded();

    bool RequiresReserialize() const { return m_needsReserialize; } // true if there are changes since the last save

    // Converts the time of the next reset to text for the save. Called by JSONRecord.
    void OnBeforeWriting();
    void OnAfterReading();

private:
    void ResetDailyLimits();

    int m_cardsCollected = 0, m_extraRuns = 0, m_dayLimit = 0;
    std::string m_resetTime;
    bool m_hasExtraRun = false; // true from the purchase of an extra run until that run ends

    DailyReset m_reset;
    std::vector<ExtraCardDrops> m_extraRunCosts;
    bool m_metDailyLimit = false, m_runWithoutCards = false, m_needsReserialize = true;

    DESCRIBE(CharacterCardDailyLimits, void, m_cardsCollected, m_extraRuns, m_dayLimit, m_resetTime, m_hasExtraRun)
};

struct CharacterCardSystemSaveData {
    CharacterCardDailyLimits m_dailyLimits;

    DESCRIBE(CharacterCardSystemSaveData, void, m_dailyLimits)
};
