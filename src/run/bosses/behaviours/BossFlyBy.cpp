#include "run/bosses/behaviours/BossFlyBy.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/bosses/BossMovementController.h"
#include "run/bosses/BossPace.h"
#include "run/bosses/looks/BossAnimationController.h"
#include "run/bosses/looks/BossAudioController.h"

REGISTER_TYPE(BossFlyBy);

Routine BossFlyBy::PerformBehaviour() {
    const Vector3 start = m_flybyStartInZoltLocalSpace, end = m_flybyEndInZoltLocalSpace;
    Movement().MoveToDestination({.destination = start, .moveWithTracker = true, .lane = Track::Lane::Left},
                                 m_enableBossDrift, /*snapToDestination=*/true);
    co_await NextFrame();
    Movement().SetOrientation(end - start, /*trackerSpace=*/true);

    // Calculate how long this phase really lasts, because a fast runner finishes the phase sooner.
    const float secondsLeft = BossPace::SecondsOf(BossBattleSystem::CurrentPhase()->duration);
    // Speed up the boss's flight if the flight would last longer than the phase.
    const float haste = std::max(m_flybyProgressCurve.EndTime() / secondsLeft, 1.0f);

    bool hasShown = false, hasTaunted = false;
    for (float time = 0; time <= m_flybyProgressCurve.EndTime(); time += Clock::FrameTime() * haste) {
        if (time > m_flybyAnimTriggerTime && !std::exchange(hasShown, true))
            Animation().PlayAnimation(BossAnim::Flyby, haste);
        if (time > m_flybySFXTriggerTime && !std::exchange(hasTaunted, true)) Sounds().PlayIntroTauntSFX();
        Movement().MoveToDestination(Lerp(start, end, m_flybyProgressCurve.Evaluate(time)), m_enableBossDrift);
        co_await NextFrame();
    }
}
