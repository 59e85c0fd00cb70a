#include "devtools/profiler/QVProfilerUtils.h"
#include "engine/text/Numbers.h"
#include "engine/ui/gui/Gui.h"

namespace Quovell::QVProfilerUtils {
namespace {

std::string BlankIfZero(std::int64_t value) { return value == 0 ? "" : std::to_string(value); }

}

std::string WithAtMostDecimals(double value, int decimals) {
    std::string text = ToFixedText(value, decimals);
    text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.')) text.pop_back();
    return text;
}

std::string FormatMilliseconds(float milliseconds) { return ToFixedText(milliseconds, 1) + " ms"; }

std::string FormatBytes(std::int64_t bytes) {
    for (const auto& [size, unit] :
         {std::pair(BytesPerGibibyte, " GiB"), {BytesPerMebibyte, " MiB"}, {BytesPerKibibyte, " KiB"}})
        if (bytes >= size) return ToFixedText(float(bytes) / size, 1) + unit;
    return BlankIfZero(bytes) + " B";
}

std::string FormatCount(std::int64_t count) {
    if (count >= 1'000'000) return WithAtMostDecimals(count / 1e6, count >= 100'000'000 ? 1 : 2) + "M";
    if (count >= 10'000) return WithAtMostDecimals(count / 1e3, count >= 100'000 ? 1 : 2) + "k";
    return ToShownText(count);
}

std::string Format(std::int64_t value, CounterUnit unit) {
    switch (unit) {
    case CounterUnit::Undefined: return std::to_string(value);
    case CounterUnit::Nanoseconds: return FormatMilliseconds(value / 1e6f);
    case CounterUnit::Bytes: return FormatBytes(value);
    case CounterUnit::Count: return FormatCount(value);
    case CounterUnit::Percent: return fmt::format(" {} %", value * 100);
    case CounterUnit::Hertz: return fmt::format(" {} Hz", BlankIfZero(value));
    }
    throw std::out_of_range("unit");
}

QVProfilerLayout::References GetAllProfilerData(const QVProfilerGroup& group) {
    QVProfilerLayout::References all;
    for (const QVProfilerLayout& layout : group.LayoutList())
        all.insert(all.end(), layout.DataList().begin(), layout.DataList().end());
    return all;
}

void GUIBeginGlobalReskin(SkinDefaults& saved, int labelFontSize, Ref<GuiSkin> optionalSkin) {
    if (optionalSkin) Gui::SetSkin(optionalSkin);
    GuiSkin& skin = Gui::Skin();
    saved = {skin.label, skin.button, skin.horizontalSlider, skin.horizontalSliderThumb};
    skin.label.tags = true;
    skin.label.fontSize = labelFontSize;
}

void GUIEndGlobalReskin(const SkinDefaults& saved) {
    Gui::Skin().label = saved.label;
    GUIEndSliderWithButtonsReskin(saved);
}

void GUIBeginSliderWithButtonsReskin(float screenHeight, float screenWidth) {
    GuiSkin& skin = Gui::Skin();
    skin.button.size = skin.horizontalSliderThumb.size = {screenWidth * 0.1f, screenHeight * 0.025f};
    skin.horizontalSlider.size.y = skin.button.size.y;
}

void GUIEndSliderWithButtonsReskin(const SkinDefaults& saved) {
    GuiSkin& skin = Gui::Skin();
    skin.button = saved.button;
    skin.horizontalSlider = saved.horizontalSlider;
    skin.horizontalSliderThumb = saved.horizontalSliderThumb;
}

float GUILabelSliderWithButton(std::string_view label, float value, float min, float max, float step,
                               std::string_view colour) {
    {
        const Gui::SideBySide row;
        Gui::Label(label);
        GUIRightAlignedLabel(fmt::format("[<color={}>{}</color>]", colour, WithAtMostDecimals(value, 1)));
    }
    const Gui::SideBySide row;
    if (Gui::Button("-")) value -= step;
    Gui::Slider(value, min, max, Gui::Room() - Gui::Skin().button.size.x - Gui::spacing);
    if (Gui::Button("+")) value += step;
    return std::clamp(value, min, max);
}

void GUIRightAlignedLabel(std::string_view text) {
    Gui::Style style = Gui::Skin().label.WithWidth(Gui::Room());
    style.align = Align::TopRight;
    Gui::Label(text, style);
}

}
