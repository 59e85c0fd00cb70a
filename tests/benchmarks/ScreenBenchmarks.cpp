#include "engine/base/Clock.h"
#include "engine/device/Window.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasList.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/layout/LineLayout.h"
#include "support/FlowText.h"
#include "support/TestFont.h"
#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// Makes a column of 50 rows with 8 elements each: a panel, three icons and four outlined labels. Returns the first
// label.
Text& MakePage() {
    Window::SetSize(720, 1280);
    UseTestFont();
    Object& page = Object::Make("Page");
    page.Add<Canvas>();
    AddAuthored<Column>(page, "{ setWidths: true, setHeights: true, spreadWidths: true }");
    for (int i = 0; i < 50; ++i) {
        Object& row = Object::Make("Row", page);
        row.Add<Image>().SetSprite(Sprite::Plain());
        AddAuthored<Row>(row, "{ setWidths: true, setHeights: true, spreadWidths: true, spreadHeights: true }");
        for (int cell = 0; cell < 7; ++cell) {
            Object& element = Object::Make("Cell", row);
            if (cell % 2) element.Add<Image>().SetSprite(Sprite::Plain());
            else AddAuthored<Text>(element, "{ text: Rings 250, size: 30, outline: 3 }");
        }
    }
    return *page.FindBelow<Text>();
}

// Measures the layout and the filling of vertex buffers, without the drawing.
void RunPage(benchmark::State& state, bool textChanges) {
    World world;
    Text& text = MakePage();
    const auto frame = [&] {
        world.Frame(1 / 60.0f);
        Shared<CanvasList>().PrepareDrawing();
    };
    frame();
    for (auto _ : state) {
        if (textChanges)
            // The length changes, so everything behind this text in the buffer must move.
            text.SetText(Clock::Frame() % 2 ? "1,234,567" : "890");
        frame();
    }
}

// Measures shaping, breaking and placing a new text of several lines.
void LayOutAParagraph(benchmark::State& state, std::string_view align) {
    const World world;
    Text& text = AddAuthored<Text>(Object::Make("Paragraph", MakePage().GetObject()),
                                   fmt::format("{{ size: 56, wrap: true, align: {} }}", align));
    text.GetRectangle().SetSize({900, 400});
    const std::string_view words[] = {
        "每局最多可带三个增益道具，让分数飞涨！收集金环，填满能量条，一路冲刺，势不可挡！",
        "Grizmeks drop rings when you roll into them. Springs bank your rings for good!"};
    for (int i = 0; auto _ : state) {
        text.SetText(words[++i % 2]);
        benchmark::DoNotOptimize(text.Glyphs().size());
    }
}

void PageWithOneChangingText(benchmark::State& state) { RunPage(state, true); }
void PageAtRest(benchmark::State& state) { RunPage(state, false); }

}

BENCHMARK_CAPTURE(LayOutAParagraph, Ragged, "left");
BENCHMARK_CAPTURE(LayOutAParagraph, Balanced, "centre");
BENCHMARK(PageWithOneChangingText)->Unit(benchmark::kMillisecond);
BENCHMARK(PageAtRest)->Unit(benchmark::kMillisecond);
