#include "run/player/Respawn.h"
#include "common/events/EventDispatch.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/Fader.h"
#include "run/enemies/Enemy.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "run/player/looks/ZoltAudioControl.h"
#include "run/powerups/monitors/VriskMonitor.h"
#include "run/statistics/PlayerStatsTracking.h"
#include "run/track/entities/TrackInfo.h"
#include "run/track/entities/TrackObject.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/segments/TrackSegment.h"

namespace {

constexpr float clearedBehind = 5, reach = 2;
constexpr float flashDuration = 0.2f;

void Flash() {
    const Ref<CameraTypeMain> camera = BehindCamera::GetMainCamera();
    if (const Ref<Fader> fader = camera ? camera->GetObject().FindBelow<Fader>() : nullptr) fader->Flash(flashDuration);
}

}

void RespawnInPlace(ZoltSplineTracker& runner, bool usedPowerUp, bool clearTrack) {
    Zolt::AnimationControl()->OnRespawn();
    if (usedPowerUp) {
        Zolt::AnimationControl()->TriggerRespawnPowerupEffect(false);
        PowerUpsInventory::ModifyPowerUpCount(PowerUpType::Respawn, Carousel::FrontCharacterID(), -1, "ReviveUsed", "",
                                              false);
        Zolt::AudioControl()->PlayRespawnSFX();
    }
    if (clearTrack) {
        ClearTrackForRespawn(runner);
        Flash();
    }
    if (runner.IsCurrentLaneAGap()) runner.TeleportToEndOfGap();
    runner.GetPhysics().OnRespawn();
    EventDispatch::GenerateEvent("OnZoltRespawn");
}

void Resurrect(ZoltSplineTracker& runner, bool freeRevive) {
    const Track::Lane lane = runner.GetLane();
    runner.SetTrackerOverGap(false);
    runner.SetTrackerOverSmallIsland(false);
    if (runner.IsDead()) runner.InternalMotionState().PopTopState();
    if (const Ref<TrackSegment> segment = runner.GetTrackSegmentForRevive()) runner.StandOn(*segment->MiddleSpline());

    Zolt::AnimationControl()->OnRespawn();
    Zolt::AnimationControl()->TriggerRespawnPowerupEffect(freeRevive);
    Zolt::AudioControl()->PlayRespawnSFX();
    if (BossBattleSystem::BattleInProgress()) ClearTrackForRespawn(runner);
    else EventDispatch::GenerateEvent("ReviveHeadStartActivated");

    Flash();
    runner.GetPhysics().OnRespawn();
    EventDispatch::GenerateEvent("OnZoltRespawn");
    EventDispatch::GenerateEvent("OnZoltResurrection");
    runner.Contacts().HitMissedSpring(lane);
}

void ClearTrackForRespawn(ZoltSplineTracker& runner) {
    using Kind = TrackEntity::Kind;
    const float here = runner.TrackPosition();
    // Clear hazards just behind the runner too, because a hazard passed in this frame can still be hit.
    const float behind = std::max(clearedBehind, Length(runner.LastMovement()) + reach);
    TrackInfo::Entities hazards;
    runner.GetTrack()->Info().EntitiesInRange(TrackEntity::AllHazards & ~Kind::GapEnemy, here - behind,
                                              here + runner.RespawnClearRange(), hazards);
    for (const TrackInfo::Entity& entity : hazards) {
        const auto* placed = dynamic_cast<const TrackObject*>(entity.get());
        if (!placed || !placed->GetObject() || !placed->IsValid()) continue;
        const Ref<Enemy> enemy = placed->EnemyComponent();
        if (enemy && HasFlag(enemy->Kind(), Kind::GapEnemy)) continue;

        if (VriskMonitor::IsVrisking()) PlayerStatsTracking::VriskThroughObstacle(*placed->GetObject());
        placed->GetObject()->Send("OnDeath", runner, true);
        if (enemy) EventDispatch::GenerateEvent("OnEnemyKilled", enemy, Enemy::Kill::Other);
    }
}
