#pragma once
#include "common/ui/lists/RecyclingList.h"
#include "core/Engine.h"
#include "engine/ui/Align.h"
#include <vector>

// Base class for the elements of a RecyclingScrollRect. Initialise is called again whenever the element is to show
// another entry.
template <class Entry> class RecyclingScrollRectElement : public Component {
public:
    virtual void Initialise(const Entry& entry) = 0;
    virtual void OnScroll() {}
};

// A RecyclingList that shows each `Entry` with an `Element` component. The list copies its elements from the object
// m_listEntryTemplate, which must have an `Element`.
template <class Element, class Entry, Axis axis> class RecyclingScrollRect : public RecyclingList {
public:
    void SetEntries(std::vector<Entry> entries, bool resetScroll) {
        m_data = std::move(entries);
        SetEntryCount(int(m_data.size()), resetScroll);
    }

    // The listeners are called after each Element::Initialise, when the element is already at its position in the list.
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
