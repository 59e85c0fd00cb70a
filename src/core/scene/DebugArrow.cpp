/*
 * Draws a line by stretching one shared tube mesh, and an arrow as three such lines: a shaft and
 * two head strokes. Arrows go through DrawDebugLine too, so its check for development builds
 * covers them.
 */
#include "core/scene/DebugArrow.h"
#include "core/logging/QVDebug.h"
#include "engine/graphics/renderers/LooseDraws.h"

namespace Quovell::DebugArrow {
namespace {

// The mesh of a thin square tube, which goes from the origin one unit forwards.
struct Rod {
    Rod() {
        constexpr float radius = 0.01f;
        const Vector3 corners[] = {{radius, 0, 0}, {0, radius, 0}, {-radius, 0, 0}, {0, -radius, 0}};
        for (int side = 0; side < 4; ++side) {
            // The index wraps at the last side, which closes the tube around its axis. The two
            // ends stay open.
            const Vector3 a = corners[side], b = corners[(side + 1) % 4];
            mesh->Edit().AddQuad({{{a}, {a + Direction::forward}, {b}, {b + Direction::forward}}});
        }
    }

    Ref<Mesh> mesh = Asset::Make<Mesh>("Rod");
};

}

void DrawDebugLine(const Vector3& from, const Vector3& to, Colour colour, float thickness) {
    if (!QVDebug::IsDevelopmentBuild()) return;
    ShaderValues look;
    look.SetColour(PropertyId("_Color"), colour);
    // The tube is one unit long, so its z scale is the length of the line. A line of 5 units with
    // thickness 2 gets the scale (2, 2, 5).
    const Matrix matrix = MakeMatrix(from, LookRotation(to - from), {thickness, thickness, Distance(from, to)});
    DrawMesh(Shared<Rod>().mesh, Material::Default(Shader::Transparent), matrix, 0, &look);
}

void DrawDebugRay(const Vector3& position, const Vector3& direction, Colour colour, float arrowHeadLength,
                  float arrowHeadAngle) {
    const Vector3 tip = position + direction;
    DrawDebugLine(position, tip, colour);
    for (const float angle : {arrowHeadAngle, -arrowHeadAngle})
        DrawDebugLine(tip, tip + GetArrowHeadDirection(direction, angle, arrowHeadLength), colour);
}

Vector3 GetArrowHeadDirection(const Vector3& direction, float arrowHeadAngle, float arrowHeadLength) {
    // The extra 180 degrees turn the stroke back from the tip. With angle 35 and length 0.25, it
    // goes about 0.205 back along the shaft and 0.143 to one side.
    return LookRotation(direction) * FromEuler(0, arrowHeadAngle + 180, 0) * Direction::forward * arrowHeadLength;
}

}
