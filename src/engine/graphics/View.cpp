#include "engine/graphics/View.h"

namespace engine {

std::array<Plane, 6> View::FrustumPlanes() const {
    const Matrix rows = glm::transpose(ViewProjection());
    std::array<Plane, 6> planes;
    for (int side = 0; side < 6; ++side) {
        const Vector4 plane = side % 2 == 0 ? rows[3] + rows[side / 2] : rows[3] - rows[side / 2];
        const float length = Length(Vector3(plane));
        if (length > 0) planes[side] = {Vector3(plane) / length, plane.w / length};
        else planes[side].distance = largestFloat; // the view has no limit on this side: every point counts as inside
    }
    return planes;
}

View View::MirroredIn(const Plane& mirror) const {
    const Matrix reflection =
        Matrix() - 2.0f * glm::outerProduct(Vector4(mirror.normal, 0), Vector4(mirror.normal, mirror.distance));
    return {.worldToView = worldToView * reflection,
            .projection = projection,
            .position = TransformPoint(reflection, position),
            .right = TransformVector(reflection, right),
            .up = TransformVector(reflection, up),
            .forward = TransformVector(reflection, forward),
            .mirrored = !mirrored};
}

View View::ClippedBy(const Plane& plane) const {
    const Vector4 nearPlane = glm::transpose(Inverse(worldToView)) * Vector4(plane.normal, plane.distance);
    // The corner of the frustum that is farthest from the new near plane. The new far plane goes through it, so that
    // nothing visible is cut off.
    const Vector4 corner = Inverse(projection) * Vector4(Sign(nearPlane.x), Sign(nearPlane.y), 1, 1);
    const float reach = glm::dot(nearPlane, corner);
    if (reach <= 0) return *this;

    Matrix rows = glm::transpose(projection);
    rows[2] = nearPlane * (2 / reach) - rows[3];
    View clipped = *this;
    clipped.projection = glm::transpose(rows);
    return clipped;
}

}
