#include "engine/device/Preview.h"
#include "engine/assets/Package.h"
#include "engine/base/Setting.h"
#include "engine/device/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "engine/graphics/renderers/SkinnedRenderer.h"
#include "engine/scene/Scene.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/pointers/PointerSystem.h"
#include <fmt/format.h>

namespace engine {
namespace {

Setting<Vector2> viewAngles("view", {20, 30}, "with --scene: degrees by which the camera looks down, and to the right");
Setting<float> viewZoom("zoom", 1, "with --scene: how much nearer the camera stands");

constexpr float fieldOfView = 35;
constexpr Colour backdrop(0.45f, 0.72f, 0.95f);

Bounds SeenBounds(const Object& object) {
    std::vector<Bounds> parts;
    for (const Ref<MeshRenderer>& renderer : object.FindAllBelow<MeshRenderer>())
        parts.push_back(renderer->WorldBounds());
    for (const Ref<SkinnedRenderer>& renderer : object.FindAllBelow<SkinnedRenderer>())
        parts.push_back(renderer->WorldBounds());
    Bounds all = parts.empty() ? Bounds{object.Position(), Vector3(2)} : parts.front();
    for (const Bounds& part : parts) all.Include(part);
    return all;
}

// Returns the distance from the centre at which a camera with this rotation sees all corners of the bounds.
float FittingDistance(const Bounds& bounds, const Quaternion& rotation) {
    const Vector2 slope = std::tan(fieldOfView / 2 * degreesToRadians) * Screen::Size() / float(Screen::Height());
    float distance = 0.1f;
    for (int corner = 0; corner < 8; ++corner) {
        const Vector3 side(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1);
        const Vector3 seen = glm::conjugate(rotation) * (side * bounds.extents);
        distance = std::max({distance, std::abs(seen.x) / slope.x - seen.z, std::abs(seen.y) / slope.y - seen.z});
    }
    return distance;
}

Camera& MakeCamera() {
    Camera& camera = Object::Make("PreviewCamera").Add<Camera>();
    camera.SetBackground(backdrop);
    return camera;
}

void StageModel(const Object& model) {
    const Quaternion view = FromEuler(viewAngles().x, viewAngles().y, 0);
    if (!model.FindBelow<Light>()) {
        Light& light = Object::Make("PreviewLight").Add<Light>();
        light.GetObject().SetRotation(FromEuler(50, viewAngles().y + 35, 0));
        light.SetIntensity(0.6f);
    }
    if (model.FindBelow<Camera>()) return;

    const Bounds bounds = SeenBounds(model);
    const float distance = 1.05f * FittingDistance(bounds, view) / std::max(viewZoom(), 0.01f);
    Camera& camera = MakeCamera();
    camera.GetObject().SetTag("GameCamera");
    camera.GetObject().SetPose(bounds.centre - view * Direction::forward * distance, view);
    camera.SetFieldOfView(fieldOfView);
    camera.SetNearPlane(distance / 50);
    camera.SetFarPlane(std::max(4 * distance, camera.FarPlane()));
}

void StageScreen(Object& screen) {
    if (!screen.Find<Canvas>()) {
        Object& page = Object::Make("PreviewCanvas");
        page.SetLayer(screen.Layer());
        page.Add<Rectangle>();
        page.Add<Canvas>();
        page.Add<CanvasScaler>();
        screen.SetParent(page, Keep::Local);
    }
    Camera& camera = MakeCamera();
    camera.SetOrthographic(true);
    camera.GetObject().SetPosition(Direction::back * camera.FarPlane() / 2.0f);
    camera.GetObject().Add<PointerSystem>();
    Canvas::SetDefaultCamera(camera);
    // The canvas of a screen is disabled until the game opens the screen. Here, nothing opens it.
    Canvas::Above(screen)->SetEnabled(true);
}

void PutOnStage(Object& shown) {
    shown.SetActive(true);
    if (shown.Find<Rectangle>() || shown.Find<Canvas>()) StageScreen(shown);
    else StageModel(shown);
}

}

Result<> Preview(std::string_view name) {
    const Result<Ref<Tracked>> found = Package::LoadAnything(name);
    if (!found) return Failure(found.error());
    if (found->As<Scene>()) return {};

    Scene::Open("Preview").Wake();
    if (const Ref<Object> original = found->As<Object>()) {
        PutOnStage(original->Copy());
        return {};
    }
    Object& holder = Object::Make(std::string(name));
    if (const Ref<Mesh> mesh = found->As<Mesh>()) holder.Add<MeshRenderer>().SetMesh(mesh);
    else if (const Ref<SoundClip> clip = found->As<SoundClip>()) holder.Add<SoundSource>().PlayOnce(clip);
    else return Failure(fmt::format("\"{}\" is no scene, template, mesh or sound", name));
    PutOnStage(holder);
    return {};
}

}
