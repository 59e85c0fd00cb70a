#pragma once
#include "engine/maths/Curve.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/lists/ItemViewHolder.h"
#include "engine/ui/pointers/PointerHandler.h"

namespace engine {

class ScrollView;

// The settings of a ListView in the content files. Each kind of list adds its own.
struct ListViewParameters {
    // A child of the list; must have the list's width, or the list's height if `horizontal` is true.
    Ref<Rectangle> content;
    bool horizontal = false;
    Padding padding;
    float spacing = 0, defaultItemSize = 100; // a negative spacing makes items overlap
    bool dragEnabled = true;
    bool useUnscaledTime = true;
    Curve scrollCurve = Curve::Ease(0, 0, 1, 1);
    // When the list has become slower than snapBelowSpeed, it centres the item that is nearest to the middle. This
    // takes snapSeconds. If snapSeconds is 0, the list stops anywhere.
    float snapSeconds = 0, snapBelowSpeed = 400;

    DESCRIBE(ListViewParameters, void, content, horizontal, padding, spacing, defaultItemSize, dragEnabled,
             useUnscaledTime, scrollCurve, snapSeconds, snapBelowSpeed)
};

// A scrolling list of items of any kind and size. Only visible items have views, which are reused for other items.
// The list's own rectangle is the viewport. The list adds a ScrollView to its object. It sets the position and size of
// the views only along the axis in which it scrolls.
class ListView : public UiComponent, public PointerHandler {
public:
    using Holders = std::span<const std::unique_ptr<ItemViewHolder>>;

    int ItemCount() const { return int(m_sizes.size()); }
    // Replaces all items, and updates the visible ones immediately. The list keeps its velocity.
    void ResetItems(int count);
    // Removes items, and updates the visible ones immediately. The list keeps its velocity.
    void RemoveItems(int first, int count);
    // Places all items again. Call this after the parameters or the sizes of items have changed.
    void Rebuild();

    Holders VisibleHolders() const { return m_visible; } // sorted by ItemIndex()
    ItemViewHolder* HolderOf(int item) const;            // null if the item is not visible
    ItemViewHolder* MiddleHolder() const;                // null if there are no items
    float ItemSize(int item) const { return m_sizes.at(item); }
    // Returns the distance from the start (top or left) of the viewport to the start of the item. It is negative if the
    // item begins before the viewport.
    float InsetOf(int item) const;
    float ViewportLength() const;

    // Returns the scroll position: 1 is the top or left end, 0 is the other end.
    float Position() const;
    void SetPosition(float position);
    Vector2 Velocity() const;
    void SetVelocity(Vector2 velocity);
    // ScrollTo(i) puts the item's start at the start of the viewport. ScrollTo(i, 0.5f, 0.5f) centres the item.
    // ScrollTo(i, 1, 1) puts its end at the end of the viewport.
    void ScrollTo(int item, float viewportOffset = 0, float itemPivot = 0);
    // Like ScrollTo(), but animated. Returns false if another animation is running and `replace` is false. If the
    // player drags the list, the animation ends without calling onDone.
    bool SmoothScrollTo(int item, float seconds, float viewportOffset = 0, float itemPivot = 0, bool replace = true,
                        Callback<void()> onDone = {});
    bool IsScrollAnimating() const { return m_scrolling.has_value(); }
    void StopMovement();
    // A frozen list stands still and ignores drags. Only ScrollTo() and SetPosition() still move it.
    bool Frozen() const { return m_frozen; }
    void SetFrozen(bool frozen);

    PointerEvents Handles() const override { return PointerEvents::Drag; }
    void OnBeginDrag(const PointerEvent&) override;

protected:
    virtual const ListViewParameters& GetParameters() const = 0;
    virtual std::unique_ptr<ItemViewHolder> MakeHolder(int item) = 0;
    virtual void BindHolder(ItemViewHolder& holder) = 0;
    virtual bool CanShow(const ItemViewHolder&, int /*item*/) const { return true; }
    virtual void BeforeRecycle(ItemViewHolder&) {}
    virtual void CollectItemSizes(std::span<float> /*sizes*/) {} // an override can set the size of each item
    virtual void OnScrollPositionChanged() {}                    // also called when the items have changed
    // Call this in BindHolder() if the size of the item's view is not known yet. The list then updates the view's
    // layout and takes the size from SizeOnSecondPass().
    void ScheduleSecondPass() { m_secondPassWanted = true; }
    virtual float SizeOnSecondPass(ItemViewHolder& holder) { return Along(holder.Root().Size(), GetAxis()); }

    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override { m_scrolling.reset(); }

    float DeltaTime() const;
    Axis GetAxis() const { return GetParameters().horizontal ? Axis::Horizontal : Axis::Vertical; }

private:
    struct Scrolling {
        int item;
        float viewportOffset, itemPivot;
        float from, seconds, elapsed = 0;
        Callback<void()> onDone;
    };

    ScrollView& Scroller() const;
    float Range() const;
    float Scrolled() const;
    void SetScrolled(float scrolled);
    float Goal(int item, float viewportOffset, float itemPivot) const;
    void Animate();
    void Snap();

    void Measure();
    std::pair<int, int> ItemsInSight() const; // index of the first visible item, and one past the last
    void Refresh();
    void OnScrolled(Vector2) { Refresh(); }
    void RecycleOutside(int first, int end);
    std::unique_ptr<ItemViewHolder> TakeHolder(int item);
    // The item's size in m_sizes may be an estimate. If the item's view has a different size, stores that size in
    // m_sizes and returns true.
    bool Show(int item);

    std::vector<float> m_sizes, m_starts; // m_starts: distance of each item from the start of the content
    float m_viewportLength = 0;           // length of the viewport at the last Measure()
    std::vector<std::unique_ptr<ItemViewHolder>> m_visible, m_spare;
    std::optional<Scrolling> m_scrolling;
    bool m_frozen = false, m_refreshing = false, m_secondPassWanted = false;

    DESCRIBE(ListView, UiComponent)
};

// Base of lists that have their own settings (Parameters) and their own item views (Holder).
template <class Parameters, class Holder> class ListViewOf : public ListView {
public:
    auto Visible() const {
        return VisibleHolders() |
               std::views::transform([](const auto& holder) -> Holder& { return static_cast<Holder&>(*holder); });
    }

protected:
    const ListViewParameters& GetParameters() const override { return m_parameters; }

    Parameters m_parameters;
};

}
