#include "run/hud/score/HudContent_FriendDisplay.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "core/logging/QVOutput.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/bosses/BossPhases.h"
#include "run/score/LeaderboardDummyDataSO.h"
#include "run/score/ScoreTracker.h"
#include "services/tuning/RunTuning.h"

REGISTER_TYPE(HudContent_FriendDisplay);

namespace {

constexpr float gamePlayModeDelay = 0.5f;

std::int64_t LeadOf(const Leaderboards::Entry& rival) { return rival.m_score - ScoreTracker::CurrentScore(); }

std::int64_t ShareOf(std::int64_t score, const Curve& share) {
    return TruncateToInt<std::int64_t>(float(score) * share.Evaluate(float(score)));
}

}

void HudContent_FriendDisplay::OnStart() {
    using Self = HudContent_FriendDisplay;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnNewGameHudShown", &Self::Event_OnNewGameHudShown);
    listen("OnContinueGameOk", &Self::Event_OnContinueGameOk);
    listen("OnGameResume", &Self::ReInitializeHUD);
    listen("OnZoltDeath", &Self::Event_OnZoltDeath);
    listen("PauseModeEnabled", &Self::TurnOffHUD);
    listen("ResetGameState", &Self::Event_ResetGameState);
}

const Leaderboards::Entry* HudContent_FriendDisplay::TopFriend() {
    return NotNull() && !Instance()->m_leaderboardEntries.empty() ? &Instance()->m_leaderboardEntries.front() : nullptr;
}

void HudContent_FriendDisplay::PopulateLeaderboardEntries() {
    EventDispatch::GenerateEvent("RequestLeaderboard", NameOf(Leaderboards::Types::zqHighestScore));
}

void HudContent_FriendDisplay::Event_OnNewGameHudShown() {
    m_forceHide_Boss = m_forceHide_BankingOrDancing = false;
    Initialise();
    ReInitializeHUD();
}

// Loads the leaderboard. It stays the same for the whole run.
void HudContent_FriendDisplay::Initialise() {
    m_leaderboardEntries.clear();
    if (m_leaderboardDummyData) m_leaderboardEntries = m_leaderboardDummyData->GenerateProcessedEntries();
    else
        QVOutput::LogWarning(
            "HudContent_FriendDisplay - leaderboardDummyData was not set, cannot display dummy friend scores in game");
}

void HudContent_FriendDisplay::ReInitializeHUD() {
    TurnOffHUD();
    m_currentFriend = nullptr;
    m_entriesLeft = int(std::ranges::count_if(m_leaderboardEntries,
                                              [](const Entry& entry) { return entry.m_valid && entry.m_score >= 0; }));
    StartRoutine(ChaseRivals());
}

void HudContent_FriendDisplay::TurnOffHUD() {
    StopRoutines();
    m_readyToDisplay = false;
    HideFriendScore();
}

Routine HudContent_FriendDisplay::ChaseRivals() {
    co_await Seconds(gamePlayModeDelay);
    while (const Entry* rival = FindNextFriendToDisplay()) {
        m_currentFriend = rival;
        co_await Until([&] { return IsClose(*rival) && CanShowScore(); });
        m_readyToDisplay = true;
        DisplayFriendScore();
        const bool countsDown = m_showing && RunTuning().FriendScoreHud().enableCountdown;
        for (; LeadOf(*rival) >= 0; co_await NextFrame())
            if (countsDown) m_scoreText->SetText(LanguageUtils::FormatNumber(LeadOf(*rival)));
        if (countsDown) m_scoreText->SetText("0");
        m_readyToDisplay = false;
        HideFriendScore();
        co_await Seconds(m_switchingTime);
    }
    m_currentFriend = nullptr;
}

// Returns the next rival. Skips rivals who are already beaten or whose lead is too small.
const Leaderboards::Entry* HudContent_FriendDisplay::FindNextFriendToDisplay() {
    const std::int64_t leastLead = std::max<std::int64_t>(ShareOf(ScoreTracker::CurrentScore(), m_scoreBeatenCurve), 0);
    while (m_entriesLeft > 0) {
        const Entry& entry = m_leaderboardEntries[--m_entriesLeft];
        if (!entry.m_playersRank && LeadOf(entry) >= leastLead) return &entry;
    }
    return nullptr;
}

bool HudContent_FriendDisplay::IsClose(const Entry& rival) const {
    return LeadOf(rival) <= ShareOf(rival.m_score, m_scoreBeatenCurve2);
}

bool HudContent_FriendDisplay::CanShowScore() const {
    return !TutorialProgress::IsTrackTutorialEnabled() && !ForcedHidden();
}

void HudContent_FriendDisplay::OnBossBattlePhaseStart(int phase) {
    if (IsBossPhase(phase, BossPhaseType::Intro)) ForceHide(m_forceHide_Boss, true);
    if (IsBossPhase(phase, BossPhaseType::Finish)) ForceHide(m_forceHide_Boss, false);
}

void HudContent_FriendDisplay::ForceHide(bool& reason, bool hide) {
    reason = hide;
    if (!CanShowScore()) HideFriendScore();
    else if (m_readyToDisplay && !m_showing) DisplayFriendScore();
}

void HudContent_FriendDisplay::DisplayFriendScore() {
    if (!RunTuning().FriendScoreHud().enabled) return;
    m_scoreText->SetText(LanguageUtils::FormatNumber(m_currentFriend->m_score));
    m_avatar->SetTexture(m_currentFriend->m_avatar ? m_currentFriend->m_avatar : m_defaultFriendImage);
    m_displayTrigger->GetObject().SetActive(true);
    m_displayTrigger->SlideOn();
    m_showing = true;
}

void HudContent_FriendDisplay::HideFriendScore() {
    if (std::exchange(m_showing, false)) m_displayTrigger->SlideOff();
}
