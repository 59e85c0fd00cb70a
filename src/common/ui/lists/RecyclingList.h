#pragma once
#include "core/Engine.h"
#include "engine/ui/Align.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiComponent.h"

#include <algorithm>
#include <vector>

// Shows a list of any length in a scroll view with just enough elements to cover the viewport: one that leaves at one
// end comes back at the other, with another entry. It knows entries by number only: see RecyclingScrollRect.
class RecyclingList : public UiComponent, public RectangleWatcher {
public:
    // Across the axis: at the top or left padding, in the middle, at the bottom or right one.
    ENUMERATION(Alignment, Start, Center, End)

    void Clear();
    void RefreshView();
    void ReloadAllData();
    // Measures the viewport anew, once the layout has settled.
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

    // Authored
    Ref<Rectangle> m_listEntryTemplate; // of a fixed length, and hung on the start of the axis
    Ref<ScrollView> m_scrollRect;
    Ref<Rectangle> m_content;  // holds the elements
    Vector2 m_externalPadding; // before and after that, within the scroll view's content
    Padding m_internalPadding;
    float m_spacing = 0;
    float m_allowance = 20; // kept filled beyond each end of the viewport
    int m_resizeOffset = 1; // empty places after the last entry
    Alignment m_childAlignment = Alignment::Center;
    bool m_regenerateOnSizeChanged = false;

    std::vector<Slot> m_slots; // an entry is shown by the slot of its number modulo their count
    int m_dataCount = 0, m_maxObjectsRequired = 0;
    Ref<Running> m_setup;

    DESCRIBE(RecyclingList, UiComponent, m_listEntryTemplate, m_scrollRect, m_content, m_externalPadding,
             m_internalPadding, m_spacing, m_allowance, m_resizeOffset, m_childAlignment, m_regenerateOnSizeChanged)
};
