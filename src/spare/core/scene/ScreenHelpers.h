#pragma once
#include "core/Engine.h"
#include "engine/device/Screen.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Rectangle.h"

namespace engine {
class CanvasScaler;
class ScrollView;
}

// Small helpers for the screen and for user interface elements.
namespace Quovell {

namespace RectTransformExtensions {

// Fills `children` with the Rectangles of all direct children. The entry is null for a child without a Rectangle.
void GetImmediateChildren(const Rectangle& rectangle, std::vector<Ref<Rectangle>>& children);
inline void ResetToFullscreen(Rectangle& rectangle) { rectangle.FillParent(); }
// Returns a point on the edge of the rectangle, in local space. The direction (1, 0) gives the middle of the right
// edge, and (1, 1) the upper right corner.
Vector3 GetPointOnRectEdge(const Rectangle& rectangle, Vector2 localDirection);

}

namespace ScrollRectExtensions {

// Scrolls to the top left and stops the movement. Does nothing if the view is null.
void ResetScroll(Ref<ScrollView> view);

}

namespace CanvasScalerExtensions {

// Returns the canvas units per pixel, or -1 if the scaler is null or has no valid reference size. In the mode Match,
// the result is slightly different if width and height have different ratios.
float GetInvertedScaleFactor(Ref<const CanvasScaler> scaler);

}

namespace ScreenExtensions {

inline float DPI() { return Screen::DotsPerInch(); }

}

namespace ScreenOrientationExtensions {

constexpr bool IsLandscape(ScreenTurn turn) {
    return turn == ScreenTurn::LandscapeLeft || turn == ScreenTurn::LandscapeRight;
}

}

namespace ObjectUtils {

// Returns the first component of type T on the user interface elements in `hits`.
template <class T> Ref<T> FindComponentInRaycastHits(std::span<const Hit> hits) {
    for (const Hit& hit : hits)
        if (hit.collider && hit.GetObject().Find<Rectangle>())
            if (const Ref<T> found = hit.GetObject().Find<T>()) return found;
    return nullptr;
}

}

}
