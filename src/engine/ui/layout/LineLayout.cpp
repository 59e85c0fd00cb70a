/*
 * Places children one after another along m_direction and aligns each one across it. Measure()
 * adds up the extents along the line and takes the largest across it. PlaceInLine() shares out the
 * room, and PlaceInCell() aligns each child in its share. All of them read sizes through
 * ExtentOfChild(), so measuring and placing follow the same rules.
 */
#include "engine/ui/layout/LineLayout.h"
#include "engine/maths/Scalar.h"
#include "engine/ui/layout/SizeFitter.h"

namespace engine {

REGISTER_TYPE(LineLayout);
REGISTER_TYPE(Row);
DOWNLOADABLE(Row);
REGISTER_TYPE(Column);
DOWNLOADABLE(Column);

Extent LineLayout::Measure(Children children, Axis axis) {
    const bool inLine = axis == m_direction;
    // Three children with a spacing of 10 have gaps of 20. The test for an empty list matters
    // because size() is unsigned and 0 - 1 would wrap around.
    const float gaps = inLine && !children.empty() ? m_spacing * (children.size() - 1) : 0;
    Extent total{gaps, gaps};
    for (const Ref<Rectangle>& child : children) {
        const Extent extent = ExtentOfChild(*child, axis);
        total.min = inLine ? total.min + extent.min : std::max(total.min, extent.min);
        total.preferred = inLine ? total.preferred + extent.preferred : std::max(total.preferred, extent.preferred);
    }
    return total;
}

void LineLayout::Place(Children children, Axis axis, float start, float room) {
    if (axis == m_direction) return PlaceInLine(children, start, room);
    for (const Ref<Rectangle>& child : children) {
        const Extent extent = ExtentOfChild(*child, axis);
        // With a minimum of 20 and a preferred size of 60, a room of 100 gives 60, or 100 if the
        // child is flexible. A room of 10 still gives 20.
        PlaceInCell(*child, axis, start, room,
                    Clamp(room, extent.min, extent.flexible > 0 ? infinity : extent.preferred));
    }
}

void LineLayout::PlaceInLine(Children children, float start, float room) {
    PooledList<Extent> extents;
    extents.reserve(children.size());
    float min = 0, preferred = 0, weights = 0;
    for (const Ref<Rectangle>& child : children) {
        const Extent& extent = extents.emplace_back(ExtentOfChild(*child, m_direction));
        min += extent.min;
        preferred += extent.preferred;
        weights += *extent.flexible;
    }
    room -= m_spacing * (float(children.size()) - 1);
    // Two children with a minimum of 50 and a preferred size of 100, in a room of 150 without
    // gaps, are granted 0.5, so each cell is 75. In a room of 300 they are granted 1, and the
    // spare 100 is shared by weight.
    const float granted = room >= preferred ? 1 : InverseLerp(min, preferred, room);
    const float spare = room - Lerp(min, preferred, granted);
    const float perWeight = weights > 0 && spare > 0 ? spare / weights : 0;

    // Space that no child takes moves the whole line according to the alignment.
    if (perWeight == 0) start += spare * Along(RoomBefore(GetAlign()), m_direction);
    for (std::size_t i = 0; i < children.size(); ++i) {
        const Extent& extent = extents[i];
        const float cell = std::lerp(extent.min, extent.preferred, granted) + *extent.flexible * perWeight;
        PlaceInCell(*children[i], m_direction, start, cell, cell);
        start += cell + m_spacing;
    }
}

Extent LineLayout::ExtentOfChild(Rectangle& child, Axis axis) const {
    Extent extent;
    if (SetsSize(axis)) {
        extent = Layout::ExtentOf(child, axis);
    } else {
        // The child's present size is used as it is, so its fitter must bring it up to date first.
        if (const Ref<SizeFitter> fitter = FindActive<SizeFitter>(child.GetObject())) fitter->FitAlong(axis);
        extent.min = extent.preferred = Along(child.Size(), axis);
    }
    // The weight is always set on return, which lets PlaceInLine() dereference it without a test.
    if (!extent.flexible) extent.flexible = Spreads(axis) ? 1 : 0;
    return extent;
}

void LineLayout::PlaceInCell(Rectangle& child, Axis axis, float start, float cell, float size) const {
    if (!SetsSize(axis)) size = Along(child.Size(), axis);
    child.SetFromEdge(axis, start + (cell - size) * Along(RoomBefore(GetAlign()), axis), size);
}

}
