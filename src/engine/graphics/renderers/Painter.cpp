/*
 * Draws a frame in the World's Drawing stage: the cameras in order, each with its water pictures,
 * sky and overlays, and then a last pass without a camera. All passes share one DrawList, so each
 * must be rendered before the next one is gathered. Cameras before the first orthographic one draw
 * on the scene surface, and ShowScene() must run before the others draw on the window. Exceptions
 * from drawables and overlays are logged, so that one failing component doesn't stop the frame.
 */
#include "engine/graphics/renderers/Painter.h"
#include "engine/base/Log.h"
#include "engine/base/Setting.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/renderers/Drawable.h"
#include "engine/graphics/renderers/Water.h"
#include "engine/profiling/EngineCounters.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <glm/ext/matrix_clip_space.hpp>

namespace engine {
namespace {

Setting<bool> smoothEdges("smooth-edges", true, "smooths the scene's edges, unless a window is drawn in software");

// Makes a sphere of radius 1. Its texture coordinates are longitude and latitude, like on a map of the world.
Mesh& MakeSkyBall() {
    constexpr int columns = 16, rows = 8;
    // Row 0 has the first angle 90 and row 8 has -90, one pole each. Column 4 gives u = 0.25 and
    // the second angle 90. Columns 0 and 16 lie at the same place but have u = 0 and u = 1, so the
    // texture closes without running backwards.
    const auto corner = [](int column, int row) {
        const Vector2 uv(float(column) / columns, float(row) / rows);
        return Vertex{.position = FromEuler(90 - uv.y * 180, uv.x * 360, 0) * Direction::forward, .uv = uv};
    };
    Mesh& ball = Asset::Make<Mesh>("sky");
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < columns; ++x)
            ball.Edit().AddQuad({corner(x, y), corner(x + 1, y), corner(x, y + 1), corner(x + 1, y + 1)});
    return ball;
}

// The same plane facing the other way: signed distances to it change their sign.
Plane Opposite(const Plane& plane) { return {-plane.normal, -plane.distance}; }

}

Painter::Painter() { World::During(Stage::Drawing, Bind<&Painter::OnDrawing>(this)); }

void Painter::OnDrawing() {
    if (Window::FrameIsDrawn()) {
        EngineCounters::Time(EngineCounters::Id::Drawing, [this] { DrawFrame(); });
        EngineCounters::Time(EngineCounters::Id::Presenting, &Window::Present);
    }
    // Cleared only after the whole frame, because each camera and each water picture reads the
    // list again.
    m_loose.Clear();
}

void Painter::DrawFrame() {
    if (!m_gpu) m_gpu = std::make_unique<Gpu>();
    const bool smooth = smoothEdges() && !(m_gpu->IsSoftware() && Window::Shown());
    m_gpu->BeginFrame(Screen::Size() * SceneResolutionScale(), smooth);
    PrepareAhead();

    FindCameras();
    // Find the first orthographic camera: this camera and all later ones draw at the window's resolution. The earlier
    // cameras draw the 3D scene, which has a resolution of its own.
    const auto screens = std::ranges::find_if(m_cameras, [](Ref<Camera> camera) { return camera->Orthographic(); });
    // Without an orthographic camera, this counts all cameras. If the first one is orthographic,
    // it is 0 and ShowScene() is never called.
    const std::size_t sceneCameras = screens - m_cameras.begin();
    for (std::size_t i = 0; i < m_cameras.size(); ++i) {
        if (m_cameras[i])
            DrawCamera(*m_cameras[i], i == 0, i < sceneCameras ? Gpu::Surface::Scene : Gpu::Surface::Window);
        // Outside the test for a missing camera, so that the scene is shown even if its last
        // camera is gone.
        if (i + 1 == sceneCameras) m_gpu->ShowScene();
    }
    DrawOverScreen();
    m_gpu->EndFrame();
}

void Painter::PrepareAhead() {
    // The permission lasts for one frame. It lapses unused if a state is waiting to be warmed up,
    // so a frame does at most one of the two jobs.
    const bool copiesAhead = std::exchange(m_copiesAhead, false);
    if (!m_toWarmUp.empty()) {
        const Gpu::DrawState state = m_toWarmUp.back();
        m_toWarmUp.pop_back();
        m_gpu->WarmUp(state);
    } else if (copiesAhead) m_gpu->CopyNextTexture();
}

void Painter::FindCameras() {
    m_cameras.clear();
    for (const Ref<Camera>& camera : Camera::All())
        if (camera && camera->Active()) m_cameras.push_back(camera);
    // Cameras of equal order are sorted by their id, so that their sequence doesn't change between
    // frames.
    std::ranges::sort(m_cameras, {},
                      [](Ref<Camera> camera) { return std::pair(camera->Order(), camera->InstanceId()); });
    // Leave out the cameras whose pictures are hidden by that of a later one.
    for (std::size_t i = m_cameras.size(); i-- > 1;)
        if (FillsScreen(*m_cameras[i])) return void(m_cameras.erase(m_cameras.begin(), m_cameras.begin() + i));
}

bool Painter::FillsScreen(const Camera& camera) try {
    return std::ranges::any_of(Drawable::AllActive(), [&](const Drawable* drawable) {
        return drawable->FillsScreen() && drawable->IsShownBy(&camera);
    });
} catch (...) {
    // After an error the camera counts as not filling the screen, so the cameras below it are
    // still drawn.
    LogCaught(camera.ToText());
    return false;
}

