#pragma once
#include "core/Engine.h"

namespace engine {
class Mesh;
class MeshRenderer;
}

// Draws a small number in a scene: a quad for each digit, one unit high, cut from the sheet that the mesh renderer of
// its object has as its material.
class Digits3D : public Component {
public:
    ENUMERATION(Alignment, Left, Centre, Right)

    // What has too many digits shows as nines, what is below 0 as 0.
    void UpdateDigits(int number);
    void UpdateColour(Colour colour);
    void Disable(); // until the next number
    int Number() const { return m_number; }

    void SetScale(float scale) const { GetObject().SetLocalScale({m_scale * scale, m_scale * scale, 1}); }
    void ResetScale() const { SetScale(1); }

protected:
    void OnDestroy() override;

private:
    MeshRenderer& Quads() const;
    void Redraw();

    // Authored
    float m_scale = 1;
    int m_maxDigits = 3; // with the sign
    Alignment m_alignment = Alignment::Centre;
    bool m_showX = false; // a multiplication sign leads

    Colour m_colour = Colours::white;
    int m_number = -1;
    Ref<Mesh> m_mesh; // its own

    DESCRIBE(Digits3D, Component, m_scale, m_maxDigits, m_alignment, m_showX)
};
