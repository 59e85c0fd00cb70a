/*
 * Shows a long list with a small pool of elements that are bound to new entries as the list
 * scrolls. Enabling the list starts Setup, which sizes the content, waits for the layout and works
 * out how many elements are needed. Scrolling and data changes both end in PositionChanged, which
 * finds the first entry to show and refills just those slots whose entry has changed. The pool
 * stays empty until Setup has measured the viewport.
 */
#include "common/ui/lists/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include <array>
#include <utility>

REGISTER_TYPE(RecyclingList);

void RecyclingList::OnEnable() {
    MarkDirty();
    m_scrollRect->OnScrolled().Add(Bind<&RecyclingList::PositionChanged>(this));
}

void RecyclingList::OnDisable() {
    if (m_scrollRect) m_scrollRect->OnScrolled().Remove(Bind<&RecyclingList::PositionChanged>(this));
}

void RecyclingList::OnResized() {
    if (m_regenerateOnSizeChanged) MarkDirty();
}

void RecyclingList::MarkDirty() {
    // While a setup is pending, further calls start no second one.
    if (!m_setup && GetObject().Active()) m_setup = StartRoutine(Setup());
}

Routine RecyclingList::Setup() {
    AdjustSizeToFitContents();
    co_await NextFrame();
    co_await NextFrame();
    // A stretch of this length can cut an entry at each end, hence the 2. With a viewport of 400,
    // an allowance of 20 and a stride of 100, 440 / 100 gives 4, plus 2 makes 6 elements.
    m_maxObjectsRequired = FloorToInt((ViewportSize() + 2 * m_allowance) / Stride()) + 2;
    ResizePool();
    RefreshView();
}

void RecyclingList::SetEntryCount(int count, bool resetScroll) {
    m_dataCount = count;
    // Must be compared before ResizePool changes m_slots.
    const bool shrinks = count < std::ssize(m_slots);
    ResizePool();
    AdjustSizeToFitContents();
    if (resetScroll || shrinks) m_scrollRect->SetPosition(GetAxis(), GetAxis() == Axis::Vertical ? 1 : 0);
    ReloadAllData();
}

void RecyclingList::Clear() {
    m_dataCount = 0;
    ResizePool();
}

void RecyclingList::ReloadAllData() {
    // The same index may now stand for other data, so each slot must forget its entry to be bound
    // again.
    for (Slot& slot : m_slots) slot.entry = -1;
    RefreshView();
}

void RecyclingList::RefreshView() { PositionChanged(m_scrollRect->Position()); }

float RecyclingList::ViewportSize() const { return Along(m_scrollRect->Viewport().Size(), GetAxis()); }

void RecyclingList::AdjustSizeToFitContents() {
    const int places = m_dataCount + m_resizeOffset;
    const float size = m_internalPadding.Both(GetAxis()) + ElementSize() * places + m_spacing * std::max(places - 1, 0);
    m_scrollRect->Content()->SetSize(GetAxis(), size + m_externalPadding.x + m_externalPadding.y);
    m_content->SetSize(GetAxis(), size);
}

void RecyclingList::ResizePool() {
    const std::size_t wanted = std::min(m_maxObjectsRequired, m_dataCount);
    for (; m_slots.size() > wanted; m_slots.pop_back()) m_slots.back().element->Destroy();
    while (m_slots.size() < wanted) {
        Object& element = m_listEntryTemplate->GetObject().Copy(m_content->GetObject());
        element.SetName(fmt::format("{}{}", m_listEntryTemplate->Name(), m_slots.size()));
        element.SetActive(true);
        m_slots.push_back({element});
    }
}

void RecyclingList::PositionChanged(Vector2 position) {
    if (m_slots.empty()) return;
    const int first = IndexOfFirstEntry(Along(position, GetAxis()));
    for (int entry = first; entry < first + std::ssize(m_slots) && entry < m_dataCount; ++entry) {
        Slot& slot = m_slots[entry % m_slots.size()];
        // Consecutive entries fall into different slots. With 6 slots, a first entry of 7 uses
        // slots 1 to 5 and then 0. When the first entry becomes 8, only slot 1 changes, from entry
        // 7 to 13.
        if (std::exchange(slot.entry, entry) == entry) continue;
        Place(*slot.element, entry);
        BindElement(*slot.element, entry);
    }
    for (const Slot& slot : m_slots) TellOfScrolling(*slot.element);
}

int RecyclingList::IndexOfFirstEntry(float position) const {
    const float share = GetAxis() == Axis::Vertical ? 1 - position : position;
    const float offset = share * std::max(Along(m_content->Size(), GetAxis()) - ViewportSize(), 0.0f);
    const float lead = StartPadding() + m_externalPadding.x + m_allowance + ElementSize();
    // Skips the entries that end more than m_allowance before the viewport. With elements of 90, a
    // stride of 100, an allowance of 20 and no padding, an offset of 350 gives (350 - 110) / 100 =
    // 2.4, so entry 3 is first. The upper limit keeps the whole pool in use at the end of the
    // list.
    return Clamp(CeilToInt((offset - lead) / Stride()), 0, m_dataCount - int(m_slots.size()));
}

void RecyclingList::Place(Object& element, int entry) const {
    const bool vertical = GetAxis() == Axis::Vertical;
    const Padding& padding = m_internalPadding;
    const std::array byAlignment{vertical ? padding.left : padding.top, 0.0f,
                                 -(vertical ? padding.right : padding.bottom)};
    const float across = byAlignment.at(int(m_childAlignment)), along = PositionFromEntryIndex(entry);
    // The y axis points up, so later entries of a vertical list need a more negative y.
    Rectangle::Of(element).SetAnchoredPosition(vertical ? Vector2(across, -along) : Vector2(along, across));
}
