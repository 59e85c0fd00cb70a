#include "run/player/states/ground/MotionWallRunState.h"
#include "engine/physics/Physics.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/states/ground/MotionStumbleState.h"

namespace {

constexpr float reachUp = 3, reachDown = 1, clearance = 0.1f;

std::optional<Hit> FindWallTop(Vector3 onLane, Vector3 up) {
    return Physics::TestLine(onLane + up * reachUp, onLane - up * reachDown, LayerMask::Of(ZoltPhysics::obstacleLayer));
}

}

LightweightTransform MotionWallRunState::CalculateNewTransform(const TransformParameters& frame) {
    GetPhysics().ClearJump();
    const LightweightTransform place = Tracker().Update(frame.currentTransform);
    const LightweightTransform& lane = Tracker().CurrentSplineTransform();
    if (const std::optional<Hit> top = FindWallTop(lane.Location(), lane.Up()))
        return {top->point + lane.Up() * clearance, place.Orientation()};

    const Vector3 heels = lane.Location() - lane.Forwards() * ZoltPhysics::collisionDiameter;
    if (!FindWallTop(heels, lane.Up()) && !std::exchange(m_runningOnWall, false)) {
        StateMachine().PopTopState();
        StateMachine().RequestState(std::make_unique<MotionStumbleState>());
    }
    return place;
}
