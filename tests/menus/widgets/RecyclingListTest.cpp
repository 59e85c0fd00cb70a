/*
 * Checks a scrolling list that shows any number of entries with at most six elements. The tests
 * fill m_list, move it with ScrollTo and let ExpectInOrder run a frame and compare the elements'
 * world positions with their row numbers. Rows are 100 units high and numbered from 0 at the top.
 */
#include "engine/ui/Align.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "menus/widgets/WidgetTest.h"
#include "support/NumberList.h"
#include <algorithm>
#include <vector>

namespace {

class RecyclingListTest : public WidgetTest {
protected:
    RecyclingListTest() { RunFrames(4); }

    // Position 1 is the top of the list and 0 its bottom.
    void ScrollTo(float position) { m_list.GetObject().Get<ScrollView>().SetPosition(Axis::Vertical, position); }

    // Checks that each element is at the position of its entry, and that every visible entry has an element.
    void ExpectInOrder(int entries) {
        RunFrames(1);
        const Rect view = m_list.GetRectangle().WorldBounds();
        const float top = m_list.Rows().WorldBounds().YMax();
        std::vector<int> shown;
        for (const Ref<NumberRow>& row : m_list.GetObject().FindAllBelow<NumberRow>()) {
            EXPECT_NEAR(Rectangle::Of(*row).WorldBounds().YMax(), top - 100 * row->number, 0.1f);
            shown.push_back(row->number);
        }
        EXPECT_EQ(std::ssize(shown), std::min(entries, 6));
        // Starts at the entry that the view's upper edge cuts: if the list's top is 250 above the
        // view, that is entry 2, which reaches from 200 to 300. A count of 1 rules out gaps as
        // well as two elements for one entry.
        for (int entry = int((top - view.YMax()) / 100); entry < entries && top - 100 * entry > view.y; ++entry)
            EXPECT_EQ(std::ranges::count(shown, entry), 1) << entry;
    }

    NumberList& m_list = NumberList::Make(m_content);
};

TEST_F(RecyclingListTest, SixElementsShowAThousandEntriesWhereverOneScrolls) {
    m_list.Fill(1000, true);
    // Mixes steps of a few rows with long jumps, both ends and both directions.
    for (const float position : {1.0f, 0.999f, 0.997f, 0.5f, 0.502f, 0.0f, 0.003f, 1.0f}) {
        ScrollTo(position);
        ExpectInOrder(1000);
    }
}

TEST_F(RecyclingListTest, AStepOfOneRowBindsOneElement) {
    m_list.Fill(1003, true); // with so many rows, scrolling from 0.5 to 0.499 moves the list by about one row
    ScrollTo(0.5f);
    int bound = 0;
    // The jump to 0.5 must have bound its elements by now, or they would be counted too.
    m_list.OnObjectInitialised().Add(m_list, [&](NumberRow&) { ++bound; });
    ScrollTo(0.499f);
    RunFrames(1);
    EXPECT_EQ(bound, 1);
}

TEST_F(RecyclingListTest, ScrolledDownItBearsShorterAndEmptyLists) {
    for (const int entries : {1000, 20, 0, 3, 50}) {
        m_list.Fill(entries, false);
        RunSeconds(2);
        ExpectInOrder(entries);
        // Leaves the list at its bottom, so that the next and perhaps much shorter Fill meets a
        // position far down.
        ScrollTo(0);
    }
}

}
