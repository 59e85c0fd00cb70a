/*
 * Decides how a crash into a wall ends, and fades out walls that the runner has passed. The
 * resolver looks at the runner's motion state and, for a jump or a lane change, asks its wall
 * whether the runner only clipped it. The wall answers by comparing positions in its own axes with
 * its collider's bounds. Fading runs separately in OnUpdate, for walls that have a fading
 * material.
 */
#include "run/track/obstacles/Wall.h"
#include "common/events/EventDispatch.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/collisions/CollisionResolver.h"
#include "run/player/states/air/MotionJumpState.h"
#include "run/player/states/ground/MotionGroundStrafeState.h"
#include "run/player/states/ground/MotionWallRunState.h"
#include "run/sound/HazardAudioControl.h"

REGISTER_TYPE(Wall);

namespace {

constexpr float runnerRadius = 0.4f, clippedHeight = 0.3f;
// A wall behind the runner fades out between the distances `fadeFrom` and `fadeTo`. At the distance `outOfView`, where
// the camera can't see the wall, it becomes opaque again.
constexpr float fadeFrom = 0.5f, fadeTo = 2.5f, outOfView = 15;

}

class Wall::WallCollisionResolver final : public CollisionResolver {
public:
    explicit WallCollisionResolver(const Wall& wall) : CollisionResolver(ResolutionType::ZoltDeath), m_obstacle(wall) {}

private:
    // A boost is tested first, so it breaks the wall even during a wall run. The two unnamed
    // flags, for held rings and ghosted, have no influence here.
    void ProcessMotionState(const MotionState& state, bool, bool) override {
        if (Zolt::IsBoosting()) SetResolution(ResolutionType::EnemyDeath);
        else if (state.Is<MotionWallRunState>()) SetResolution(ResolutionType::Nothing);
        else SetResolution(IsClipped(state) ? ResolutionType::ZoltDieForwards : ResolutionType::ZoltDeath);
    }

    // In states other than a jump or a ground strafe the answer is false, which leads to
    // ZoltDeath.
    bool IsClipped(const MotionState& state) const {
        if (state.Is<MotionJumpState>()) return m_obstacle.IsClippedInJump(Zolt::Transform()->Position());
        return state.Is<MotionGroundStrafeState>() &&
               m_obstacle.IsClippedFromSide(Zolt::Transform()->Position(),
                                            Zolt::Handling()->StumblePenetrationDistance());
    }

    const Wall& m_obstacle; // the wall that owns this resolver
};

void Wall::OnCreate() {
    Obstacle::OnCreate();
    SetCollisionResolver(std::make_unique<WallCollisionResolver>(*this));
}

void Wall::OnUpdate() {
    if (m_fadingMaterial && Zolt::Transform()) {
        const Vector3 runner = Zolt::Transform()->Position();
        const bool isNear = SquaredLength(GetObject().Position() - runner) < outOfView * outOfView;
        // The offset points from the runner to the wall, so -z is the distance behind the runner.
        // At 0.5 the opacity is 1, at 1.5 it is 0.5 and at 2.5 it is 0.
        SetOpacity(isNear ? InverseLerp(fadeTo, fadeFrom, -OffsetFrom(runner).z) : 1);
    }
    // Comes last because it may destroy the wall.
    Obstacle::OnUpdate();
}

void Wall::SetOpacity(float opacity) {
    if (opacity == m_opacity) return;
    Renderer& model = GetObject().Get<Renderer>();
    // Only at opacity 1 does the model still carry its solid material. Saving it later would store
    // the fading material instead, and the wall could never turn solid again.
    if (m_opacity == 1) m_solidMaterial = model.SharedMaterial();
    m_opacity = opacity;
    model.SetMaterial(opacity == 1 ? m_solidMaterial : m_fadingMaterial);
    model.SetTint({1, 1, 1, opacity});
}

Vector3 Wall::OffsetFrom(const Vector3& runner) const {
    return GetObject().DirectionToLocal(GetObject().Position() - runner);
}

bool Wall::IsClippedInJump(const Vector3& runner) const {
    const Bounds room = m_collider->WorldBounds();
    // True if the wall's origin is above the runner, or if the wall is low. For a box standing on
    // the ground with the origin at 0, a height of 0.5 gives a limit of 0.25 - 0.5 + 0.3 = 0.05,
    // so it is clipped. A height of 2 gives 1 - 2 + 0.3 = -0.7, so it isn't.
    return OffsetFrom(runner).y > 0 || GetObject().Position().y < room.centre.y - room.Size().y + clippedHeight;
}

bool Wall::IsClippedFromSide(const Vector3& runner, float stumblePenetration) const {
    // The extents are in world axes. Turning them into local axes can flip the sign, hence the
    // abs.
    const float halfWidth = std::abs(GetObject().DirectionToLocal(m_collider->WorldBounds().extents).x);
    // With a half width of 1 and a penetration of 0.2, the limit is 1 + 0.4 - 0.2 = 1.2. An offset
    // of 1.3 only touches the side, an offset of 1 is a full crash.
    return std::abs(OffsetFrom(runner).x) > halfWidth + runnerRadius - stumblePenetration;
}

// The event and the debris need a boost, but the sound and the removal don't. skipEffects affects
// the debris alone.
void Wall::OnDeath(ZoltSplineTracker& runner, bool skipEffects) {
    if (Zolt::IsBoosting()) {
        EventDispatch::GenerateEvent("OnSmashThrough");
        Smash(runner, skipEffects);
    }
    HazardAudioControl::PlayWallDeathSfx();
    DestroySelf();
}
