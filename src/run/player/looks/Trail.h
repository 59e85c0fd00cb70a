#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"
#include "engine/graphics/Camera.h"

namespace engine {
class Material;
class Mesh;
}

// The tube of light along the way that the runner has come in an attack. One for the whole game; on the game camera.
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
    float m_zeroAlphaDistance = 5; // from its head
    float m_verticalOffset = 0.5f, m_tubeRadius = 0.5f;

    bool m_activated = false;
    std::vector<Vector3> m_trailPoints; // the newest last
    Ref<Mesh> m_tube;

    DESCRIBE(Trail, Component, m_trailMaterial, m_numberOfTubeSections, m_zeroAlphaDistance, m_verticalOffset,
             m_tubeRadius)
};
