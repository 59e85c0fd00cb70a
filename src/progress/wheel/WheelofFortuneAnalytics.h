#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/text/Date.h"

class ActiveProperties;
struct StoreEntry;

// Counts the spins of the wheel of fortune and what they have won, for the analytics. Lives in the global scene.
class WheelofFortuneAnalytics : public MonoSingleton<WheelofFortuneAnalytics> {
public:
    ENUMERATION(PrizeType, NONE, Normal, Jackpot, FakeJackpot) // FakeJackpot: a large amount of a normal prize
    ENUMERATION(Actions, FreeSpin, PaidSpin, Leave)            // what a player can do first on the wheel's page

    int TotalSpins() const { return m_spinsTotal; }
    bool WasLastSpinFree() const { return m_WasLastSpinFree; }

    void Visit() { m_firstActionDone = false; }
    void FirstAction(Actions) { m_firstActionDone = true; }
    void IncreaseSpinsTotal() { ++m_spinsTotal; }
    void UsedFreeSpin();
    void PaidForSpin();
    void NormalPrizeWon(const StoreEntry& prize, PrizeType type);
    void JackpotWon(const StoreEntry& prize, PrizeType type);
    void ResetLastPrizeWon();
    void GetToday(); // sets the date of these counters to today

protected:
    void OnCreate() override;

private:
    static constexpr std::string_view noPrize = "NO PRIZE SET";
    static const std::pair<std::string_view, int WheelofFortuneAnalytics::*> s_savedCounters[8];

    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    // The counters for today are never reset.
    int m_timesNormalPrizeWonTotal = 0, m_timesNormalPrizeWonToday = 0;
    int m_timesJackpotPrizeWonTotal = 0, m_timesJackpotPrizeWonToday = 0;
    int m_paidSpinsTotal = 0, m_paidSpinsToday = 0, m_freeSpinsTakenTotal = 0, m_spinsTotal = 0;
    std::string m_lastPrizeWon{noPrize};
    PrizeType m_lastPrizeType = PrizeType::NONE;
    DateTime m_analyticsLoggedDate;
    bool m_firstActionDone = false, m_WasLastSpinFree = true;

    DESCRIBE(WheelofFortuneAnalytics, MonoSingleton<WheelofFortuneAnalytics>)
};
