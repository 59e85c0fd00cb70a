#pragma once
#include "core/Engine.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/assets/Material.h"

// Draws a white flash over the picture of the Camera on the same object, and fades it out. Used at a revive, to hide
// that the runner suddenly changes position.
class Fader : public Component, public CameraOverlay {
public:
    void Flash(float duration);
    float Blend() const; // 1 at the start of a flash, 0 without one

    void OnCameraDrawn(DrawList& list) override;

private:
    Ref<Material> m_faderMaterial;

    double m_flashStart = 0;
    float m_flashDuration = 0;

    DESCRIBE(Fader, Component, m_faderMaterial)
};
