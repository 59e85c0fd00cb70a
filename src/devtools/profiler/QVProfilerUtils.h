#pragma once
#include "devtools/profiler/QVProfilerGroup.h"
#include "engine/ui/gui/GuiSkin.h"

namespace Quovell::QVProfilerUtils {

inline constexpr std::string_view NotActivePrefix = "(Not active) - ";
inline constexpr std::uint32_t SampleBufferSizeMax = 60;
inline constexpr std::int64_t BytesPerKibibyte = 1 << 10, BytesPerMebibyte = 1 << 20, BytesPerGibibyte = 1 << 30;

std::string FormatMilliseconds(float milliseconds); // "16.7 ms"
std::string FormatBytes(std::int64_t bytes);        // "1023 B", "1.5 KiB"
std::string FormatCount(std::int64_t count);        // "9,999", "12.35k", "1.23M"
std::string Format(std::int64_t value, CounterUnit unit);
std::string WithAtMostDecimals(double value, int decimals);

QVProfilerLayout::References GetAllProfilerData(const QVProfilerGroup& group);

// The styles of the GuiSkin before the profiler changes them. They are restored after the profiler has been drawn.
struct SkinDefaults {
    Gui::Style label, button, horizontalSlider, horizontalSliderThumb;
};
void GUIBeginGlobalReskin(SkinDefaults& saved, int labelFontSize, Ref<GuiSkin> optionalSkin);
void GUIEndGlobalReskin(const SkinDefaults& saved);
void GUIBeginSliderWithButtonsReskin(float screenHeight, float screenWidth);
void GUIEndSliderWithButtonsReskin(const SkinDefaults& saved);

// Draws a slider between two buttons that change the value by `step`. Returns the new value.
float GUILabelSliderWithButton(std::string_view label, float value, float min, float max, float step,
                               std::string_view colour);
void GUIRightAlignedLabel(std::string_view text);

}
