#pragma once
#include "engine/graphics/Camera.h"
#include "run/cameras/BehindCamera.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

// Returns true if a swipe would change lanes now.
inline bool CanBeSteered(const ZoltSplineTracker& runner) {
    return runner.PastStartLine() && !runner.IsDead() && !runner.IsSpringJumping() &&
           runner.IsReadyForGesture(MotionState::GestureType::Strafe);
}

// Whether the middle of the runner's body is on the screen, and near enough to be seen. Always true while he can't be
// steered.
inline bool IsRunnerInPicture() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    if (!runner || !CanBeSteered(*runner)) return true;
    constexpr float middleOfBody = 0.8f, farthest = 100;
    const Object& body = *Zolt::MeshTransform();
    const Vector3 seen =
        BehindCamera::GetMainCamera()->GetCamera()->WorldToViewport(body.Position() + body.Up() * middleOfBody);
    return seen.z > 0 && seen.z < farthest && Rect{0, 0, 1, 1}.Contains(Vector2(seen));
}
