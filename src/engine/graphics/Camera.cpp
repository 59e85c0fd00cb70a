/*
 * Keeps the list of cameras, and calculates how a camera sees the world. GetView bundles the
 * matrices and axes, while the conversions lead from world to viewport to screen and back. They
 * all go through Projection(), so a matrix from SetProjection() affects points and rays too. Space
 * is left-handed: z grows in front of the camera.
 */
#include "engine/graphics/Camera.h"
#include "engine/device/Screen.h"
#include "engine/graphics/renderers/Painter.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"
#include <algorithm>
#include <glm/ext/matrix_clip_space.hpp>

namespace engine {
namespace {

struct Cameras {
    std::vector<Ref<Camera>> all;
};

// Climbs from the object through its parents. Ends with null, and so false, if none has the tag.
bool IsAtOrBelowTag(Ref<Object> object, std::string_view tag) {
    while (object && object->Tag() != tag) object = object->Parent();
    return bool(object);
}

}

REGISTER_TYPE(Camera);

Ref<Camera> Camera::Main() {
    // Entries of destroyed cameras are null until the next Enlist, so they must be skipped. Among
    // several matches, the one enlisted first wins.
    for (const Ref<Camera>& camera : All())
        if (camera && IsAtOrBelowTag(camera->GetObject(), "GameCamera") && !camera->GetObject().IsTemplate())
            return camera;
    return {};
}

// The span is valid only until the next Enlist, which may move the entries.
std::span<const Ref<Camera>> Camera::All() { return Shared<Cameras>().all; }

void Camera::Enlist() {
    Painter::Start();
    std::vector<Ref<Camera>>& all = Shared<Cameras>().all;
    std::erase(all, nullptr);
    // Both OnLoaded and OnCreate call this, so the camera may be in the list already.
    if (std::ranges::find(all, Ref(this)) == all.end()) all.push_back(this);
}

int Camera::PixelWidth() const { return Screen::Width(); }

int Camera::PixelHeight() const { return Screen::Height(); }

float Camera::Aspect() const { return float(PixelWidth()) / float(PixelHeight()); }

// Returns the near plane, but at least 0.1 for a camera with perspective. Perspective doesn't work with 0, which
// content files may contain.
float Camera::UsableNearPlane() const { return m_orthographic ? m_nearPlane : std::max(m_nearPlane, 0.1f); }

Matrix Camera::Projection() const {
    if (m_writtenProjection) return *m_writtenProjection;
    // Keeps the far plane beyond the near one, because the projection divides by their distance.
    // The limits on the angle and the half height below prevent degenerate matrices in the same
    // way.
    const float nearest = UsableNearPlane(), farthest = std::max(m_farPlane, nearest + 0.01f);
    if (!m_orthographic)
        return glm::perspectiveLH_NO(Clamp(m_fieldOfView, 0.01f, 179) * degreesToRadians, Aspect(), nearest, farthest);
    const float halfHeight = std::max(m_halfHeight, negligibleLength), halfWidth = halfHeight * Aspect();
    return glm::orthoLH_NO(-halfWidth, halfWidth, -halfHeight, halfHeight, nearest, farthest);
}

View Camera::GetView() const {
    const Vector3 position = GetObject().Position();
    const Quaternion rotation = GetObject().Rotation();
    // The inverse of the camera's placement: the negated position must be rotated as well, because
    // the matrix rotates before it moves. The scale of 1 leaves the object's own scale out.
    return {.worldToView = MakeMatrix(Inverse(rotation) * -position, Inverse(rotation), Vector3(1)),
            .projection = Projection(),
            .position = position,
            .right = rotation * Direction::right,
            .up = rotation * Direction::up,
            .forward = rotation * Direction::forward};
}

Vector3 Camera::WorldToViewport(Vector3 point) const {
    const Vector3 seen = GetObject().DirectionToLocal(point - GetObject().Position());
    const Vector4 clip = Projection() * Vector4(seen, 1);
    // With perspective, w is 0 for a point in the camera's own plane, which has no place in the
    // picture. Behind the camera z is negative and x and y are mirrored, so callers should check
    // z.
    if (clip.w == 0) return {0, 0, seen.z};
    return {Vector2(clip) / clip.w * 0.5f + 0.5f, seen.z};
}

Vector3 Camera::WorldToScreen(Vector3 point) const { return WorldToViewport(point) * Vector3(Screen::Size(), 1); }

// Undoes the projection at a known depth without inverting the matrix. The point on the axis at
// that depth supplies w and any sideways shift of the picture. With a 90 degree field of view and
// aspect 1, viewport x 0.75 at z 10 gives w 10, clip x 0.5 * 10 = 5, and so 5 units to the right.
Vector3 Camera::ViewportToWorld(Vector3 point) const {
    const Matrix projection = Projection();
    const Vector4 onAxis = projection * Vector4(0, 0, point.z, 1);
    const Vector2 clip = (Vector2(point) * 2.0f - 1.0f) * onAxis.w;
    const Vector2 aside = (clip - Vector2(onAxis)) / Vector2(projection[0][0], projection[1][1]);
    return GetObject().Position() + GetObject().DirectionToWorld({aside, point.z});
}

Vector3 Camera::ScreenToViewport(Vector3 point) const { return point / Vector3(Screen::Size(), 1); }

// Takes the direction from two points at different depths, so it works with and without
// perspective. The wide gap keeps rounding errors small.
Ray Camera::ScreenToRay(Vector2 point) const {
    constexpr float farEnoughToBeExact = 100;
    const Vector3 origin = ScreenToWorld({point, UsableNearPlane()});
    return {origin, Normalised(ScreenToWorld({point, UsableNearPlane() + farEnoughToBeExact}) - origin)};
}

}
