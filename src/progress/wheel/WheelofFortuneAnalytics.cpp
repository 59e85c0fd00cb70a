#include "progress/wheel/WheelofFortuneAnalytics.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"
#include "progress/store/StoreEntry.h"

REGISTER_TYPE(WheelofFortuneAnalytics);

namespace {
constexpr std::string_view prizeKey = "WOFLastPrizeWon", prizeTypeKey = "WOFLastPrizeWonType",
                           dateKey = "WOFDateOfLoggedAnalaytics";
}

const std::pair<std::string_view, int WheelofFortuneAnalytics::*> WheelofFortuneAnalytics::s_savedCounters[] = {
    {"WOFAmountOfNormalPrizesWonTotal", &WheelofFortuneAnalytics::m_timesNormalPrizeWonTotal},
    {"WOFAmountOfNormalPrizesWonToday", &WheelofFortuneAnalytics::m_timesNormalPrizeWonToday},
    {"WOFAmountOfJackpotPrizesWonTotal", &WheelofFortuneAnalytics::m_timesJackpotPrizeWonTotal},
    {"WOFAmountOfJackpotPrizesWonToday", &WheelofFortuneAnalytics::m_timesJackpotPrizeWonToday},
    {"WOFAmountOfPaidSpinsTotal", &WheelofFortuneAnalytics::m_paidSpinsTotal},
    {"WOFAmountOfPaidSpinsToday", &WheelofFortuneAnalytics::m_paidSpinsToday},
    {"WOFAmountOfFreeSpinsTaken", &WheelofFortuneAnalytics::m_freeSpinsTakenTotal},
    {"WOFSpinsTotal", &WheelofFortuneAnalytics::m_spinsTotal},
};

void WheelofFortuneAnalytics::OnCreate() {
    MonoSingleton::OnCreate();
    LoadEvent::RegisterRoot(this, &WheelofFortuneAnalytics::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this,
                                    &WheelofFortuneAnalytics::Event_OnGameDataSaveRequest);
}

void WheelofFortuneAnalytics::UsedFreeSpin() {
    FirstAction(Actions::FreeSpin);
    ++m_freeSpinsTakenTotal;
    m_WasLastSpinFree = true;
}

void WheelofFortuneAnalytics::PaidForSpin() {
    FirstAction(Actions::PaidSpin);
    ++m_paidSpinsTotal;
    ++m_paidSpinsToday;
    m_WasLastSpinFree = false;
}

void WheelofFortuneAnalytics::NormalPrizeWon(const StoreEntry& prize, PrizeType type) {
    ++m_timesNormalPrizeWonTotal;
    ++m_timesNormalPrizeWonToday;
    m_lastPrizeWon = prize.m_identifier;
    m_lastPrizeType = type;
}

void WheelofFortuneAnalytics::JackpotWon(const StoreEntry& prize, PrizeType type) {
    ++m_timesJackpotPrizeWonTotal;
    ++m_timesJackpotPrizeWonToday;
    m_lastPrizeWon = prize.m_identifier;
    m_lastPrizeType = type;
}

void WheelofFortuneAnalytics::ResetLastPrizeWon() {
    m_lastPrizeWon = noPrize;
    m_lastPrizeType = PrizeType::NONE;
}

void WheelofFortuneAnalytics::GetToday() { m_analyticsLoggedDate = TimeValidation::GetCurrentTimeLocal().Date(); }

void WheelofFortuneAnalytics::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    for (const auto& [key, counter] : s_savedCounters) this->*counter = properties.GetInt(key);
    ResetLastPrizeWon();
    if (properties.DoesPropertyExist(prizeKey)) {
        m_lastPrizeWon = properties.GetString(prizeKey);
        m_lastPrizeType = PrizeType(properties.GetInt(prizeTypeKey));
    }
    GetToday();
    if (const auto logged = properties.TryGetDateTime(dateKey)) m_analyticsLoggedDate = *logged;
}

void WheelofFortuneAnalytics::Event_OnGameDataSaveRequest() {
    for (const auto& [key, counter] : s_savedCounters) PropertyStore::Store(key, this->*counter);
    PropertyStore::Store(prizeKey, m_lastPrizeWon);
    PropertyStore::Store(prizeTypeKey, int(m_lastPrizeType));
    PropertyStore::Store(dateKey, Utilities::DateTimeToString(m_analyticsLoggedDate.Date()));
}
