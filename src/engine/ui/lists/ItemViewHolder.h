#pragma once
#include "engine/ui/Rectangle.h"

namespace engine {

// The view of one item of a ListView, which owns it and binds it to other items as the list scrolls.
class ItemViewHolder : public Tracked {
public:
    Rectangle& Root() const { return *m_root; }
    int ItemIndex() const { return m_itemIndex; } // -1 while it waits to be used again

    // Copies the template below the list's content, activates it and looks up its parts.
    void Init(const Rectangle& source, Rectangle& content);

    // Around a layout that the list does for it: layout components may be on for that time only.
    virtual void MarkForRebuild() {}
    virtual void UnmarkForRebuild() {}

protected:
    virtual void CollectViews() {}
    // By a path with slashes; the empty one is the root. None if there is no such.
    template <class T> Ref<T> FindAt(std::string_view path) const {
        const Ref<Object> part = m_root->GetObject().FindChild(path);
        return part ? part->Find<T>() : nullptr;
    }

private:
    friend class ListView;

    Ref<Rectangle> m_root;
    int m_itemIndex = -1;
};

}
