#include "menus/results/Digits3D.h"
#include "engine/graphics/assets/Mesh.h"
#include "engine/graphics/renderers/MeshRenderer.h"

REGISTER_TYPE(Digits3D);

namespace {

// Size of the texture with the digits, in pixels
constexpr Vector2 sheetSize{412, 560};
constexpr float cellHeight = 186;
// The places of the digits 0 to 9 and of the multiplication sign, in pixels from the lower left corner of the texture.
constexpr struct Cell {
    float x, y, width;

    float Aspect() const { return width / cellHeight; }
} cells[] = {{0, 373, 112},   {113, 373, 77}, {190, 373, 114}, {304, 373, 108}, {0, 187, 115}, {115, 187, 107},
             {222, 187, 108}, {0, 1, 107},    {107, 1, 108},   {215, 1, 108},   {330, 1, 74}};

const Cell& CellOf(char glyph) { return cells[glyph == 'x' ? 10 : glyph - '0']; }

// Returns a corner of a digit's rectangle. The texture coordinates stay half a pixel inside the digit's cell, so that
// neighbouring digits don't show.
Vertex Corner(const Cell& cell, float left, Vector2 share, Colour colour) {
    const Vector2 pixel = Vector2(cell.x, cell.y) + 0.5f + Vector2(cell.width - 1, cellHeight - 1) * share;
    return {.position = {left + cell.Aspect() * share.x, share.y - 0.5f, 0},
            .uv = pixel / sheetSize,
            .colour = ToColour32(colour)};
}

}

MeshRenderer& Digits3D::Quads() const { return GetObject().Get<MeshRenderer>(); }

void Digits3D::OnDestroy() {
    if (m_mesh) m_mesh->Destroy();
}

void Digits3D::UpdateDigits(int number) {
    const int largest = int(std::pow(10, Clamp(m_maxDigits - m_showX, 1, 9))) - 1;
    number = Clamp(number, 0, largest);
    Quads().SetEnabled(true);
    if (number == m_number) return;
    m_number = number;
    Redraw();
}

void Digits3D::UpdateColour(Colour colour) {
    m_colour = colour;
    if (m_number >= 0) Redraw();
}

void Digits3D::Disable() { Quads().SetEnabled(false); }

void Digits3D::Redraw() {
    if (!m_mesh) m_mesh = Asset::Make<Mesh>();
    Quads().SetMesh(m_mesh);
    const std::string glyphs = (m_showX ? "x" : "") + std::to_string(m_number);
    float totalWidth = 0;
    for (const char glyph : glyphs) totalWidth += CellOf(glyph).Aspect();

    MeshData& mesh = m_mesh->Edit();
    mesh.Clear();
    float left = -totalWidth * float(m_alignment) / 2;
    for (const char glyph : glyphs) {
        const auto corner = [&](float x, float y) { return Corner(CellOf(glyph), left, {x, y}, m_colour); };
        mesh.AddQuad({corner(0, 0), corner(1, 0), corner(0, 1), corner(1, 1)});
        left += CellOf(glyph).Aspect();
    }
}
