#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"
#include "engine/graphics/Camera.h"

namespace engine {
class Material;
class Mesh;
}

// Draws a glowing tube along the path of an attack. The only Trail is on the game camera.
class Trail : public Component, public CameraOverlay, public HasInstance<Trail> {
public:
    static void Activate();
    static void Deactivate();

    void OnCameraDrawn(DrawList& list) override;

private:
    void OnCreate() override;
    void OnLateUpdate() override;
    void OnDestroy() override;
    void Event_OnZoltDeath(std::string_view) { Deactivate(); }
    void BuildTube(Colour colour);

    Ref<Material> m_trailMaterial;
    int m_numberOfTubeSections = 16;
    float m_zeroAlphaDistance = 5; // distance behind the runner at which the trail has faded out
    float m_verticalOffset = 0.5f, m_tubeRadius = 0.5f;

    bool m_activated = false;
    std::vector<Vector3> m_trailPoints; // newest last
    Ref<Mesh> m_tube;

    DESCRIBE(Trail, Component, m_trailMaterial, m_numberOfTubeSections, m_zeroAlphaDistance, m_verticalOffset,
             m_tubeRadius)
};
