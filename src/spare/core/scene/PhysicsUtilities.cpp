/*
 * Casts a ray through a screen point and picks the nearest matching object among at most 16 hits.
 */
#include "spare/core/scene/PhysicsUtilities.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Physics.h"

namespace Quovell::PhysicsUtilities {

Ref<Object> ProjectScreenPointToGameObject(const Camera& camera, Vector2 screenPoint, std::string_view tag) {
    std::array<Hit, 16> hits;
    const int count = Physics::CastRay(camera.ScreenToRay(screenPoint), hits);
    const Vector3 eye = camera.GetObject().Position();

    Ref<Object> nearest;
    float nearestDistance = infinity;
    for (const Hit& hit : std::span(hits).first(count)) {
        Object& object = hit.GetObject();
        // Measures to the object's position, not to the point that was hit. Squared distances give
        // the same order without a square root.
        const float distance = SquaredLength(object.Position() - eye);
        if (distance >= nearestDistance || (!tag.empty() && object.Tag() != tag)) continue;
        nearest = object;
        nearestDistance = distance;
    }
    return nearest;
}

}