void Painter::DrawCamera(const Camera& camera, bool first, Gpu::Surface surface) {
    const View view = camera.GetView();
    // DrawWaterPictures() refills m_list, so it must run before this camera's own Gather().
    const Gpu::Pass pass{view, surface, !camera.Orthographic(), DrawWaterPictures(camera, view)};
    Gather(view, &camera, camera.CullingMask());
    if (first && camera.ShowsSky()) AddSky();
    m_gpu->Clear(surface, first ? std::optional(camera.Background().WithAlpha(1)) : std::nullopt);
    m_gpu->Render(pass, m_list.SortedBatches());
    DrawOverlays(camera, pass);
}

Gpu::WaterPictures Painter::DrawWaterPictures(const Camera& camera, const View& view) {
    const Water* water = camera.Orthographic() ? nullptr : Water::Nearest(view.position, camera.CullingMask());
    if (!water) return Gpu::WaterPictures::None;
    Plane level = Plane::Through(water->GetObject().Position(), Direction::up);
    // Turns the plane towards the camera. With the camera at height 2 and the water at 5, the
    // distance is -3, so the plane is flipped. The code below then works from above and from under
    // the water.
    if (level.SignedDistance(view.position) < 0) level = Opposite(level);

    const auto draw = [&](Gpu::Surface surface) {
        m_gpu->Clear(surface, Colours::clear);
        m_gpu->Render({m_list.GetView(), surface, true}, m_list.SortedBatches());
    };
    Gather(view.MirroredIn(level).ClippedBy(level), &camera, water->ReflectedLayers());
    if (camera.ShowsSky()) AddSky();
    draw(Gpu::Surface::Mirrored);
    if (water->GetMode() == Water::Mode::Reflective) return Gpu::WaterPictures::Mirrored;

    // Replaces the mirrored picture's list, which has already been rendered. No sky is added here.
    Gather(view.ClippedBy(Opposite(level)), &camera, water->RefractedLayers());
    draw(Gpu::Surface::Sunken);
    return Gpu::WaterPictures::MirroredAndSunken;
}

void Painter::DrawOverlays(const Camera& camera, const Gpu::Pass& pass) {
    camera.GetObject().FindAllAbove(m_overlays);
    for (const Ref<CameraOverlay>& overlay : m_overlays) {
        const Ref<Component> component = overlay.As<Component>();
        if (!component || !component->Active()) continue;
        // Each overlay starts with an empty list and is rendered by itself, in the order in which
        // it added its draws.
        m_list.Begin(pass.view, &camera);
        try {
            overlay->OnCameraDrawn(m_list);
        } catch (...) {
            LogCaught(component->ToText());
        }
        // Outside the try block, so whatever an overlay added before it failed is still drawn.
        m_gpu->Render(pass, m_list.BatchesAsAdded());
    }
}

void Painter::DrawOverScreen() {
    constexpr float depth = 1000;
    const Vector2 size = Screen::Size();
    // One unit is one pixel, and z runs from -1000 to 1000. On a screen of 1920 x 1080 the
    // position is (960, 540, -1000), the middle of the near side.
    const View view{.projection = glm::orthoLH_NO(0.0f, size.x, 0.0f, size.y, -depth, depth),
                    .position = {size / 2.0f, -depth}};
    Gather(view, nullptr, LayerMask::All());
    const std::span batches = m_list.SortedBatches();
    // Without cameras, nothing has cleared the window in this frame, so it needs a colour here.
    if (m_cameras.empty()) m_gpu->Clear(Gpu::Surface::Window, Colours::black);
    else if (!batches.empty()) m_gpu->Clear(Gpu::Surface::Window, std::nullopt);
    m_gpu->Render({view, Gpu::Surface::Window}, batches);
}

void Painter::Gather(const View& view, const Camera* camera, LayerMask layers) {
    // True only while a reflection or refraction in water is drawn, which can show fewer layers than the camera.
    const bool narrowed = camera && layers != camera->CullingMask();
    m_list.Begin(view, camera);
    for (Drawable* drawable : Drawable::AllActive()) {
        // IsShownBy() knows only the camera, so the narrower layers of a water picture need a test
        // of their own.
        if (!drawable->IsShownBy(camera) || (narrowed && !layers.Has(drawable->GetObject().Layer()))) continue;
        try {
            drawable->AddDraws(m_list);
        } catch (...) {
            LogCaught(drawable->ToText());
        }
    }
    // Loose meshes have no IsShownBy(), so the camera's mask is applied here: they need a layer
    // that is in both masks. The last pass leaves them out.
    if (camera) m_loose.AddTo(m_list, {layers.bits & camera->CullingMask().bits});
}

// Draws the sky after everything solid, so that only its visible pixels are calculated.
void Painter::AddSky() {
    const Ref<Material> sky = Shared<RenderSettings>().sky;
    if (!sky) return;
    if (!m_skyBall) m_skyBall = MakeSkyBall();
    // The ball is centred on the view, so the camera can't get nearer to it. With a far plane of
    // 1000 its radius is 900, which keeps it in front of that plane. It is seen from inside, hence
    // two-sided, and the highest layer puts it last within its render queue.
    m_list.Add(
        {.mesh = m_skyBall.Get(),
         .range = m_skyBall->Whole(),
         .material = sky.Get(),
         .matrix = MakeMatrix(m_list.GetView().position, noRotation, Vector3(m_list.GetCamera()->FarPlane() * 0.9f)),
         .sorting = {.layer = std::numeric_limits<int>::max()},
         .twoSided = true});
}

}
