#pragma once
#include "core/Engine.h"
#include "engine/ui/drawing/UiVertices.h"
#include "engine/ui/effects/MeshEffect.h"

// Colours a graphic with a gradient from bottom to top, or from right to left. Replaces the graphic's own colour.
class Gradient : public MeshEffect {
public:
    ENUMERATION(GradientDirection, Vertical, Horizontal)

    Colour TopColor() const { return topColor; }
    Colour BottomColor() const { return bottomColor; }
    void SetTopColor(Colour colour) { Write(topColor, colour); }
    void SetBottomColor(Colour colour) { Write(bottomColor, colour); }
    void ReverseGradient();
    void SetDirection(GradientDirection direction) { Write(m_gradientDirection, direction); }

    void ModifyMesh(UiVertices& vertices) override;

private:
    Colour32 CalculateColor(float share) const;

    Colour topColor = Colours::white, bottomColor = Colours::black;
    GradientDirection m_gradientDirection = GradientDirection::Vertical;
    float m_offset = 0, m_scale = 1; // m_offset moves the gradient, m_scale stretches it from its middle
    bool m_flip = false;

    DESCRIBE(Gradient, MeshEffect, topColor, bottomColor, m_gradientDirection, m_offset, m_scale, m_flip,
             ReverseGradient)
};
