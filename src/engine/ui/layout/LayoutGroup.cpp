/*
 * Handles what all layout groups share: choosing the children, adding the padding, and remembering
 * the results for each axis. Subclasses only measure and place. Both results stay valid until
 * Forget(), which Layout::Mark() calls, so a change that isn't marked has no effect on them.
 */
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/layout/LayoutElement.h"

namespace engine {

REGISTER_TYPE(LayoutGroup);

Extent LayoutGroup::GetExtent(Axis axis) {
    if (const std::optional<Extent>& known = m_extents[int(axis)]) return *known;
    const Extent inner = Measure(PlacedChildren(), axis);
    // The flexible weight is left unset on purpose of the container around this group, which can
    // supply its own.
    return m_extents[int(axis)].emplace(
        Extent{inner.min + m_padding.Both(axis), inner.preferred + m_padding.Both(axis)});
}

void LayoutGroup::Arrange(Axis axis) {
    // Set before Place(), so that a repeated call for this axis returns at once unless Forget()
    // came between.
    if (std::exchange(m_arranged[int(axis)], true)) return;
    const PooledList<Ref<Rectangle>> children = PlacedChildren();
    Place(children, axis, m_padding.Before(axis), Along(GetRectangle().Size(), axis) - m_padding.Both(axis));
    // Nested groups follow after their own size is set, because they divide that size.
    for (const Ref<Rectangle>& child : children)
        if (const Ref<LayoutGroup> group = FindActive<LayoutGroup>(child->GetObject())) group->Arrange(axis);
}

// A disabled group doesn't update the layout of its children. So each child is marked for an update of its own.
void LayoutGroup::OnDisable() {
    Mark();
    for (const Ref<Rectangle>& child : PlacedChildren()) Layout::Mark(*child);
}

void LayoutGroup::Mark() { Layout::Mark(GetRectangle()); }

PooledList<Ref<Rectangle>> LayoutGroup::PlacedChildren() const {
    PooledList<Ref<Rectangle>> children;
    for (Ref<Object> child = GetObject().FirstChild(); child; child = child->NextSibling()) {
        if (!child->Active() || child->MarkedToGo() || LayoutElement::Ignores(*child)) continue;
        if (const Ref<Rectangle> rectangle = child->Find<Rectangle>()) children.push_back(rectangle);
    }
    return children;
}

}
