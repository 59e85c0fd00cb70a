#include "core/splines/preview/FrontLines.h"
#include "core/logging/QVDebug.h"

namespace Quovell {

REGISTER_TYPE(FrontLines);

namespace {

constexpr float thicknessUnit = 0.02f;

struct Current {
    Ref<FrontLines> lines;
};

}

void FrontLines::Add(Vector3 from, Vector3 to, Colour colour, float thickness) {
    if (!QVDebug::IsDevelopmentBuild()) return;
    Ref<FrontLines>& lines = Shared<Current>().lines;
    if (!lines) lines = Object::Make("FrontLines").Add<FrontLines>();
    lines->DropOldLines();
    lines->m_lines.push_back({from, to, colour, thickness * thicknessUnit});
}

void FrontLines::DropOldLines() {
    if (std::exchange(m_frame, Clock::Frame()) != Clock::Frame()) m_lines.clear();
}

// Draws each line as a thin quad that faces the camera. The quads are drawn without a depth test, so that no object in
// the scene hides them.
void FrontLines::AddDraws(DrawList& list) {
    for (const auto& [from, to, colour, width] : m_lines) {
        const Quaternion facing = LookRotation(to - from, list.GetView().position - from) * FromEuler(90, 0, 0);
        list.Add({.mesh = &Mesh::Quad(),
                  .range = Mesh::Quad().Whole(),
                  .material = &Material::Default(Shader::Transparent),
                  .matrix = MakeMatrix((from + to) / 2.0f, facing, {width, Distance(from, to), 1}),
                  .kind = engine::Draw::Kind::Canvas,
                  .tint = colour,
                  .twoSided = true});
    }
}

}
