/*
 * Checks widgets that show or take an amount: a progress bar, a counter that runs up to its value
 * and a keypad. Each case makes its own widget, feeds it values and compares the text, fill or
 * number that comes out, mostly at the limits: no total, too much progress, a pause, too many
 * digits.
 */
#include "common/ui/widgets/AnimatedCounter.h"
#include "common/ui/widgets/NumberPad.h"
#include "common/ui/widgets/ProgressBar.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "menus/widgets/WidgetTest.h"
#include <vector>

namespace {

using AmountWidgetsTest = WidgetTest;

TEST_F(AmountWidgetsTest, ABarStaysBetweenEmptyAndFull) {
    Object& bar = Place("progress_bar");
    Object& cap = Object::Make("Cap", m_content);
    NamedMember(bar.Get<ProgressBar>(), "m_barEndCap").Write(cap);
    // The fill is progress / total held between 0 and 1, and 0 when the total is 0. The text shows
    // the values as given: 12 of 10 fills the bar but reads 12/10.
    const struct {
        float progress, total, fill;
        const char* text;
    } cases[] = {{250, 1000, 0.25f, "250/1,000"}, {5, 0, 0, "5/0"}, {-1, 10, 0, "-1/10"}, {12, 10, 1, "12/10"}};
    for (const auto& [progress, total, fill, text] : cases) {
        bar.Get<ProgressBar>().SetValues(progress, total);
        EXPECT_EQ(bar.FindChild("Fill")->Get<Image>().Fill(), fill) << text;
        EXPECT_EQ(bar.FindBelow<Text>()->GetText(), text);
        const Rect box = Rectangle::Of(*bar.FindChild("Fill")).WorldBounds();
        // The cap sits where the fill ends, at 0.25 a quarter of the width from the left, and is
        // hidden when the bar is empty or full.
        EXPECT_NEAR(cap.Position().x, box.x + fill * box.width, 0.01f) << text;
        EXPECT_EQ(cap.Active(), fill > 0 && fill < 1) << text;
    }
}

TEST_F(AmountWidgetsTest, ACounterHoldsItsValueAndThenCountsUp) {
    Object& object = Place("counter");
    auto& counter = object.Get<AnimatedCounter>();
    const Text& text = *object.FindBelow<Text>();
    int rings = 100;
    // The counter asks this function for its value, so changing rings is all it takes.
    counter.Initialise([&] { return rings; });
    counter.PauseCounter();
    rings = 160;
    RunFrames(3);
    EXPECT_EQ(text.GetText(), "100");

    counter.UnpauseCounter(1);
    RunSeconds(0.5);
    // Halfway through the second from 100 to 160; the 2 allows for the length of a frame.
    EXPECT_NEAR(std::stoi(text.GetText()), 130, 2);
    RunSeconds(0.6);
    EXPECT_EQ(text.GetText(), "160");
    EXPECT_FALSE(counter.CounterPaused());

    // If the counter is switched off while it counts, it shows the current value when it is back.
    counter.PauseCounter();
    rings = 2000;
    counter.UnpauseCounter(1);
    object.SetActive(false);
    object.SetActive(true);
    RunFrames(2);
    EXPECT_EQ(text.GetText(), "2,000");
}

TEST_F(AmountWidgetsTest, TheKeypadTakesTwoDigitsWithoutALeadingZero) {
    // Leading zeros are dropped, a third digit is ignored, and a single 0 leaves the pad unset.
    const std::pair<std::vector<int>, int> cases[] = {{{0, 0, 7}, 7}, {{1, 0, 3}, 10}, {{0}, NumberPad::UNSET}};
    auto& pad = Object::Make("Pad").Add<NumberPad>();
    for (const auto& [keys, value] : cases) {
        pad.Clear();
        for (const int key : keys) pad.PlayerPressed_ANumber(key);
        EXPECT_EQ(pad.GetCurrentValue(), value);
    }
}

}
