#include "meta/tutorial/HudContent_TutorialGestures.h"
#include "app/modes/GameState.h"
#include "common/events/EventDispatch.h"
#include "meta/stats/PlayerStats.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/entities/TrackInfo.h"
#include "run/track/generation/TrackGenerator.h"

REGISTER_TYPE(HudContent_TutorialGestures);

void HudContent_TutorialGestures::OnStart() {
    EventDispatch::RegisterInterest("OnNewGameHudShown", this, &HudContent_TutorialGestures::Event_OnNewGameHudShown);
}

void HudContent_TutorialGestures::Event_OnNewGameHudShown() {
    StopRoutines();
    for (Hint& hint : m_hints) {
        hint.panel->SetActive(false);
        hint.given = false;
    }
    if (PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total) <= m_runsWithHints) StartRoutine(Teach());
}

Routine HudContent_TutorialGestures::Teach() {
    const double openingEnds = Clock::Time() + m_openingSeconds;
    m_hints.front().panel->SetActive(true);
    co_await Until([&] { return Clock::Time() >= openingEnds || FindDueHint(); });
    m_hints.front().panel->SetActive(false);

    while (!std::ranges::all_of(m_hints, &Hint::given)) {
        Hint* hint = nullptr;
        co_await Until([&] { return (hint = FindDueHint()) != nullptr; });
        hint->given = true;
        hint->panel->SetActive(true);
        co_await Seconds(m_secondsAhead);
        hint->panel->SetActive(false);
    }
}

bool HudContent_TutorialGestures::IsRunning() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    return GameState::InGame() && runner && runner->IsTrackerAvailable() && !runner->IsDead() &&
           !runner->IsSpringJumping() && !Zolt::IsBoosting();
}

// None is due while hazards of different kinds lie ahead: the answer to one might run him into the other.
HudContent_TutorialGestures::Hint* HudContent_TutorialGestures::FindDueHint() {
    if (!IsRunning()) return nullptr;
    const ZoltSplineTracker& runner = *Zolt::Tracker();
    const auto isAhead = [&](TrackEntity::Kind kinds, float seconds) {
        const float here = runner.TrackPosition();
        return runner.GetTrack()->Info().IsEntityInRange(kinds, here, here + runner.Speed() * seconds,
                                                         runner.GetLane());
    };
    for (Hint& hint : m_hints)
        if (!hint.given && isAhead(hint.hazards, m_secondsAhead) &&
            !isAhead(TrackEntity::AllHazards & ~hint.hazards, m_secondsAhead))
            return &hint;
    return nullptr;
}
