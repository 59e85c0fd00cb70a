#include "engine/ui/lists/ListView.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

REGISTER_TYPE(ListView);

namespace {

constexpr float nearEnough = 0.5f; // units; smaller differences between scroll positions are ignored

}

// Returns the list's ScrollView. Adds the ScrollView if there is none yet, because code may use a list before its
// OnCreate() has run.
ScrollView& ListView::Scroller() const {
    if (const Ref<ScrollView> scroller = GetObject().Find<ScrollView>()) return *scroller;
    ScrollView& scroller = GetObject().Add<ScrollView>();
    scroller.SetContent(GetParameters().content);
    return scroller;
}

void ListView::OnCreate() {
    Scroller().OnScrolled().Add(Bind<&ListView::OnScrolled>(this));
    Rebuild();
}

void ListView::OnUpdate() {
    if (m_viewportLength != ViewportLength()) Rebuild();
    if (m_frozen) return;
    if (Scroller().FollowsWheel()) m_scrolling.reset();
    if (m_scrolling) Animate();
    else if (GetParameters().snapSeconds > 0) Snap();
}

float ListView::DeltaTime() const {
    return GetParameters().useUnscaledTime ? Clock::UnscaledFrameTime() : Clock::FrameTime();
}

void ListView::ResetItems(int count) {
    RecycleOutside(0, 0);
    m_scrolling.reset();
    m_sizes.assign(count, GetParameters().defaultItemSize);
    Rebuild();
}

void ListView::RemoveItems(int first, int count) {
    RecycleOutside(0, first);
    m_scrolling.reset();
    m_sizes.erase(m_sizes.begin() + first, m_sizes.begin() + first + count);
    Rebuild();
}

void ListView::Rebuild() {
    const ListViewParameters& parameters = GetParameters();
    const ItemViewHolder* middle = parameters.snapSeconds > 0 ? MiddleHolder() : nullptr;
    for (const Axis axis : bothAxes) Scroller().SetScrolls(axis, axis == GetAxis() && parameters.dragEnabled);
    if (parameters.snapSeconds > 0) Scroller().SetWheelStep(parameters.defaultItemSize + parameters.spacing);
    CollectItemSizes(m_sizes);
    Measure();
    // A list that snaps keeps its middle item when the window changes its size.
    SetScrolled(middle ? Goal(middle->m_itemIndex, 0.5f, 0.5f) : Clamp(Scrolled(), 0, Range()));
}

void ListView::Measure() {
    const ListViewParameters& parameters = GetParameters();
    const Axis axis = GetAxis();
    m_starts.clear();
    float end = parameters.padding.Before(axis);
    for (const float size : m_sizes) {
        m_starts.push_back(m_starts.empty() ? end : end + parameters.spacing);
        end = m_starts.back() + size;
    }
    m_viewportLength = ViewportLength();
    const float length = end + parameters.padding.Both(axis) - parameters.padding.Before(axis);
    parameters.content->SetFromEdge(axis, -Scrolled(), length);
    for (const auto& holder : m_visible)
        holder->Root().SetFromEdge(axis, m_starts[holder->m_itemIndex], m_sizes[holder->m_itemIndex]);
}

float ListView::ViewportLength() const { return Along(GetRectangle().Size(), GetAxis()); }

float ListView::Range() const {
    return std::max(Along(GetParameters().content->Size(), GetAxis()) - ViewportLength(), 0.0f);
}

float ListView::Scrolled() const {
    const Rectangle& content = *GetParameters().content;
    return GetAxis() == Axis::Vertical ? content.UpperRightOffset().y : -content.LowerLeftOffset().x;
}

void ListView::SetScrolled(float scrolled) {
    Rectangle& content = *GetParameters().content;
    content.SetFromEdge(GetAxis(), -scrolled, Along(content.Size(), GetAxis()));
    Refresh();
}

float ListView::InsetOf(int item) const { return m_starts.at(item) - Scrolled(); }

float ListView::Position() const { return Range() > 0 ? 1 - Scrolled() / Range() : 1; }

void ListView::SetPosition(float position) {
    StopMovement();
    SetScrolled((1 - position) * Range());
}

Vector2 ListView::Velocity() const { return Scroller().Velocity(); }

void ListView::SetVelocity(Vector2 velocity) { Scroller().SetVelocity(velocity); }

void ListView::StopMovement() {
    m_scrolling.reset();
    Scroller().StopMovement();
}

void ListView::SetFrozen(bool frozen) {
    m_frozen = frozen;
    if (frozen) StopMovement();
    Scroller().SetEnabled(!frozen);
}

float ListView::Goal(int item, float viewportOffset, float itemPivot) const {
    return Clamp(m_starts.at(item) + m_sizes[item] * itemPivot - ViewportLength() * viewportOffset, 0, Range());
}

void ListView::ScrollTo(int item, float viewportOffset, float itemPivot) {
    StopMovement();
    SetScrolled(Goal(item, viewportOffset, itemPivot));
}

