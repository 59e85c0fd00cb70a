#include "core/scene/DebugArrow.h"
#include "core/logging/QVDebug.h"
#include "engine/graphics/LooseDraws.h"

namespace Quovell::DebugArrow {
namespace {

// A thin square tube from the origin one unit forward.
struct Rod {
    Rod() {
        constexpr float radius = 0.01f;
        const Vector3 corners[] = {{radius, 0, 0}, {0, radius, 0}, {-radius, 0, 0}, {0, -radius, 0}};
        for (int side = 0; side < 4; ++side) {
            const Vector3 a = corners[side], b = corners[(side + 1) % 4];
            mesh->Edit().AddQuad({{{a}, {a + Direction::forward}, {b}, {b + Direction::forward}}});
        }
    }

    Ref<Mesh> mesh = Asset::Make<Mesh>("Rod");
};

void DrawRay(const Vector3& from, const Vector3& ray, const ShaderValues& look) {
    Matrix matrix = glm::mat4_cast(LookRotation(ray));
    matrix[2] *= glm::length(ray);
    matrix[3] = Vector4(from, 1);
    DrawMesh(Shared<Rod>().mesh, Material::Default(Shader::Transparent), matrix, 0, &look);
}

}

void DrawDebugRay(const Vector3& position, const Vector3& direction, Colour colour, float arrowHeadLength,
                  float arrowHeadAngle) {
    if (!QVDebug::IsDevelopmentBuild()) return;
    ShaderValues look;
    look.SetColour(PropertyId("_Color"), colour);
    DrawRay(position, direction, look);
    for (const float angle : {arrowHeadAngle, -arrowHeadAngle})
        DrawRay(position + direction, GetArrowHeadDirection(direction, angle, arrowHeadLength), look);
}

Vector3 GetArrowHeadDirection(const Vector3& direction, float arrowHeadAngle, float arrowHeadLength) {
    return LookRotation(direction) * FromEuler(0, arrowHeadAngle + 180, 0) * Direction::forward * arrowHeadLength;
}

}
