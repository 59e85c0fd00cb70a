#pragma once
#include "core/Engine.h"

namespace engine {
class Mesh;
class MeshRenderer;
}

// Draws a small number in a scene, with digits one unit high. Needs a MeshRenderer on the same object, whose material
// has the texture with the digits.
class Digits3D : public Component {
public:
    ENUMERATION(Alignment, Left, Centre, Right)

    // Shows nines if the number has too many digits, and 0 if it is negative.
    void UpdateDigits(int number);
    void UpdateColour(Colour colour);
    void Disable(); // hides the number until the next UpdateDigits()
    int Number() const { return m_number; }

    void SetScale(float scale) const { GetObject().SetLocalScale({m_scale * scale, m_scale * scale, 1}); }
    void ResetScale() const { SetScale(1); }

protected:
    void OnDestroy() override;

private:
    MeshRenderer& Quads() const;
    void Redraw();

    float m_scale = 1;
    int m_maxDigits = 3; // a multiplication sign counts as a digit: "x99" has three digits
    Alignment m_alignment = Alignment::Centre;
    bool m_showX = false; // puts a multiplication sign before the number

    Colour m_colour = Colours::white;
    int m_number = -1;
    Ref<Mesh> m_mesh; // owned by this component

    DESCRIBE(Digits3D, Component, m_scale, m_maxDigits, m_alignment, m_showX)
};
