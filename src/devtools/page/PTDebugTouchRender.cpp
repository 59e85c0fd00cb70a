/*
 * Builds the triangles of one ring per current touch, centred on the finger in the local
 * coordinates of this graphic. OnUpdate marks the graphic for a rebuild, so the rings follow the
 * fingers.
 */
#include "devtools/page/PTDebugTouchRender.h"
#include "engine/device/Input.h"
#include "engine/ui/Rectangle.h"

REGISTER_TYPE(PTDebugTouchRender);

namespace {

constexpr int sides = 24;
constexpr float outerRadius = 90, innerRadius = 70;

}

void PTDebugTouchRender::BuildVertices(UiVertices& vertices) {
    const Colour32 colour = ToColour32(GetColour());
    for (const Touch& touch : Input::Touches()) {
        const Vector2 centre = GetRectangle().ScreenToLocal(touch.position);
        const auto corner = [&](int side, float radius) {
            const float angle = 2 * pi * float(side) / sides;
            return Vertex{.position = Vector3(centre + Vector2(std::cos(angle), std::sin(angle)) * radius, 0),
                          .colour = colour};
        };
        for (int side = 0; side < sides; ++side) {
            const Vertex a = corner(side, innerRadius), b = corner(side, outerRadius);
            // The last step uses side 24, whose angle of 2 * pi falls on side 0 again and closes
            // the ring. Each step adds two triangles, so one touch costs 24 * 6 = 144 vertices.
            const Vertex c = corner(side + 1, outerRadius), d = corner(side + 1, innerRadius);
            vertices.insert(vertices.end(), {a, d, c, c, b, a});
        }
    }
}
