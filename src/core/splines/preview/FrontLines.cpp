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

// Each is a strip that faces the eye, drawn as a canvas is: without regard to depth.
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
