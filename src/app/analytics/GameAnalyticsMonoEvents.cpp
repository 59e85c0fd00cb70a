#include "app/analytics/GameAnalyticsMonoEvents.h"

#include "common/Quitting.h"
#include "common/events/EventDispatch.h"
#include "core/systems/ProcessManager.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/stats/PlayerStats.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/Sessions.h"
#include "services/analytics/library/Analytics.h"

REGISTER_TYPE(GameAnalyticsMonoEvents);

namespace {

using GameServerAPI::AnalyticsCategory;

constexpr struct {
    int run;
    std::string_view step, code, phase;
} firstRuns[] = {
    {1, "First run finished", "150", "First run"},
    {2, "Second run finished", "350", "Second run"},
    {3, "Third run finished", "550", "Third run"},
};

}

void GameAnalyticsMonoEvents::OnCreate() {
    using Self = GameAnalyticsMonoEvents;
    using enum EventDispatch::Priority;
    EventDispatch::RegisterInterest("OnAllAssetsLoaded", this, &Self::Event_OnAllAssetsLoaded);
    EventDispatch::RegisterInterest("AgeConfirmed", this, &Self::Event_AgeConfirmed);
    EventDispatch::RegisterInterest("AgeSetAtBoot", this, &Self::Event_AgeSetAtBoot, Lowest);
    EventDispatch::RegisterInterest("StartGameState", this, &Self::Event_StartGameState);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &Self::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnBossBattleStart", this, &Self::Event_OnBossBattleStart);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &Self::Event_OnSpringEnd);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &Self::Event_OnZoltDeath);
    // After the score and the statistics have their last word.
    EventDispatch::RegisterInterest("OnGameFinished", this, &Self::Event_OnGameFinished, Lowest);
}

void GameAnalyticsMonoEvents::OnStart() { HearQuitLast(); }

// The application

// After those who still have things to report, such as the run that is given up.
void GameAnalyticsMonoEvents::HearQuitLast() {
    const auto onQuit = Bind<&GameAnalyticsMonoEvents::OnApplicationQuit>(this);
    Quitting::UnregisterForApplicationQuit(onQuit);
    Quitting::RegisterForApplicationQuit(onQuit);
}

void GameAnalyticsMonoEvents::OnApplicationQuit() {
    Sessions::SessionEnded();
    Analytics::Shutdown();
}

void GameAnalyticsMonoEvents::OnPause(bool paused) {
    if (!paused) Sessions::SessionResumed();
    Analytics::ApplicationPause(paused);
}

void GameAnalyticsMonoEvents::Event_OnAllAssetsLoaded() { Shared<Facts>().loadTimeInSeconds = int(Clock::RealTime()); }

void GameAnalyticsMonoEvents::Event_AgeConfirmed() { AppsFlyerAnalyticsCollector::ZqPlayerStateEvent(); }

void GameAnalyticsMonoEvents::Event_AgeSetAtBoot(int) { AppsFlyerAnalyticsCollector::AfLoginEvent(); }

void GameAnalyticsMonoEvents::Event_StartGameState(AppMode) {
    if (!std::exchange(m_hasBooted, true)) {
        GameAnalyticsCollector::LoadingTimeEvent("Boot", int(std::nearbyint(Clock::RealTime() * 1000)));
        HearQuitLast();
    }
    Analytics::ProcessManualQueue(int(AnalyticsCategory::AdOpportunity));
    Analytics::ProcessManualQueue(int(AnalyticsCategory::UIButton));
}

// A run

void GameAnalyticsMonoEvents::Event_OnNewGameStarted() {
    Shared<Facts>().trackSection = 1;
    Shared<Facts>().lastDeathReason.clear();
    m_incrementTrackSection = true;
}

void GameAnalyticsMonoEvents::Event_OnBossBattleStart() {
    ++Shared<Facts>().trackSection;
    m_incrementTrackSection = false;
}

void GameAnalyticsMonoEvents::Event_OnSpringEnd() {
    if (m_incrementTrackSection) ++Shared<Facts>().trackSection;
    m_incrementTrackSection = true;
}

void GameAnalyticsMonoEvents::Event_OnZoltDeath(std::string_view reason) {
    Shared<Facts>().lastDeathReason = reason;
    GameAnalyticsCollector::RunDeathEvent(reason);
}

void GameAnalyticsMonoEvents::Event_OnGameFinished() {
    GameAnalyticsCollector::AnimalCollectedEvents();
    GameAnalyticsCollector::SendGrizmekDefeatedEvents();
    GameAnalyticsCollector::RunEndEvent();
    for (const auto& [run, step, code, phase] : firstRuns)
        if (run == PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total))
            GameAnalyticsCollector::FtueEvent(step, code, phase, 0, /*useRaceID=*/true);
    AppsFlyerAnalyticsCollector::ZqPveRunEndEvent("completed");
}
