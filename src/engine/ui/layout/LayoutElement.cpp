#include "engine/ui/layout/LayoutElement.h"

namespace engine {

REGISTER_TYPE(LayoutElement);
DOWNLOADABLE(LayoutElement);

bool LayoutElement::Ignores(const Object& object) {
    const Ref<LayoutElement> element = FindActive<LayoutElement>(object);
    return element && element->m_ignored;
}

Extent LayoutElement::Override(Extent content, Axis axis) const {
    if (Along(m_min, axis) >= 0) content.min = Along(m_min, axis);
    if (Along(m_preferred, axis) >= 0) content.preferred = Along(m_preferred, axis);
    if (Along(m_flexible, axis) >= 0) content.flexible = Along(m_flexible, axis);
    content.preferred = std::max(content.preferred, content.min);
    return content;
}

void LayoutElement::Mark() {
    Layout::Mark(GetRectangle());
    // Mark the parent too: an ignored element may just have left the parent's layout group, which must close the gap.
    if (const Ref<Rectangle> parent = GetRectangle().ParentRectangle(); parent && m_ignored) Layout::Mark(*parent);
}

}
