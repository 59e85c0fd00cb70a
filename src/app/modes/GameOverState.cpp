#include "app/modes/GameOverState.h"
#include "app/modes/GameState.h"
#include "common/events/EventDispatch.h"
#include "core/routines/QVCoroutine.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "progress/liveevents/effects/EventEffectCompletedEventRewards.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/player/Respawn.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/revive/Revives.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/server/VriskServer.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/MenuStack.h"

namespace {

using Stat = PlayerStats::StatNames;
enum class Revive { Video, Paid, Free };

// The analytics events for revives in a new player's second and third runs.
constexpr struct {
    Revive revive;
    int run;
    const char *step, *code, *phase;
} funnelSteps[] = {
    {Revive::Video, 2, "Video Revive used in second run", "330", "Second run"},
    {Revive::Paid, 2, "Paid Revive used in second run", "340", "Second run"},
    {Revive::Video, 3, "Video Revive used in third run", "530", "Third run"},
    {Revive::Paid, 3, "Paid Revive used in third run", "540", "Third run"},
    {Revive::Free, 3, "Free Revive used in third run", "530", "Third run"},
};

void ReportRevive(Revive revive) {
    for (const auto& row : funnelSteps)
        if (row.revive == revive && row.run == PlayerStats::GetStat(Stat::NumberOfRuns_Total))
            GameAnalyticsCollector::FtueEvent(row.step, row.code, row.phase, 0, /*useRaceID=*/true);
}

bool ShowsRunSummary() {
    return ProcessManager::GetSystem<VriskServer>()->GetGameData().RunSummary().showInGameOverFlow &&
           CharacterCardSystem::Instance().HasCollectedCardsInRun();
}

}

GameOverState::GameOverState(std::vector<int> continueCost) : m_continueCost(std::move(continueCost)) {
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &GameOverState::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnContinueGameCancel", this, &GameOverState::Event_OnContinueGameCancel);
    EventDispatch::RegisterInterest("OnContinueGameOk", this, &GameOverState::Event_OnContinueGameOk);
    EventDispatch::RegisterInterest("VideoReviveRequested", this, &GameOverState::Event_VideoReviveRequested);
}

int GameOverState::GetCurrentContinueCost() const {
    return m_continueCost.at(std::min<std::size_t>(m_currentContinueCost, m_continueCost.size() - 1));
}

void GameOverState::TriggerGameOver(bool allowRespawn) {
    if (allowRespawn && !TutorialProgress::IsTrackTutorialEnabled() && Revives::OfRun().RunReviveAvailable())
        PromptToContinue();
    else EndGame();
}

void GameOverState::PromptToContinue() {
    m_VideoReviveRequested = false;
    PlayerStats::IncreaseStat(Stat::Deaths_Run, 1);
    Revives::OfRun().SetRevivesRequired(GetCurrentContinueCost());
    MenuStack::SetRequestPageEnum(MenuEnums::menu_revive_continue);
    AppModes::RequestMode(AppMode::PauseMenu);
}

void GameOverState::ContinueGame(bool freeRevive, bool adRevive) {
    AppModes::RequestMode(AppMode::Game);
    if (const Ref<ZoltSplineTracker> runner = Zolt::Tracker()) Resurrect(*runner, freeRevive);
    for (const Stat stat : {Stat::RevivesUsed_Total, Stat::RevivesUsed_Session, Stat::RevivesUsed_Run})
        PlayerStats::IncreaseStat(stat, 1);

    if (freeRevive) {
        PlayerStats::IncreaseStat(Stat::RevivesFreeUsed_Run, 1);
        if (adRevive) PlayerStats::IncreaseStat(Stat::VideoRevives_Run, 1);
        return;
    }
    PowerUpsInventory::ModifyPowerUpCount(PowerUpType::Respawn, Carousel::FrontCharacterID(), -GetCurrentContinueCost(),
                                          "ReviveUsed", "", false);
    ++m_currentContinueCost;
}

void GameOverState::EndGame() {
    if (!GameState::IsChanging() && AppModes::IsRacing()) QVCoroutine::Start(EndRun());
}

Routine GameOverState::EndRun() {
    if (ShowsRunSummary()) {
        MenuStack::SetRequestPageEnum(MenuEnums::menu_run_summary);
    } else {
        MenuStack::SetRequestPageEnum(MenuEnums::menu_animal_screen);
        m_isEndingRun = true;
        const Finally ended([this] { m_isEndingRun = false; });
        ZoneTransitionOverlay::TransitionIn();
        co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    }
    AppModes::RequestMode(AppMode::PauseMenu, true);
    EventDispatch::GenerateEvent("OnGameFinished");
}

void GameOverState::Event_OnNewGameStarted() {
    Revives::OfRun() = {};
    m_currentContinueCost = 0;
    m_VideoReviveRequested = false;
}

void GameOverState::Event_VideoReviveRequested(bool failed) {
    if (!failed) m_VideoReviveRequested = true;
}

void GameOverState::Event_OnContinueGameOk(bool freeRevive) {
    // If the player cancels a video and then pays, m_VideoReviveRequested is still true, but freeRevive is false.
    const bool byVideo = std::exchange(m_VideoReviveRequested, false) && freeRevive;
    ReportRevive(byVideo ? Revive::Video : freeRevive ? Revive::Free : Revive::Paid);
    ContinueGame(freeRevive, byVideo);
    Revives::OfRun().UpdateRunReviveAvailability();
}

void GameOverState::Event_OnContinueGameCancel() {
    m_VideoReviveRequested = false;
    if (!ProcessManager::GetSystem<DailyCollectibleSystem>()->IsRewardDue())
        return EventEffectCompletedEventRewards::ProvideAllRewards(MenuEnums::menu_empty,
                                                                   Bind<&GameOverState::EndGame>(this));

    // Open the page of the daily challenge, which gives the reward and then ends the run.
    MenuStack::SetRequestPageEnum(MenuEnums::menu_daily_challenge);
    AppModes::RequestMode(AppMode::PauseMenu);
    MenuStack::SetForcedPageTrue();
}
