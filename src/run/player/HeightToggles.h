#pragma once
#include "core/Engine.h"

namespace engine {
class Camera;
}

// Shows some scenery only while the camera is above the water line, and some only while it is below. Owned by the
// ZoltSplineTracker.
class HeightToggles {
public:
    // Finds the scenery to show and hide. Call this again when a new zone or scene has been loaded.
    void FindObjects();
    void SetToggleObjectsActive();
    void Update();
    // Call this before another runner is loaded, because its FindObjects() only finds active objects.
    void ReactivateWater();

private:
    Ref<Object> m_toggleOnAboveObject, m_toggleOnBelowObject, m_toggleOnAboveWater, m_toggleOnBelowWater;
    Ref<Camera> m_camera;
    bool m_cameraWasBelow = false;
};
