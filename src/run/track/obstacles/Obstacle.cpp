/*
 * Holds what the kinds of obstacle share: the ways past them, the spline they stand on and the
 * debris effect. Once Place has stored the spline, OnUpdate watches it and destroys the obstacle
 * when the spline is gone. Smash measures the obstacle, hides it and passes the measured box on to
 * the effect.
 */
#include "run/track/obstacles/Obstacle.h"
#include "run/effects/ParticlePlayer.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(Obstacle);

namespace {

constexpr Obstacle::GameplayType everyType =
    Obstacle::GameplayType::JumpOver | Obstacle::GameplayType::RollUnderOrThrough;

}

bool Obstacle::IsExactlyGameplayType(GameplayType types) const {
    return (types & everyType) == (m_gameplayTypes & everyType);
}

bool Obstacle::SupportsGameplayType(GameplayType types) const {
    // An obstacle with both flags (3) is no exact match for JumpOver (1), but HasFlag finds the
    // flag, so the answer is true.
    return IsExactlyGameplayType(types) || HasFlag(m_gameplayTypes, types);
}

bool Obstacle::IsEveryGameplayType(GameplayType types) { return (types & everyType) == everyType; }

void Obstacle::Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) {
    Hazard::Place(onDestroy, track, spline);
    m_currentSpline = spline;
    m_isPlaced = true;
}

void Obstacle::OnUpdate() {
    Hazard::OnUpdate();
    // The spline is also null before Place. Without m_isPlaced, an obstacle that is still waiting
    // to be placed would destroy itself.
    if (m_isPlaced && !m_currentSpline) DestroySelf();
}

void Obstacle::Smash(const ZoltSplineTracker& runner, bool skipEffects) {
    // Stays empty if there are no colliders, and then no effect is shown.
    std::optional<Bounds> room;
    for (const Ref<Collider>& collider : GetObject().FindAllBelow<Collider>()) {
        if (room) room->Include(collider->WorldBounds());
        else room = collider->WorldBounds();
    }
    Deactivate();
    if (room && !skipEffects) FireVriskingParticleFX(*room, runner.IdealPosition().Orientation());
}

// A box of size (4, 2, 1) and a heading turned 90 degrees about the vertical give the effect a
// scale of (1, 2, 4).
void Obstacle::FireVriskingParticleFX(const Bounds& room, const Quaternion& heading) const {
    const Ref<SpawnPool> pool = SpawnPool::Named("EnemySupportEffects");
    if (!m_vriskingDeathParticleFX || !pool || room.extents == Vector3(0)) return;
    const Ref<Object> effect = pool->Spawn(m_vriskingDeathParticleFX->GetObject(), room.centre, heading);
    if (!effect) return;

    // Scale the effect to the size of `room`, the obstacle's bounding box. The box is in world axes, so convert its
    // size to the effect's own axes.
    effect->SetLocalScale(glm::abs(glm::inverse(heading) * room.Size()));
    ParticlePlayer::Play(effect->Find<ParticleEffect>());
    // The delay covers the emission plus the life of the last particle, so the effect isn't cut
    // off.
    pool->Return(effect, m_vriskingDeathParticleFX->Duration() + m_vriskingDeathParticleFX->Lifetime());
}
