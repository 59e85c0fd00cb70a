#include "run/bosses/behaviours/BossBehaviour.h"
#include "run/bosses/BossMovementController.h"
#include "run/bosses/looks/BossAnimationController.h"
#include "run/bosses/looks/BossAudioController.h"
#include "run/bosses/looks/BossVisualController.h"

REGISTER_TYPE(BossBehaviour);

BossMovementController& BossBehaviour::Movement() const { return GetObject().Get<BossMovementController>(); }
BossAnimationController& BossBehaviour::Animation() const { return GetObject().Get<BossAnimationController>(); }
BossAudioController& BossBehaviour::Sounds() const { return GetObject().Get<BossAudioController>(); }
BossVisualController& BossBehaviour::Visuals() const { return GetObject().Get<BossVisualController>(); }

Routine BossBehaviour::UntilTravelled(float distance) {
    co_await Until([&] { return Movement().SplineDistanceTravelled() >= distance; });
}
