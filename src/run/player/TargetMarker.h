#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Mesh.h"

// The look of a marked enemy: two rings that face the camera, close in on it and turn against each other.
// Authored as part of the TargetManager.
class TargetMarker {
public:
    // How far a marker has appeared that long after it was set, from 0 to 1.
    float Appearance(float seconds) const;
    // The rings close in with `closeness`, which is the appearance or the runner's approach.
    void Draw(Vector3 position, Vector3 cameraPosition, bool good, float appearance, float closeness) const;

private:
    Ref<Mesh> m_planeMesh;
    Ref<Material> m_innerTargetMaterial, m_outerTargetMaterial;
    bool m_targetsAppearInstantly = true;
    float m_targetAppearDuration = 0.6f;
    float m_initialTargetScale = 30, m_finalTargetScale = 8, m_outTargetInitialScaling = 2;
    float m_initialAlpha = 0, m_finalAlpha = 1;
    Colour m_goodTargetColour{6 / 255.0f, 224 / 255.0f, 6 / 255.0f, 1};
    Colour m_badTargetColour{224 / 255.0f, 6 / 255.0f, 6 / 255.0f, 1};

    DESCRIBE(TargetMarker, void, m_planeMesh, m_innerTargetMaterial, m_outerTargetMaterial, m_targetsAppearInstantly,
             m_targetAppearDuration, m_initialTargetScale, m_finalTargetScale, m_outTargetInitialScaling,
             m_initialAlpha, m_finalAlpha, m_goodTargetColour, m_badTargetColour)
};
