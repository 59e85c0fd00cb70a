#include "engine/ui/lists/ListView.h"
#include "ScreenTest.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct Holder : ItemViewHolder {
    bool isHeading = false;
};

// A list of numbers. Every tenth item is a heading with half the usual height, which the list learns only when it lays
// out the heading.
class Numbers : public ListViewOf<ListViewParameters, Holder> {
public:
    ListViewParameters& Parameters() { return m_parameters; }
    std::vector<int> Shown() const {
        std::vector<int> items;
        for (const Holder& holder : Visible()) items.push_back(holder.ItemIndex());
        return items;
    }

    Ref<Rectangle> source;
    bool hasHeadings = false;
    int made = 0, bound = 0, recycled = 0;

protected:
    bool IsHeading(int item) const { return hasHeadings && item % 10 == 0; }
    std::unique_ptr<ItemViewHolder> MakeHolder(int item) override {
        auto holder = std::make_unique<Holder>();
        holder->isHeading = IsHeading(item);
        holder->Init(*source, *m_parameters.content);
        ++made;
        return holder;
    }
    bool CanShow(const ItemViewHolder& holder, int item) const override {
        return static_cast<const Holder&>(holder).isHeading == IsHeading(item);
    }
    void BindHolder(ItemViewHolder& holder) override {
        ++bound;
        EXPECT_TRUE(CanShow(holder, holder.ItemIndex()));
        if (IsHeading(holder.ItemIndex())) ScheduleSecondPass();
    }
    float SizeOnSecondPass(ItemViewHolder&) override { return 50; }
    void BeforeRecycle(ItemViewHolder&) override { ++recycled; }

    DESCRIBE(Numbers, ListViewOf)
};
REGISTER_TYPE(Numbers);

// Test fixture with a list of a thousand items, each 100 high, in a viewport of 400 x 400.
class ListViewTest : public ScreenTest {
protected:
    Numbers& MakeList(const std::function<void(Numbers&)>& prepare = {}) {
        Rectangle& viewport = Box({0, 0}, {400, 400});
        viewport.GetObject().SetActive(false);
        Numbers& list = viewport.GetObject().Add<Numbers>();
        list.Parameters().content = Box({0, 0}, {400, 400}, viewport);
        list.source = Box({0, 0}, {100, 100});
        if (prepare) prepare(list);
        viewport.GetObject().SetActive(true);
        list.ResetItems(1000);
        RunFrames(1);
        return list;
    }
};

TEST_F(ListViewTest, OnlyWhatIsInSightHasAHolderAlongEitherAxis) {
    for (const bool horizontal : {false, true}) {
        Numbers& list = MakeList([&](Numbers& it) { it.Parameters().horizontal = horizontal; });
        EXPECT_THAT(list.Shown(), ElementsAre(0, 1, 2, 3));
        list.ScrollTo(500, 0.5f, 0.5f);
        EXPECT_THAT(list.Shown(), ElementsAre(498, 499, 500, 501, 502));
        EXPECT_EQ(list.MiddleHolder()->ItemIndex(), 500);
        EXPECT_NEAR(Along(Vector2(list.MiddleHolder()->Root().GetObject().Position() - list.GetObject().Position()),
                          horizontal ? Axis::Horizontal : Axis::Vertical),
                    0, 0.1f);
        list.ScrollTo(999);
        EXPECT_EQ(list.Position(), 0);
        EXPECT_EQ(list.made, 5);

        list.RemoveItems(2, 998);
        EXPECT_THAT(list.Shown(), ElementsAre(0, 1));
        EXPECT_EQ(list.bound - list.recycled, 2);
    }
}

TEST_F(ListViewTest, HoldersServeTheirOwnKindAndSettleTheirSize) {
    Numbers& list = MakeList([](Numbers& it) { it.hasHeadings = true; });
    EXPECT_THAT(list.Shown(), ElementsAre(0, 1, 2, 3, 4));
    ASSERT_TRUE(list.SmoothScrollTo(45, 1));
    EXPECT_FALSE(list.SmoothScrollTo(0, 1, 0, 0, /*replace=*/false));
    RunSeconds(1.1);
    EXPECT_FALSE(list.IsScrollAnimating());
    EXPECT_EQ(list.InsetOf(45), 0);
    EXPECT_LE(list.made, 6);
}

TEST_F(ListViewTest, ADragEndsInTheMiddleOfAnItemUnlessTheListIsFrozen) {
    Numbers& list = MakeList([](Numbers& it) { it.Parameters().snapSeconds = 0.2f; });
    const auto drag = [this] {
        Down({200, 20});
        for (float y = 50; y < 400; y += 30) Move({200, y});
        Up();
        RunSeconds(3);
    };
    drag();
    const int middle = list.MiddleHolder()->ItemIndex();
    EXPECT_GT(middle, 5);
    EXPECT_NEAR(list.InsetOf(middle), 150, 0.5f);

    Input::TurnWheel({0, -1}, Vector2(200, 200) / Screen::Size());
    RunSeconds(2);
    EXPECT_NEAR(list.InsetOf(middle + 1), 150, 0.5f);
    Input::TurnWheel({0, 1}, Vector2(200, 200) / Screen::Size());
    RunSeconds(2);

    list.SetFrozen(true);
    drag();
    EXPECT_EQ(list.MiddleHolder()->ItemIndex(), middle);
}

TEST_F(ListViewTest, AListThatSnapsKeepsItsMiddleItemInAnotherWindow) {
    Numbers& list = MakeList([](Numbers& it) { it.Parameters().snapSeconds = 0.2f; });
    list.ScrollTo(500, 0.5f, 0.5f);
    for (const float length : {900.0f, 150.0f, 400.0f}) {
        list.GetRectangle().SetSize(Axis::Vertical, length);
        RunFrames(1);
        EXPECT_EQ(list.MiddleHolder()->ItemIndex(), 500) << length;
        EXPECT_NEAR(list.InsetOf(500), (length - 100) / 2, 0.5f);
    }
}

}
