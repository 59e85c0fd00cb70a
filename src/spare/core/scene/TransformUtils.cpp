/*
 * Resets, copies and checks local transforms, and measures elements that have a Rectangle. The
 * functions keep no state. Both measurements widen a minimum and a maximum, point by point.
 */
#include "spare/core/scene/TransformUtils.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Rectangle.h"

namespace Quovell::TransformUtils {

void ResetTransformToIdentity(Object& object) {
    object.SetLocalPosition({});
    object.SetLocalRotation(noRotation);
    object.SetLocalScale(Vector3(1));
}

void CopyLocalTransform(Object& to, const Object& from) {
    to.SetLocalPosition(from.LocalPosition());
    to.SetLocalRotation(from.LocalRotation());
    to.SetLocalScale(from.LocalScale());
}

bool HasZeroScale(const Object& object) {
    return IsZero(object.LocalScale()) || (object.Parent() && HasZeroScale(*object.Parent()));
}

Rect CalculateBoundingRect(const Object& element) {
    if (!element.Find<Rectangle>()) return {};
    // The reversed infinities let the first rectangle set both limits: x from 2 to 5 gives
    // min(infinity, 2) = 2 and max(-infinity, 5) = 5.
    Vector2 min(infinity), max(-infinity);
    for (const Ref<Rectangle>& rectangle : element.FindAllBelow<Rectangle>(Include::Inactive)) {
        min = glm::min(min, rectangle->GetRect().Min());
        max = glm::max(max, rectangle->GetRect().Max());
    }
    return Rect::FromMinMax(min, max);
}

Rect CalculateScreenRect(const Object& element, const Camera& camera) {
    const Ref<Rectangle> rectangle = element.Find<Rectangle>();
    if (!rectangle) return {};
    Vector2 min(infinity), max(-infinity);
    // Takes in every corner, because a rotated rectangle can have its outermost screen point at
    // any of them.
    for (const Vector3& corner : rectangle->WorldCorners()) {
        const Vector2 point = camera.WorldToScreen(corner);
        min = glm::min(min, point);
        max = glm::max(max, point);
    }
    return Rect::FromMinMax(min, max);
}

}
