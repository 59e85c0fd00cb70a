#pragma once
#include "core/Engine.h"
#include "engine/device/Screen.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Rectangle.h"

namespace engine {
class CanvasScaler;
class ScrollView;
}

// Small operations on the screen and on what lies on it.
namespace Quovell {

namespace RectTransformExtensions {

// The list is filled anew, with none for a child without a rectangle.
void GetImmediateChildren(const Rectangle& rectangle, std::vector<Ref<Rectangle>>& children);
inline void ResetToFullscreen(Rectangle& rectangle) { rectangle.FillParent(); }
// In its own space: the direction counts as if the rectangle were a square. The centre, for no direction.
Vector3 GetPointOnRectEdge(const Rectangle& rectangle, Vector2 localDirection);

}

namespace ScrollRectExtensions {

// To the left and the top, at rest. None is ignored.
void ResetScroll(Ref<ScrollView> view);

}

namespace CanvasScalerExtensions {

// Canvas units for each pixel; -1 if the scaler is none or unusable.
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

// On the first object that was hit and is an element of a screen.
template <class T> Ref<T> FindComponentInRaycastHits(std::span<const Hit> hits) {
    for (const Hit& hit : hits)
        if (hit.collider && hit.GetObject().Find<Rectangle>())
            if (const Ref<T> found = hit.GetObject().Find<T>()) return found;
    return nullptr;
}

}

}
