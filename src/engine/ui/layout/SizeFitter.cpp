/*
 * Resizes a rectangle to the minimum or preferred extent of its content, separately for each axis.
 * Changes to the settings only mark the layout; the size itself changes when the layout calls
 * FitAlong().
 */
#include "engine/ui/layout/SizeFitter.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

REGISTER_TYPE(SizeFitter);
DOWNLOADABLE(SizeFitter);

void SizeFitter::SetFit(Axis axis, Fit fit) {
    if (std::exchange(axis == Axis::Horizontal ? m_width : m_height, fit) != fit) Layout::Mark(GetRectangle());
}

void SizeFitter::FitAlong(Axis axis) {
    // An unconstrained axis is left alone, so a size set elsewhere stays.
    if (GetFit(axis) != Fit::Unconstrained) GetRectangle().SetSize(axis, WantedSize(axis));
}

float SizeFitter::WantedSize(Axis axis) const {
    if (GetFit(axis) == Fit::Unconstrained) return Along(GetRectangle().Size(), axis);
    const Extent extent = Layout::ExtentOf(GetRectangle(), axis);
    return GetFit(axis) == Fit::MinSize ? extent.min : extent.preferred;
}

void SizeFitter::OnEnable() { Layout::Mark(GetRectangle()); }

void SizeFitter::OnValuesWritten() { Layout::Mark(GetRectangle()); }

}
