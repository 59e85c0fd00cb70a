#pragma once
#include "core/Engine.h"

namespace engine {
class Camera;
}

// Switches the scenery that is seen only from above or only from below the water line, as the camera crosses it.
// Part of the runner.
class HeightToggles {
public:
    // Looks for those that are still missing: they come with the zone and its optional scenes.
    void FindObjects();
    void SetToggleObjectsActive();
    void Update();

private:
    Ref<Object> m_toggleOnAboveObject, m_toggleOnBelowObject, m_toggleOnAboveWater;
    Ref<Camera> m_camera;
    bool m_cameraWasBelow = false;
};
