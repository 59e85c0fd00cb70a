#pragma once
#include "common/ui/lists/RecyclingList.h"
#include "core/Engine.h"
#include "engine/ui/Align.h"

#include <vector>

// The base of what shows one entry of a recycling list, and soon another.
template <class Entry> class RecyclingScrollRectElement : public Component {
public:
    virtual void Initialise(const Entry& entry) = 0;
    virtual void OnScroll() {}
};

// A recycling list of entries of one type. The component `Element` stands on the root of the list's template.
template <class Element, class Entry, Axis axis> class RecyclingScrollRect : public RecyclingList {
public:
    void SetEntries(std::vector<Entry> entries, bool resetScroll) {
        m_data = std::move(entries);
        SetEntryCount(int(m_data.size()), resetScroll);
    }

    // Each time that an element has been given an entry and its place.
    Listeners<Element&>& OnObjectInitialised() { return m_onObjectInitialised; }

protected:
    Axis GetAxis() const override { return axis; }
    void TellOfScrolling(Object& element) override { element.Get<Element>().OnScroll(); }

    void BindElement(Object& object, int entry) override {
        Element& element = object.Get<Element>();
        element.Initialise(m_data[entry]);
        m_onObjectInitialised(element);
    }

private:
    std::vector<Entry> m_data;
    Listeners<Element&> m_onObjectInitialised;
};

template <class Element, class Entry>
using VerticalRecyclingScrollRect = RecyclingScrollRect<Element, Entry, Axis::Vertical>;
template <class Element, class Entry>
using HorizontalRecyclingScrollRect = RecyclingScrollRect<Element, Entry, Axis::Horizontal>;
