#include "menus/results/GameOverScreen.h"
#include "common/audio/Audio.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/LanguageUtils.h"
#include "common/saves/PropertyStore.h"
#include "common/time/IndependantTimeDelta.h"
#include "common/ui/bindings/RefreshVriskPropertyBindings.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/layout/LayoutElement.h"
#include "menus/store/videos/RingsDoublerButtonContent.h"
#include "menus/triggers/MenuTriggers.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/rewards/StarRingsRewards.h"
#include "progress/stats/PlayerStats.h"
#include "progress/wallets/RingStorage.h"
#include "run/effects/ParticlePlayer.h"
#include "run/hud/score/HudContent_FriendDisplay.h"
#include "run/powerups/Boosters.h"
#include "run/score/ScoreTracker.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/QelboSDKEvent.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(GameOverScreen);

namespace {

constexpr std::string_view remindProperty = "LastRunRemindGPlus",
                           doublerPosition = "WatchedVideoAdToDoubleGoldRingsReward";

constexpr float pauseBetweenScoreTicks = 0.083f; // seconds

float CountingTime() { return IndependantTimeDelta::Delta() * GameOverScreen::DefaultSpeedfactor; }

void Play(Ref<SoundClip> sound, float pitch = 1) { Audio::PlayClip(sound, /*loop=*/false, pitch, /*volume=*/1); }

}

void GameOverScreen::OnStart() {
    MenuRoot::OnStart();
    s_instance = this;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnNewGameStarted", &GameOverScreen::Event_OnNewGameStarted);
    listen("OnTrackGenerationComplete", &GameOverScreen::Event_OnTrackGenerationComplete);
    listen("UpdateAdDoubleRings", &GameOverScreen::Event_UpdateAdDoubleRings);
    listen("OnGameDataSaveRequest", &GameOverScreen::Event_OnGameDataSaveRequest);
    LoadEvent::RegisterInterest(this, &GameOverScreen::Event_OnGameDataLoaded);
}

void GameOverScreen::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_lastRunRemindGPlus = properties.GetInt(remindProperty);
}

void GameOverScreen::Event_OnGameDataSaveRequest() { PropertyStore::Store(remindProperty, m_lastRunRemindGPlus); }

// Resets the page after a run, but not when the player comes back from the boosters' page.
void GameOverScreen::BeforeShow(const std::any&) {
    m_showMenuButtonsSpacer = m_requiresGameOverProcess;
    m_displayVisible = !m_displayVisible;
    m_totalsVisible = !m_totalsVisible;
    if (m_requiresGameOverProcess) ResetScoreDisplay();
    const bool ownsDoubler =
        PowerUpsInventory::GetPowerUpCount(PowerUpType::DoubleRing, Carousel::FrontCharacterID()) > 0;
    m_multiplierString = ownsDoubler ? "x4" : "x2";
    Boosters::KeepSelectedForNextRun();
    m_boostSlotsUsed = fmt::format("{}/{}", Boosters::GetNumberOfSelectedBoosters(), Boosters::BoostersSlots);
}

void GameOverScreen::AfterShow(const std::any&) {
    Play(m_audioPanelShown);
    AppsFlyerAnalyticsCollector::SetAdPosition(AppsFlyerAnalyticsCollector::AdPosition::GameOver);
    EventDispatch::GenerateEvent("GameOverFlowBegin");
    if (std::exchange(m_requiresGameOverProcess, false)) BeginResults();
    m_propertyBindingRefresh->Refresh();
    if (!MenuTriggers::Instance()->TrackResetInProgress()) MenuTriggers::Instance()->Trigger_TrackReset();
}

// If the numbers are still counting up, shows the final numbers at once.
void GameOverScreen::BeforeHide() {
    ShowRings(m_ringsDoubled ? 2 * m_runRings : m_runRings);
    if (!m_finished) ShowScore(ScoreTracker::CurrentScore());
}

void GameOverScreen::ResetScoreDisplay() {
    m_scoreText = m_boosterBounsText = "0";
    m_finished = m_ringsDoubled = m_newBestNotifShow = m_scoreBonusBoosterShow = false;
    m_multiplier = ScoreTracker::RunMultiplier();
    m_bestText = LanguageUtils::FormatNumber(ScoreTracker::HighScore());
    m_runRings = RingStorage::RunBankedRings();
    m_showBankingTip = PlayerStats::GetStat(PlayerStats::StatNames::SpringsPassed_Run) == 0;
    m_showRingsDoubler = m_runRings > 0;
    ReserveRoomForDoubledRings();
    ShowRings(m_runRings);
}

void GameOverScreen::BeginResults() {
    const Leaderboards::Entry* topFriend = HudContent_FriendDisplay::TopFriend();
    if (topFriend && topFriend->m_score < ScoreTracker::CurrentScore())
        StarRingsRewards::Reward(StarRingsRewards::Reason::FirstLeaderboard);
    if (ScoreTracker::HighScoreAchieved()) StarRingsRewards::Reward(StarRingsRewards::Reason::HighScore);
    StartWhileShown(CountUp());

    const int runs = PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total);
    if (runs == 2) GameAnalyticsCollector::FtueEvent("Results screen", "420", "Second results", 0, /*useRaceID=*/true);
    if (runs == 3) GameAnalyticsCollector::FtueEvent("Results screen", "620", "Third results", 0, /*useRaceID=*/true);
}

