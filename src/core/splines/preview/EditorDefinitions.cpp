/*
 * Chooses the default editor settings and measures how far points and boxes are from the main
 * camera. The distances are squared to match SplineDrawDistance, and ShouldRender uses them to
 * pick a quality band. A negative distance tells it to draw nothing.
 */
#include "core/splines/preview/EditorDefinitions.h"
#include "engine/assets/Resources.h"
#include "engine/graphics/Camera.h"

namespace Quovell {

REGISTER_TYPE(SurfaceEditorDefinition);
REGISTER_TYPE(SplineEditorDefinition);
REGISTER_TYPE(RibbonEditorDefinition);

Asset& SurfaceEditorDefinition::ChooseDefault(const Type& type) {
    const std::vector<Ref<Asset>> all = Resources::LoadAll(type);
    if (all.empty()) return Make(type);
    // Checks only the first name: with "DefaultA" and "B" it takes "B", but a lone "DefaultA" is
    // still used.
    return *all[all.size() > 1 && all.front()->Name().contains("Default") ? 1 : 0];
}

bool SurfaceEditorDefinition::IsVisible(Vector3 cameraPosition, Vector3 cameraForward, Vector3 point) {
    // The vector runs from the point to the camera, so a negative product means in front. A point
    // exactly sideways doesn't count as visible.
    return Dot(cameraForward, Normalised(cameraPosition - point)) < 0;
}

std::array<Vector3, 8> SurfaceEditorDefinition::GetBoundsCorners(const Bounds& box) {
    std::array<Vector3, 8> corners{
        {{-1, -1, -1}, {-1, 1, -1}, {1, 1, -1}, {1, -1, -1}, {1, -1, 1}, {-1, -1, 1}, {-1, 1, 1}, {1, 1, 1}}};
    for (Vector3& corner : corners) corner = box.centre + corner * box.extents;
    return corners;
}

bool SurfaceEditorDefinition::HasVisibleCorners(const Bounds& box, Vector3 cameraPosition, Vector3 cameraForward) {
    return std::ranges::any_of(GetBoundsCorners(box),
                               [&](Vector3 corner) { return IsVisible(cameraPosition, cameraForward, corner); });
}

float SurfaceEditorDefinition::GetDistanceFromCamera(Vector3 point) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return largestFloat;
    const Object& eye = camera->GetObject();
    return IsVisible(eye.Position(), eye.Forward(), point) ? SquaredLength(point - eye.Position()) : -1;
}

float SurfaceEditorDefinition::GetDistanceFromCamera(const Bounds& box) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return largestFloat;
    const Vector3 eye = camera->GetObject().Position(), forward = camera->GetObject().Forward();
    const float distance = SquaredLength(box.centre - eye);
    if (box.Contains(eye) || IsVisible(eye, forward, box.centre)) return distance;
    // The centre is behind the camera here. Corners are tested only within the box's half
    // diagonal: extents of (3, 4, 0) allow a squared distance of up to 25.
    return distance <= SquaredLength(box.extents) && HasVisibleCorners(box, eye, forward) ? distance : -1;
}

}
