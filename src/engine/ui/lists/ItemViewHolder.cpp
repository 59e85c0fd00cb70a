/*
 * Creates a list item's view by copying a template, activating the copy, and then letting
 * subclasses look up its parts.
 */
#include "engine/ui/lists/ItemViewHolder.h"

namespace engine {

void ItemViewHolder::Init(const Rectangle& source, Rectangle& content) {
    m_root = CopyOf(source, content.GetObject());
    m_root->GetObject().SetActive(true);
    CollectViews();
}

}
