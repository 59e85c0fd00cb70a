/*
 * Times frames of two kinds of user interface: labels bound to a property that doesn't change, and
 * a list that scrolls constantly. Both build on MakePage, which sets the window size and the font
 * before it makes the canvas, and both need a World before that.
 */
#include "common/ui/bindings/VriskPropertyBinding.h"
#include "engine/device/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "support/NumberList.h"
#include "support/TestFont.h"
#include <benchmark/benchmark.h>

namespace {

class Tally : public Component {
    int m_rings = 1234;

    DESCRIBE(Tally, Component, m_rings)
};
REGISTER_TYPE(Tally);

Object& MakePage() {
    Window::SetSize(720, 1280);
    UseTestFont();
    return Object::Make("Page").Add<Canvas>().GetObject();
}

void FrameOfAHundredIdleBindings(benchmark::State& state) {
    World world;
    Object& page = MakePage();
    Tally& tally = page.Add<Tally>();
    for (int i = 0; i < 100; ++i) {
        Object& label = Object::Make("Label", page);
        Text& text = label.Add<Text>();
        // Connects the described field m_rings to the label's text. Nothing changes the field
        // later, so the measured frames show what idle bindings cost.
        label.Add<VriskPropertyBinding>().Connect({tally, "rings"}, {text, "text"});
    }
    for (auto _ : state) world.Frame(1 / 60.0f);
}
BENCHMARK(FrameOfAHundredIdleBindings);

// Scrolls up and down over the same twelve rows, however long the list is.
void FrameOfAScrollingList(benchmark::State& state) {
    World world;
    NumberList& list = NumberList::Make(MakePage());
    list.Fill(int(state.range()), true);
    ScrollView& view = list.GetObject().Get<ScrollView>();
    const float range = list.Rows().Height() - list.GetRectangle().Height();
    for (auto _ : state) {
        // The offset from the middle goes from -600 to 600 and back in 80 frames, 30 units a
        // frame: frame 10 gives 300 - 600 = -300. Dividing by the range turns it into a fraction
        // of the list, so the speed in units is the same for 20 rows as for 10,000.
        view.SetPosition(Axis::Vertical, 0.5f + (PingPong(Clock::Frame() % 80 * 30, 1200) - 600) / range);
        world.Frame(1 / 60.0f);
    }
}
BENCHMARK(FrameOfAScrollingList)->Arg(20)->Arg(10'000);

}
