/*
 * Builds a small recycling list for tests out of a scroll view, a rectangle for the rows and a row
 * template. Fill() makes each entry equal to its index, so the number in a row tells which entry
 * the row shows at the moment.
 */
#pragma once
#include "common/ui/lists/RecyclingScrollRect.h"
#include "engine/scene/NamedMember.h"
#include "engine/ui/ScrollView.h"
#include "support/FlowText.h"
#include <numeric>

class NumberRow : public RecyclingScrollRectElement<int> {
public:
    void Initialise(const int& entry) override { number = entry; }

    // Entries from Fill() start at 0, so -1 marks a row that has not been given an entry.
    int number = -1;

    DESCRIBE(NumberRow, Component)
};
inline REGISTER_TYPE(NumberRow);

// A recycling list that shows the numbers 0, 1, 2 and so on. A row is 100 units high, and 400 units are visible.
class NumberList : public VerticalRecyclingScrollRect<NumberRow, int> {
public:
    static NumberList& Make(Object& parent) {
        Object& object = Object::Make("List", parent);
        // Keeps the list inactive until its template, view and content are set below.
        object.SetActive(false);
        AddAuthored<Rectangle>(object, "{ size: [400, 400] }");
        auto& rows = AddAuthored<Rectangle>(Object::Make("Rows", object), "{ at: top }");
        auto& row = AddAuthored<Rectangle>(Object::MakeTemplate("Row"), "{ at: top, size: [0, 100] }");
        row.GetObject().Add<NumberRow>();
        auto& view = object.Add<ScrollView>();
        view.SetContent(rows);

        auto& list = object.Add<NumberList>();
        // The members are reached by their names as strings, so these must change along with the
        // names in the list's class.
        NamedMember(list, "listEntryTemplate").Write(row);
        NamedMember(list, "scrollRect").Write(view);
        NamedMember(list, "content").Write(rows);
        object.SetActive(true);
        return list;
    }

    Rectangle& Rows() const { return *GetObject().Get<ScrollView>().Content(); }

    void Fill(int count, bool resetScroll) {
        std::vector<int> numbers(count);
        std::iota(numbers.begin(), numbers.end(), 0);
        SetEntries(std::move(numbers), resetScroll);
    }

    DESCRIBE(NumberList, RecyclingList)
};
inline REGISTER_TYPE(NumberList);
