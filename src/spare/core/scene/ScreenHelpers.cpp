/*
 * Provides independent helpers for user interface elements, which list child rectangles, find edge
 * points, reset scrolling and compute a canvas scale. They share no state.
 */
#include "spare/core/scene/ScreenHelpers.h"
#include "core/logging/QVOutput.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/ScrollView.h"

namespace Quovell {

void RectTransformExtensions::GetImmediateChildren(const Rectangle& rectangle, std::vector<Ref<Rectangle>>& children) {
    children.clear();
    for (const Ref<Object>& child : rectangle.GetObject().Children()) children.push_back(child->Find<Rectangle>());
}

Vector3 RectTransformExtensions::GetPointOnRectEdge(const Rectangle& rectangle, Vector2 localDirection) {
    // Scales the larger component to 1 or -1, which puts the point on the edge. On a 200 by 100
    // rectangle, (2, 1) becomes (1, 0.5), a point 100 right of the centre and 25 above it. A
    // direction of almost zero isn't divided, so (0, 0) gives the centre.
    if (glm::dot(localDirection, localDirection) >= 1e-10f)
        localDirection /= std::max(std::abs(localDirection.x), std::abs(localDirection.y));
    return {rectangle.GetRect().Centre() + localDirection * rectangle.Size() / 2.0f, 0};
}

void ScrollRectExtensions::ResetScroll(Ref<ScrollView> view) {
    if (!view) return;
    view->StopMovement();
    if (view->Scrolls(Axis::Horizontal)) view->SetPosition(Axis::Horizontal, 0);
    if (view->Scrolls(Axis::Vertical)) view->SetPosition(Axis::Vertical, 1);
}

float CanvasScalerExtensions::GetInvertedScaleFactor(Ref<const CanvasScaler> scaler) {
    if (!scaler || scaler->Reference().x <= 0 || scaler->Reference().y <= 0) return -1;
    // A reference width of 1920 on a screen 960 pixels wide gives 2 units per pixel.
    const Vector2 ratio = scaler->Reference() / Screen::Size();
    const float match = std::clamp(scaler->MatchShare(), 0.0f, 1.0f);
    switch (scaler->GetMode()) {
    case CanvasScaler::Mode::Match:
        return float(std::log2(double(std::lerp(std::exp2(ratio.x), std::exp2(ratio.y), match))));
    // For ratios of 2 and 1.5, Expand returns 2 and Shrink returns 1.5.
    case CanvasScaler::Mode::Expand: return std::max(ratio.x, ratio.y);
    case CanvasScaler::Mode::Shrink: return std::min(ratio.x, ratio.y);
    }
    QVOutput::LogError("Screen match mode {} is not supported yet.", ToText(scaler->GetMode()));
    return -1;
}

}
