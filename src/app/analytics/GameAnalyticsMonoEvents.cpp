#include "app/analytics/GameAnalyticsMonoEvents.h"
#include "common/Quitting.h"
#include "common/events/EventDispatch.h"
#include "common/ui/buttons/QVButton.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/animals/AnimalFriendData.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/animals/AnimalFriendStorage.h"
#include "progress/missions/MissionSystem.h"
#include "progress/stats/PlayerStats.h"
#include "run/enemies/Enemy.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/Guarded.h"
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

constexpr int SupportedMissionSlotCount = 2;
void CheckMissionSlots(std::string_view operation) {
    const Ref<MissionSystem> missions = ProcessManager::GetSystemSafe<MissionSystem>();
    if (missions && missions->GetSlotCount() != SupportedMissionSlotCount)
        QVOutput::LogError("GameAnalyticsCollector::{}() The analytics only support two missions but the mission "
                           "system supports a different number, please adjust the analytics to match.",
                           operation);
}

void AnimalCollectedEvents() {
    if (AnimalFriendManager::IsNull()) return;
    Guarded([] {
        const AnimalFriendManager& animals = *AnimalFriendManager::Instance();
        for (int index = 0; index < animals.AnimalFriendDataCount(); ++index) {
            const AnimalFriendData& kind = *animals.GetAnimalFriendDataByIndex(index);
            const IAnimalFriendStorageElement* freed = animals.Storage().GetAnimalFriendStorageElement(kind.Type());
            if (freed && freed->RunCount() != 0)
                GameAnalyticsCollector::AnimalCollectedEvent(kind.TypeName(), freed->RunCount(), freed->TotalCount());
        }
    });
}

void SendGrizmekDefeatedEvents() {
    for (const auto& [kind, count] : PlayerStats::GetCurrentStats().EnemiesDefeatedInRun)
        if (count > 0) GameAnalyticsCollector::GrizmekDefeatedEvent(NameOf(Enemy::Name(kind)), count);
}

void ReportRunEnd() {
    CheckMissionSlots("RunEndEvent");
    AnimalCollectedEvents();
    SendGrizmekDefeatedEvents();
    GameAnalyticsCollector::RunEndEvent();
}

}

void GameAnalyticsMonoEvents::OnCreate() {
    using Self = GameAnalyticsMonoEvents;
    using enum EventDispatch::Priority;
    QVButton::OnAnyPress().Add(&GameAnalyticsCollector::ButtonPressedEvent);
    EventDispatch::RegisterInterest("OnAllAssetsLoaded", this, &Self::Event_OnAllAssetsLoaded);
    EventDispatch::RegisterInterest("AgeConfirmed", this, &Self::Event_AgeConfirmed);
    EventDispatch::RegisterInterest("AgeSetAtBoot", this, &Self::Event_AgeSetAtBoot, Lowest);
    EventDispatch::RegisterInterest("StartGameState", this, &Self::Event_StartGameState);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &Self::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnBossBattleStart", this, &Self::Event_OnBossBattleStart);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &Self::Event_OnSpringEnd);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &Self::Event_OnZoltDeath);
    // Highest priority: report the run before other listeners pay out its rings and delete its data.
    EventDispatch::RegisterInterest("RunCancelled", this, &Self::Event_RunCancelled, Highest);
    // Lowest priority: report the run after other listeners have updated the score and the statistics.
    EventDispatch::RegisterInterest("OnGameFinished", this, &Self::Event_OnGameFinished, Lowest);
}

void GameAnalyticsMonoEvents::OnStart() { HearQuitLast(); }

// OnApplicationQuit shuts the analytics down. So it must be the last quit listener: the others may still report events.
void GameAnalyticsMonoEvents::HearQuitLast() {
    const auto onQuit = Bind<&GameAnalyticsMonoEvents::OnApplicationQuit>(this);
    Quitting::UnregisterForApplicationQuit(onQuit);
    Quitting::RegisterForApplicationQuit(onQuit);
}

void GameAnalyticsMonoEvents::OnApplicationQuit() {
    if (Sessions::SessionEnded()) AppsFlyerAnalyticsCollector::ZqSessionEndEvent(Sessions::GetSessionTotalSeconds());
    Analytics::Shutdown();
}

void GameAnalyticsMonoEvents::OnPause(bool paused) {
    if (!paused) Sessions::SessionResumed();
    Analytics::ApplicationPause(paused);
}

void GameAnalyticsMonoEvents::Event_OnAllAssetsLoaded() { m_loadTimeInSeconds = int(Clock::RealTime()); }

Routine GameAnalyticsMonoEvents::ReportPlayerState() {
    co_await Until([this] { return m_loadTimeInSeconds; });
    AppsFlyerAnalyticsCollector::ZqPlayerStateEvent(*m_loadTimeInSeconds);
}

void GameAnalyticsMonoEvents::Event_AgeSetAtBoot(int) { AppsFlyerAnalyticsCollector::AfLoginEvent(); }

void GameAnalyticsMonoEvents::Event_StartGameState(AppMode) {
    if (!std::exchange(m_hasBooted, true)) {
        GameAnalyticsCollector::LoadingTimeEvent("Boot", int(std::nearbyint(Clock::RealTime() * 1000)));
        HearQuitLast();
    }
    Analytics::ProcessManualQueue(int(AnalyticsCategory::AdOpportunity));
    Analytics::ProcessManualQueue(int(AnalyticsCategory::UIButton));
}

void GameAnalyticsMonoEvents::Event_OnNewGameStarted() {
    CheckMissionSlots("RunStartEvent");
    Shared<Section>().number = 1;
    m_incrementTrackSection = true;
}

void GameAnalyticsMonoEvents::Event_OnBossBattleStart() {
    ++Shared<Section>().number;
    m_incrementTrackSection = false;
}

void GameAnalyticsMonoEvents::Event_OnSpringEnd() {
    if (m_incrementTrackSection) ++Shared<Section>().number;
    m_incrementTrackSection = true;
}

void GameAnalyticsMonoEvents::Event_OnZoltDeath(std::string_view reason) {
    m_lastDeathReason = reason;
    GameAnalyticsCollector::RunDeathEvent(reason);
}

void GameAnalyticsMonoEvents::Event_OnGameFinished() {
    ReportRunEnd();
    for (const auto& [run, step, code, phase] : firstRuns)
        if (run == PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total))
            GameAnalyticsCollector::FtueEvent(step, code, phase, 0, /*useRaceID=*/true);
    AppsFlyerAnalyticsCollector::ZqPveRunEndEvent("completed", m_lastDeathReason);
}

void GameAnalyticsMonoEvents::Event_RunCancelled() const {
    ReportRunEnd();
    AppsFlyerAnalyticsCollector::ZqPveRunEndEvent("cancelled", m_lastDeathReason);
}