Routine GameOverScreen::CountUp() {
    for (float share = 0, nextTick = 0; !m_finished;) {
        co_await NextFrame();
        share += CountingTime();
        ShowScore(share >= 1 ? ScoreTracker::CurrentScore()
                             : std::int64_t(double(ScoreTracker::CurrentScore()) * share));
        if (share < nextTick) continue;
        nextTick = share + pauseBetweenScoreTicks * DefaultSpeedfactor;
        Play(m_audioCountingScore, 1 + Clamp01(share));
    }
    FadeIn();
}

// Called in each frame while the shown score rises to its final value. The bonus from a booster is counted last, and is
// also shown separately.
void GameOverScreen::ShowScore(std::int64_t score) {
    const std::int64_t bonus =
        std::max<std::int64_t>(score - (ScoreTracker::CurrentScore() - ScoreTracker::CurrentBoosterBonusScore()), 0);
    m_scoreText = LanguageUtils::FormatNumber(score);
    m_boosterBounsText = LanguageUtils::FormatNumber(bonus);
    if (bonus > 0 && !std::exchange(m_scoreBonusBoosterShow, true)) Play(m_audioBoosterScoreBonus);
    if (ScoreTracker::HighScoreAchieved() && !std::exchange(m_newBestNotifShow, true)) {
        EventDispatch::GenerateEvent("HighScoreAchieved");
        Play(m_audioHighScoreAchieved);
    }
    if (score < ScoreTracker::CurrentScore()) return;
    if (m_runRings > 0) PlayerStats::UpdateFinalScore(score);
    PropertyStore::SaveDelayed();
    m_finished = true;
}

void GameOverScreen::ShowRings(int rings) { m_ringTextKanvu->SetText(LanguageUtils::FormatNumber(rings)); }

void GameOverScreen::ReserveRoomForDoubledRings() {
    ShowRings(2 * m_runRings);
    m_ringTextKanvu->GetObject().Get<LayoutElement>().SetMinSize(Axis::Horizontal,
                                                                 m_ringTextKanvu->PreferredSize(Axis::Horizontal));
}

void GameOverScreen::Trigger_PressWatchAdButton() {
    if (m_ringsDoubled) return;
    QelboSDKEvent::AdTapped(doublerPosition);
    m_ringsDoublerButtonContent->Trigger_RewardedVideo(doublerPosition);
}

void GameOverScreen::Event_UpdateAdDoubleRings() {
    m_ringsDoubled = true;
    m_showRingsDoubler = false;
    if (IsShowing()) StartWhileShown(CountUpDoubledRings());
}

Routine GameOverScreen::CountUpDoubledRings() {
    ParticlePlayer::Play(m_particleDoubleRings, ParticlePlayer::Important::Yes);
    for (float time = 0; time < m_doubleRingsDelay; time += CountingTime()) co_await NextFrame();

    const float duration = std::min(m_maxRingCountUpDuration, m_maxTimeBetweenRingCountUp * float(m_runRings));
    const float tickInterval = std::max(m_minTimeBetweenAudioRingTicks, duration / float(m_runRings));
    for (float time = 0, nextTick = 0; time < duration; time += CountingTime()) {
        ShowRings(m_runRings + int(float(m_runRings) * time / duration));
        if (time >= nextTick) {
            Play(m_audioDoubleRingsTick);
            nextTick = time + tickInterval;
        }
        co_await NextFrame();
    }
    ShowRings(2 * m_runRings);
}

void GameOverScreen::Event_OnTrackGenerationComplete() {
    if (IsShowing()) FadeOut();
}

void GameOverScreen::FadeOut() {
    StartFade(m_endAplha, m_startAlpha);
    m_showMenuButtonsSpacer = false;
    Play(m_audioPanelShown);
}

void GameOverScreen::StartFade(float from, float to) {
    StopRoutine(m_fade);
    if (m_TargetImage) m_fade = StartWhileShown(Fade(from / 255, to / 255));
}

Routine GameOverScreen::Fade(float from, float to) {
    for (float time = 0; time < m_duration; time += Clock::FrameTime()) {
        m_TargetImage->SetAlpha(Lerp(from, to, time / m_duration));
        co_await NextFrame();
    }
    m_TargetImage->SetAlpha(to);
}

bool GameOverScreen::OnBackButton() {
    AdvanceMenu();
    return BackButtonHandler::BackButtonProcessed;
}

void GameOverScreen::AdvanceMenu() {
    MenuStack::MoveToPage(MenuEnums::menu_main_menu_interstitial, /*replaceCurrent=*/true);
}

void GameOverScreen::Trigger_MoveToBoosters() {
    MenuStack::MoveToPage(MenuEnums::menu_boosters, /*replaceCurrent=*/true);
}

void GameOverScreen::Trigger_RequestStartGame() {
    MenuTriggers::Instance()->Trigger_GameOverRestartGame();
    EventDispatch::GenerateEvent("GameOverFlowEnd");
}
