/*
 * Flies the boss through its entrance in one routine. It snaps the boss to the start point, turns
 * it along the line to the end point, and then sets a new position every frame, with one animation
 * and one taunt on the way.
 */
#include "run/bosses/behaviours/BossFlyBy.h"
#include "run/bosses/BossMovementController.h"
#include "run/bosses/looks/BossAnimationController.h"
#include "run/bosses/looks/BossAudioController.h"

REGISTER_TYPE(BossFlyBy);

Routine BossFlyBy::PerformBehaviour() {
    const Vector3 start = m_flybyStartInZoltLocalSpace, end = m_flybyEndInZoltLocalSpace;
    Movement().MoveToDestination({.destination = start, .moveWithTracker = true, .lane = Track::Lane::Left},
                                 m_enableBossDrift, /*snapToDestination=*/true);
    co_await NextFrame();
    Movement().SetOrientation(end - start, /*trackerSpace=*/true);

    bool hasShown = false, hasTaunted = false;
    for (float time = 0; time <= m_flybyProgressCurve.EndTime(); time += Clock::FrameTime()) {
        // std::exchange marks the clip as played, so later frames skip it.
        if (time > m_flybyAnimTriggerTime && !std::exchange(hasShown, true)) Animation().PlayAnimation(BossAnim::Flyby);
        if (time > m_flybySFXTriggerTime && !std::exchange(hasTaunted, true)) Sounds().PlayIntroTauntSFX();
        Movement().MoveToDestination(Lerp(start, end, m_flybyProgressCurve.Evaluate(time)), m_enableBossDrift);
        co_await NextFrame();
    }
}
