#pragma once
#include "core/Engine.h"
#include "engine/ui/Align.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiComponent.h"
#include <algorithm>
#include <vector>

// Shows a list of any length in a scroll view with only a few elements. An element that scrolls out at one end is used
// again at the other end.
class RecyclingList : public UiComponent, public RectangleWatcher {
public:
    // Alignment of the elements: left, centre or right in a vertical list, and top, centre or bottom in a horizontal
    // list.
    ENUMERATION(Alignment, Start, Center, End)

    void Clear();
    void RefreshView();
    void ReloadAllData();
    // Measures the viewport again, as soon as the layout has settled.
    void MarkDirty();
    float PositionFromEntryIndex(int entry) const { return StartPadding() + Stride() * entry; }

    void OnResized() override;

protected:
    void OnEnable() override;
    void OnDisable() override;

    virtual Axis GetAxis() const = 0;
    virtual void BindElement(Object& element, int entry) = 0;
    virtual void TellOfScrolling(Object& element) = 0;
    void SetEntryCount(int count, bool resetScroll);

private:
    struct Slot {
        Ref<Object> element;
        int entry = -1;
    };

    Routine Setup();
    void AdjustSizeToFitContents();
    void ResizePool();
    void PositionChanged(Vector2 position);
    int IndexOfFirstEntry(float position) const;
    void Place(Object& element, int entry) const;

    float StartPadding() const { return m_internalPadding.Before(GetAxis()); }
    float ElementSize() const { return Along(m_listEntryTemplate->SizeDelta(), GetAxis()); }
    float Stride() const { return std::max(ElementSize() + m_spacing, 1.0f); }
    float ViewportSize() const;

    // The template must have a fixed size. Its anchors must be at the start of the list: at the top or on the left.
    Ref<Rectangle> m_listEntryTemplate;
    Ref<ScrollView> m_scrollRect;
    Ref<Rectangle> m_content;  // parent of the elements
    Vector2 m_externalPadding; // space before (x) and after (y) m_content in the scroll view
    Padding m_internalPadding;
    float m_spacing = 0;
    float m_allowance = 20; // elements also fill this length beyond each end of the viewport
    int m_resizeOffset = 1; // the list ends with an empty space, which has room for this many entries
    Alignment m_childAlignment = Alignment::Center;
    bool m_regenerateOnSizeChanged = false;

    std::vector<Slot> m_slots; // entry i is shown by slot i % m_slots.size()
    int m_dataCount = 0, m_maxObjectsRequired = 0;
    Ref<Running> m_setup;

    DESCRIBE(RecyclingList, UiComponent, m_listEntryTemplate, m_scrollRect, m_content, m_externalPadding,
             m_internalPadding, m_spacing, m_allowance, m_resizeOffset, m_childAlignment, m_regenerateOnSizeChanged)
};
