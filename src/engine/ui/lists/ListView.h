#pragma once
#include "engine/maths/Curve.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/lists/ItemViewHolder.h"
#include "engine/ui/pointers/PointerHandler.h"

namespace engine {

class ScrollView;

// What is authored of a ListView. Each list adds its own.
struct ListViewParameters {
    Ref<Rectangle> content; // a child of the list, as wide or high as that across the axis
    bool horizontal = false;
    Padding padding;
    float spacing = 0, defaultItemSize = 100; // items overlap where the spacing is below 0
    bool dragEnabled = true;
    bool useUnscaledTime = true;
    Curve scrollCurve = Curve::Ease(0, 0, 1, 1);
    // A list with a time for it brings the nearest item to the middle, once it has become slower than that.
    float snapSeconds = 0, snapBelowSpeed = 400;

    DESCRIBE(ListViewParameters, void, content, horizontal, padding, spacing, defaultItemSize, dragEnabled,
             useUnscaledTime, scrollCurve, snapSeconds, snapBelowSpeed)
};

// A scrolling list of items of any kinds and sizes, which has views only for those in sight and uses them again. It
// places them along its axis alone, and does not mind their order among their siblings. Its own rectangle is the
// viewport; clipping, dragging and gliding are those of a ScrollView, which it adds to its object.
class ListView : public UiComponent, public PointerHandler {
public:
    using Holders = std::span<const std::unique_ptr<ItemViewHolder>>;

    // Items. Both changes bind what is in sight within the call, and keep the velocity.
    int ItemCount() const { return int(m_sizes.size()); }
    void ResetItems(int count);
    void RemoveItems(int first, int count);
    // After the parameters or the items' sizes have changed.
    void Rebuild();

    Holders VisibleHolders() const { return m_visible; } // in the order of their items
    ItemViewHolder* HolderOf(int item) const;            // none for one that is out of sight
    ItemViewHolder* MiddleHolder() const;                // none without items
    float ItemSize(int item) const { return m_sizes.at(item); }
    float InsetOf(int item) const; // from the viewport's top or left to the item's; below 0 if that lies before it
    float ViewportLength() const;

    // 1 is the top or the left end, 0 the other.
    float Position() const;
    void SetPosition(float position);
    Vector2 Velocity() const;
    void SetVelocity(Vector2 velocity);
    // Brings a point of the item (0 to 1) to a place in the viewport (0 to 1), as far as the ends allow.
    void ScrollTo(int item, float viewportOffset = 0, float itemPivot = 0);
    // False if another is under way and stays. A drag ends it, and then nobody is told.
    bool SmoothScrollTo(int item, float seconds, float viewportOffset = 0, float itemPivot = 0, bool replace = true,
                        Callback<void()> onDone = {});
    bool IsScrollAnimating() const { return m_scrolling.has_value(); }
    void StopMovement();
    // It stands still and ignores drags. Code may still move it at once.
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
    virtual void CollectItemSizes(std::span<float> /*sizes*/) {} // they come with the default in them
    virtual void OnScrollPositionChanged() {}                    // also when the items have changed
    // While binding: asks for a second pass over that holder, which lays it out and takes its size from this.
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
    std::pair<int, int> ItemsInSight() const; // the first, and one past the last
    void Refresh();
    void OnScrolled(Vector2) { Refresh(); }
    void RecycleOutside(int first, int end);
    std::unique_ptr<ItemViewHolder> TakeHolder(int item);
    bool Show(int item); // true if its size has changed

    std::vector<float> m_sizes, m_starts; // from the content's beginning
    float m_viewportLength = 0;           // when they were measured
    std::vector<std::unique_ptr<ItemViewHolder>> m_visible, m_spare;
    std::optional<Scrolling> m_scrolling;
    bool m_frozen = false, m_refreshing = false, m_secondPassWanted = false;

    DESCRIBE(ListView, UiComponent)
};

// A ListView over a block of parameters and a class of holders.
template <class Parameters, class Holder> class ListViewOf : public ListView {
public:
    auto Visible() const {
        return VisibleHolders() |
               std::views::transform([](const auto& holder) -> Holder& { return static_cast<Holder&>(*holder); });
    }

protected:
    const ListViewParameters& GetParameters() const override { return m_parameters; }

    Parameters m_parameters; // authored
};

}
