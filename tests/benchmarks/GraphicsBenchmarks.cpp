/*
 * Measures whole frames of a scene that resembles a run: a track with bushes, water, sky, three
 * lights, a crowd of rings and a row of interface icons. The scene is built once, while the rings
 * are submitted anew for each frame. The arguments of the benchmark choose the mode of the water
 * and the resolution of the scene, so that their costs can be compared.
 */
#include "engine/device/Window.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/Shapes.h"
#include "engine/graphics/renderers/Painter.h"
#include "engine/graphics/renderers/Water.h"
#include <benchmark/benchmark.h>

using namespace engine;
using shapes::MakePaint, shapes::Place;

namespace {

// Draws forty icons along the top edge from a single buffer, as a canvas does.
class IconRows : public Drawable {
    // Drawn only in the pass that has no camera, and so not a second time by the scene's camera.
    bool IsShownBy(const Camera* camera) const override { return !camera; }
    void AddDraws(DrawList& list) override {
        MeshData& data = m_mesh.Edit();
        // The buffer is refilled for each draw, so the cost of building the quads is part of the
        // frame.
        data.Clear();
        for (int i = 0; i < 40; ++i) {
            const auto corner = [&](float u, float v) {
                // Fourteen icons fit in a row: 14 * 51 = 714 of the 720 units of width. Icon 27 is
                // in column 13 of row 1, so its corner is at (663, 1171). The factor 0.9 leaves a
                // gap between neighbours.
                return Vertex{.position = {(i % 14 + u * 0.9f) * 51, 1120 + (i / 14 + v * 0.9f) * 51, 0}, .uv = {u, v}};
            };
            data.AddQuad({corner(0, 0), corner(1, 0), corner(0, 1), corner(1, 1)});
        }
        list.Add({.mesh = &m_mesh,
                  .range = m_mesh.Whole(),
                  .material = &Material::Default(Shader::Interface),
                  .kind = Draw::Kind::Canvas,
                  .texture = &m_icon});
    }

    Mesh& m_mesh = Asset::Make<Mesh>();
    Texture& m_icon = Texture::FromPicture(Picture::Filled(64, 64, {255, 255, 255, 128}), {.repeats = false});
    DESCRIBE(IconRows, Drawable)
};
REGISTER_TYPE(IconRows);

void AddLightAndSky() {
    Shared<RenderSettings>() = {.fog = true, .sky = Material::Default(Shader::SkyGradient)};
    // The first entry spells out its type, from which the type of the list is deduced; the bare
    // braces after it rely on that.
    for (const auto& [turn, intensity] : {std::pair(-150.0f, 0.6f), {20, 0.35f}, {100, 0.1f}}) {
        Light& light = Object::Make("Light").Add<Light>();
        light.SetIntensity(intensity);
        light.GetObject().SetLocalRotation(FromEuler(25, turn, 0));
    }
}

// Adds a track. With the rings, the whole scene has some 30,000 triangles.
void AddTrack(Water::Mode waterMode) {
    Mesh &road = shapes::MakeFloor(4, 8), &bush = shapes::MakeRing(0, 1, 10, 5);
    Material &sand = MakePaint(Shader::Lit, {1, 0.8f, 0.5f}), &leaves = MakePaint(Shader::Lit, {0.3f, 0.8f, 0.25f});
    for (int segment = 0; segment < 30; ++segment) {
        Place(road, sand, {0, 0, segment * 12}, {6, 1, 12});
        // Bushes alternate between the sides and grow within a segment. Bush 3 of segment 2 stands
        // at x = -4.5 and z = 33, stretched to 2.8 in height.
        for (int i = 0; i < 4; ++i)
            Place(bush, leaves, {i % 2 ? -4.5f : 4.5f, 0, segment * 12 + i * 3}, {1, 1 + i * 0.6f, 1});
    }
    Object& sea = Place(shapes::MakeFloor(), Material::Default(Shader::Water), {0, -1, 0}, Vector3(3000)).GetObject();
    sea.Add<Water>().SetMode(waterMode);
}

// Measures drawing a frame and reading its picture back. Without a display, nothing is drawn until the picture is read.
void DrawARun(benchmark::State& state) {
    World world;
    Window::SetSize(720, 1280);
    SettingBase::SetByName("smooth-edges", "false").value();
    // The argument is a percentage: 75 becomes a scale of 0.75.
    SetSceneResolutionScale(state.range(1) / 100.0f);
    Camera& camera = Object::Make("Camera").Add<Camera>();
    camera.SetFieldOfView(75);
    camera.GetObject().SetPose({0, 4, -3}, FromEuler(18, 0, 0));
    AddLightAndSky();
    AddTrack(Water::Mode(state.range(0)));
    Object::Make("Hud").Add<IconRows>();
    Mesh& ring = shapes::MakeRing(0.4f, 0.1f, 12, 4);
    Material& gold = MakePaint(Shader::Lit, {1, 0.75f, 0.1f});
    gold.SetFloat(PropertyId("_Gloss"), 1);
    gold.SetFloat(PropertyId("_Rim"), 0.5f);

    const auto drawFrame = [&] {
        Window::RequestPicture();
        // Rings come in groups of eight, and each group takes the next of the lanes -2, 0 and 2.
        // Ring 20 belongs to group 2, so it is at x = 2 and z = 43.
        for (int i = 0; i < 160; ++i)
            DrawMesh(ring, gold, MakeMatrix({i / 8 % 3 * 2 - 2, 1, 3 + i * 2}, FromEuler(0, i * 20, 0), Vector3(1)));
        world.Frame(1 / 60.0f);
    };
    // One frame before the loop keeps the work that is done only once out of the measurement.
    drawFrame();
    for (auto _ : state) drawFrame();
    state.counters["draw calls"] = Shared<Painter>().DrawCalls();
    SettingBase::SetByName("smooth-edges", "true").value(); // restore the default for the next benchmark
}
// Real time also counts the time in which this thread merely waits, as for the picture.
BENCHMARK(DrawARun)
    ->ArgNames({"water", "resolution"})
    ->Args({0, 100})
    ->Args({0, 75})
    ->Args({2, 100})
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

}
