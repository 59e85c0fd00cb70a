/*
 * Recolours each vertex by its position within the bounds of the whole mesh, so one blend spans
 * the entire graphic.
 */
#include "common/ui/effects/Gradient.h"

REGISTER_TYPE(Gradient);
DOWNLOADABLE(Gradient);

void Gradient::ReverseGradient() {
    std::swap(topColor, bottomColor);
    MarkGraphic();
}

void Gradient::ModifyMesh(UiVertices& vertices) {
    if (!Active() || vertices.empty()) return;
    const Rect box = BoundsOf(vertices);
    // The horizontal share is 1 at the left edge, so without m_flip topColor belongs to the left.
    for (Vertex& vertex : vertices)
        vertex.colour = CalculateColor(m_gradientDirection == GradientDirection::Vertical
                                           ? InverseLerp(box.y, box.YMax(), vertex.position.y)
                                           : 1 - InverseLerp(box.x, box.XMax(), vertex.position.x));
}

Colour32 Gradient::CalculateColor(float share) const {
    // With m_scale 2 and m_offset 0, share 1 gives 0.5 / 2 + 0.5 = 0.75, so the edge stops short
    // of the pure topColor.
    const float towardsTop = m_offset + ((m_flip ? 1 - share : share) - 0.5f) / m_scale + 0.5f;
    const auto blend = [towardsTop](float from, float to) {
        return TruncateToInt<std::uint8_t>(Lerp(from, to, towardsTop));
    };
    const Colour32 bottom = ToColour32(bottomColor), top = ToColour32(topColor);
    return {blend(bottom.r, top.r), blend(bottom.g, top.g), blend(bottom.b, top.b), blend(bottom.a, top.a)};
}
