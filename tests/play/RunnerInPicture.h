#pragma once
#include "engine/graphics/Camera.h"
#include "run/cameras/BehindCamera.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

// Whether the middle of the runner's body is on the screen. Always true while he can't be steered.
inline bool IsRunnerInPicture() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    if (!runner || !runner->CanBeSteered()) return true;
    constexpr float middleOfBody = 0.8f;
    const Object& body = *Zolt::MeshTransform();
    const Vector3 seen =
        BehindCamera::GetMainCamera()->GetCamera()->WorldToViewport(body.Position() + body.Up() * middleOfBody);
    return seen.z > 0 && Rect{0, 0, 1, 1}.Contains(Vector2(seen));
}
