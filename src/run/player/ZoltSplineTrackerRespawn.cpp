// How the runner comes back: after a blow that a power-up has taken, and after a death.
#include "common/events/EventDispatch.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/PlayerStats.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/CameraTypeMain.h"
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
#include "run/track/objects/Spring.h"
#include "run/track/segments/TrackSegment.h"

namespace {

constexpr float clearedBehind = 5;
constexpr float flashDuration = 0.2f;

// From this segment on, along one of its two links.
Ref<TrackSegment> FirstWithLane(Ref<TrackSegment> segment, Track::Lane lane,
                                Ref<TrackSegment> (TrackSegment::*link)() const = &TrackSegment::NextSegment) {
    while (segment && segment->IsMissingLane(lane)) segment = (*segment.*link)();
    return segment;
}

}

void ZoltSplineTracker::TriggerRespawn(bool usedPowerUp, bool clearTrack) {
    Zolt::AnimationControl()->OnRespawn();
    if (usedPowerUp) {
        Zolt::AnimationControl()->TriggerRespawnPowerupEffect(false);
        PowerUpsInventory::ModifyPowerUpCount(PowerUpType::Respawn, Carousel::FrontCharacterID(), -1, "ReviveUsed", "",
                                              false);
        Zolt::AudioControl()->PlayRespawnSFX();
    }
    if (clearTrack) {
        ClearTrackForRespawn();
        FaderFlash();
    }
    if (IsCurrentLaneAGap()) TeleportToEndOfGap();
    GetPhysics().OnRespawn();
    EventDispatch::GenerateEvent("OnZoltRespawn");
}

void ZoltSplineTracker::Resurrect(bool freeRevive) {
    m_overGap = m_overSmallIsland = false;
    if (IsDead()) m_motionStateMachine.PopTopState();
    if (const Ref<TrackSegment> segment = GetTrackSegmentForRevive()) StandOn(*segment->MiddleSpline());

    Zolt::AnimationControl()->OnRespawn();
    Zolt::AnimationControl()->TriggerRespawnPowerupEffect(freeRevive);
    Zolt::AudioControl()->PlayRespawnSFX();
    if (BossBattleSystem::BattleInProgress()) ClearTrackForRespawn();
    else EventDispatch::GenerateEvent("ReviveHeadStartActivated");

    FaderFlash();
    GetPhysics().OnRespawn();
    EventDispatch::GenerateEvent("OnZoltRespawn");
    EventDispatch::GenerateEvent("OnZoltResurrection");
    if (const Ref<Spring> spring = std::exchange(m_missedSpring, nullptr)) HitSpring(*spring);
}

void ZoltSplineTracker::StandOn(Spline& lane) {
    SplineTracker& tracker = m_internalTracker.value();
    tracker.Start(GetObject().Position(), lane, tracker.TrackSpeed());
    tracker.RequestTeleport();
    GetPhysics().HaltZolt();
    m_trackPosition = Track::CalculateTrackPositionOfTracker(tracker);
    UpdateWorldWithDelta(GetObject().Position() - tracker.CurrentSplineTransform().Location());
    m_prevTransformPosition = GetObject().Position(); // he has touched nothing on the way
}

// Enemies that leap out of gaps stay.
void ZoltSplineTracker::ClearTrackForRespawn() {
    using Kind = TrackEntity::Kind;
    GetTrack()->Info().EntitiesInRange(TrackEntity::AllHazards & ~Kind::GapEnemy, m_trackPosition - clearedBehind,
                                       m_trackPosition + m_respawnClearRange, m_entityScratchList);
    for (const TrackInfo::Entity& entity : m_entityScratchList) {
        const auto* placed = dynamic_cast<const TrackObject*>(entity.get());
        if (!placed || !placed->GetObject() || !placed->IsValid()) continue;
        const Ref<Enemy> enemy = placed->EnemyComponent();
        if (enemy && HasFlag(enemy->Kind(), Kind::GapEnemy)) continue;

        if (VriskMonitor::IsVrisking()) PlayerStatsTracking::VriskThroughObstacle(*placed->GetObject());
        placed->GetObject()->Send("OnDeath", *this, true);
        if (enemy) EventDispatch::GenerateEvent("OnEnemyKilled", enemy, Enemy::Kill::Other);
    }
}

void ZoltSplineTracker::TeleportToEndOfGap() {
    if (!CurrentSpline()) return;
    if (const Ref<TrackSegment> ground = FirstWithLane(CurrentSegment(), GetLane())) {
        // His own lane: it is the one that is known to have ground there.
        m_internalTracker->Start(GetObject().Position(), ground->GetSpline(GetLane()), m_internalTracker->TrackSpeed());
        OnStrafe();
        m_internalTracker->RequestTeleport();
    }
    m_overGap = m_overSmallIsland = false;
}

bool ZoltSplineTracker::IsCurrentLaneAGap() const {
    const Ref<TrackSegment> segment = CurrentSegment();
    return segment && !IsSpringJumping() && segment->IsMissingLane(GetLane());
}

Ref<TrackSegment> ZoltSplineTracker::GetTrackSegmentForRevive() const {
    const Ref<TrackSegment> ahead = FirstWithLane(CurrentSegment(), Track::Lane::Middle);
    return ahead ? ahead : CurrentSegment();
}

Ref<TrackSegment> ZoltSplineTracker::GetTrackSegmentForReset() const {
    return FirstWithLane(CurrentSegment(), GetLane(), &TrackSegment::PreviousSegment);
}

bool ZoltSplineTracker::GapRespawnIsPermitted() const { return bool(GetTrackSegmentForRevive()); }

bool ZoltSplineTracker::IsReadyForVrisk() const {
    return GapRespawnIsPermitted() && CurrentState() && CurrentState()->IsReadyForVrisk();
}

void ZoltSplineTracker::FaderFlash() const {
    const Ref<CameraTypeMain> camera = BehindCamera::GetMainCamera();
    if (const Ref<Fader> fader = camera ? camera->GetObject().FindBelow<Fader>() : nullptr) fader->Flash(flashDuration);
}
