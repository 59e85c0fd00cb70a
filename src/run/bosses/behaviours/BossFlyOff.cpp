/*
 * Takes the boss to a waiting point, plays the fly-off clip and then sends the boss towards the
 * sky. PerformBehaviour leads, while PlaySFX runs beside it, so the sound has its own trigger.
 * Both triggers are distances that the boss must cover, not seconds on a clock.
 */
#include "run/bosses/behaviours/BossFlyOff.h"
#include "run/bosses/BossMovementController.h"
#include "run/bosses/BossPace.h"
#include "run/bosses/looks/BossAnimationController.h"
#include "run/bosses/looks/BossAudioController.h"
#include "run/cameras/CameraWobble.h"

REGISTER_TYPE(BossFlyOff);

Routine BossFlyOff::PerformBehaviour() {
    const Vector3 waitingPoint = Direction::up * m_preEscapeYDistanceFromSpline;
    Movement().MoveToDestination({.destination = waitingPoint,
                                  .duration = 1,
                                  .moveWithTracker = true,
                                  .splineDistanceFromZolt = m_escapeDistanceFromZolt},
                                 m_enableBossDrift, /*snapToDestination=*/false);
    StartRoutine(PlaySFX());
    co_await UntilTravelled(Movement().SplineDistanceTravelled() +
                            BossPace::DistanceOf(m_preEscapeAnimationTriggerTime));

    Animation().PlayAnimation(BossAnim::FlyOff);
    // The length is 0 if the clip is missing, and the wobble then follows at once.
    if (const float length = Animation().GetCharacterAnimationLength(BossAnim::FlyOff); length > 0)
        co_await Seconds(length);
    CameraWobble::WobbleCamera(m_cameraWobbleIntensity);
    // A missing tracker means that BossAttack now moves the boss. Don't fly away then.
    if (m_escapeCurve.EndTime() < 0 || !Movement().GetTracker()) co_return;
    const float share = m_escapeCurve.Evaluate(m_escapeCurve.EndTime());
    // With a share of 0.5, a waiting height of 1.3 and a destination height of 10, the boss flies
    // to a height of 5.65.
    Movement().MoveToDestination(Lerp(waitingPoint, m_escapeDestination, share), /*useDrift=*/false);
}

Routine BossFlyOff::PlaySFX() {
    co_await UntilTravelled(Movement().SplineDistanceTravelled() + BossPace::DistanceOf(m_escapeSFXTriggerTime));
    Sounds().PlayFlyOffSFX();
}
