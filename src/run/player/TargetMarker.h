#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Mesh.h"

// Draws the marker on an enemy that can be attacked: two rings that face the camera, shrink and rotate in opposite
// directions. Owned by the TargetManager.
class TargetMarker {
public:
    // Returns how far the marker has faded in (0 to 1), `seconds` after the enemy was marked.
    float Appearance(float seconds) const;
    // `good` selects the colour, `appearance` the opacity, and `closeness` the size: from large (0) to small (1).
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