bool ListView::SmoothScrollTo(int item, float seconds, float viewportOffset, float itemPivot, bool replace,
                              Callback<void()> onDone) {
    if (item < 0 || item >= ItemCount() || (m_scrolling && !replace)) return false;
    StopMovement();
    m_scrolling = {item, viewportOffset, itemPivot, Scrolled(), seconds, 0, onDone};
    return true;
}

// Moves the list towards the goal of SmoothScrollTo(). Calculates the goal again in each frame, because items may
// change their size meanwhile.
void ListView::Animate() {
    m_scrolling->elapsed += DeltaTime();
    const Scrolling step = *m_scrolling;
    const bool arrives = step.elapsed >= step.seconds;
    const float goal = Goal(step.item, step.viewportOffset, step.itemPivot);
    const float share = arrives ? 1 : GetParameters().scrollCurve.Evaluate(step.elapsed / step.seconds);
    if (arrives) m_scrolling.reset();
    SetScrolled(step.from + (goal - step.from) * share);
    if (arrives) step.onDone();
}

void ListView::Snap() {
    const ItemViewHolder* middle = MiddleHolder();
    if (!middle || Scroller().Dragging() || Scroller().FollowsWheel()) return;
    if (std::abs(Along(Velocity(), GetAxis())) >= GetParameters().snapBelowSpeed) return;
    if (Scrolled() < -nearEnough || Scrolled() > Range() + nearEnough) return; // the ScrollView springs back by itself
    if (std::abs(Goal(middle->m_itemIndex, 0.5f, 0.5f) - Scrolled()) > nearEnough)
        SmoothScrollTo(middle->m_itemIndex, GetParameters().snapSeconds, 0.5f, 0.5f);
}

void ListView::OnBeginDrag(const PointerEvent&) {
    if (GetParameters().dragEnabled) m_scrolling.reset();
}

ItemViewHolder* ListView::HolderOf(int item) const {
    const auto found = std::ranges::find(m_visible, item, &ItemViewHolder::m_itemIndex);
    return found == m_visible.end() ? nullptr : found->get();
}

ItemViewHolder* ListView::MiddleHolder() const {
    const auto nearest = std::ranges::min_element(m_visible, {}, [this](const auto& holder) {
        return std::abs(InsetOf(holder->m_itemIndex) + (m_sizes[holder->m_itemIndex] - m_viewportLength) / 2);
    });
    return nearest == m_visible.end() ? nullptr : nearest->get();
}

std::pair<int, int> ListView::ItemsInSight() const {
    const float from = Scrolled(), to = from + ViewportLength();
    const int end = int(std::ranges::lower_bound(m_starts, to) - m_starts.begin());
    int first = end;
    while (first > 0 && m_starts[first - 1] + m_sizes[first - 1] > from) --first;
    return {first, end};
}

void ListView::Refresh() {
    if (std::exchange(m_refreshing, true)) return;
    {
        const Finally done([this] { m_refreshing = false; });
        for (bool resized = true; resized;) {
            const auto [first, end] = ItemsInSight();
            RecycleOutside(first, end);
            resized = false;
            for (int item = first; item < end; ++item)
                if (!HolderOf(item)) resized |= Show(item);
            if (resized) Measure();
        }
        for (const auto& holder : m_spare) holder->Root().GetObject().SetActive(false);
    }
    OnScrollPositionChanged();
}

// Makes the views of all items outside of this range available for other items. Refresh() deactivates the views that no
// other item needs.
void ListView::RecycleOutside(int first, int end) {
    for (auto& holder : m_visible) {
        if (holder->m_itemIndex >= first && holder->m_itemIndex < end) continue;
        BeforeRecycle(*holder);
        holder->m_itemIndex = -1;
        m_spare.push_back(std::move(holder));
    }
    std::erase(m_visible, nullptr);
}

std::unique_ptr<ItemViewHolder> ListView::TakeHolder(int item) {
    for (auto spare = m_spare.rbegin(); spare != m_spare.rend(); ++spare) {
        if (!CanShow(**spare, item)) continue;
        std::unique_ptr<ItemViewHolder> holder = std::move(*spare);
        std::erase(m_spare, nullptr);
        return holder;
    }
    return MakeHolder(item);
}

bool ListView::Show(int item) {
    const auto place = std::ranges::lower_bound(m_visible, item, {}, &ItemViewHolder::m_itemIndex);
    ItemViewHolder& holder = **m_visible.insert(place, TakeHolder(item));
    holder.m_itemIndex = item;
    holder.Root().SetFromEdge(GetAxis(), m_starts[item], m_sizes[item]);
    holder.Root().GetObject().SetActive(true);

    m_secondPassWanted = false;
    BindHolder(holder);
    if (!m_secondPassWanted) return false;

    holder.MarkForRebuild();
    Layout::Now(holder.Root());
    holder.UnmarkForRebuild();
    const float size = SizeOnSecondPass(holder);
    holder.Root().SetFromEdge(GetAxis(), m_starts[item], size);
    const bool resized = size != m_sizes[item];
    m_sizes[item] = size;
    return resized;
}

}
