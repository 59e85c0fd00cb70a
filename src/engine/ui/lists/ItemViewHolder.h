#pragma once
#include "engine/ui/Rectangle.h"

namespace engine {

// The view of one item of a ListView. The list owns the view, and uses it again for other items when the player
// scrolls.
class ItemViewHolder : public Tracked {
public:
    Rectangle& Root() const { return *m_root; }
    int ItemIndex() const { return m_itemIndex; } // -1 while the view is not in use

    // Copies the template `source` into the list's content and activates the copy. Then calls CollectViews(), in which
    // subclasses look up the texts and buttons of the copy.
    void Init(const Rectangle& source, Rectangle& content);

    // Called before the list updates the layout of this view. An override can enable layout components here, and
    // disable them again in UnmarkForRebuild().
    virtual void MarkForRebuild() {}
    // Called after the list has updated the layout of this view. An override can disable the layout components that
    // MarkForRebuild() has enabled.
    virtual void UnmarkForRebuild() {}

protected:
    virtual void CollectViews() {}
    // Finds a component on the object with this path below the root, such as "Card/Title". An empty path is the root
    // itself. Returns null if there is none.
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
