#include "shell/device/SupportedDevices.h"
#include "engine/device/Device.h"

namespace {

constexpr int androidUltraLowMemoryCutOff = 300; // MB

// Device models that always count as mid-end, whatever their memory and processors are. An entry also applies to longer
// model names that contain it.
constexpr std::string_view midEndModels[] = {
    "GT-I9500",  "GT-I9505",         "GT-I9506",  "GT-I9507",  "GT-I9508", "GT-I9515",  "SAMSUNG-SGH-I337", "SC-04E",
    "SCH-I545",  "SCH-I959",         "SCH-R970",  "SGH-I337M", "SGH-M919", "SGH-S970G", "SHV-E300K",        "SHV-E300L",
    "SHV-E300S", "SHV-E330K",        "SHV-E330L", "SM-S975L",  "SPH-L720", "GT-N7100",  "GT-N7102",         "GT-N7105",
    "GT-N7108",  "SAMSUNG-SGH-I317", "SC-02E",    "SCH-I605",  "SCH-N719", "SCH-R950",  "SGH-I317M",        "SGH-T889",
    "SHV-E250K", "SHV-E250L",        "SHV-E250S", "SPH-L900"};
constexpr std::string_view highEndModels[] = {"SC-03K", "SCV39", "SM-G965", "ONEPLUS A5000"};

bool IsOneOf(std::span<const std::string_view> models) {
    return std::ranges::any_of(models, [](std::string_view model) { return Device::model().contains(model); });
}

}

SupportedDevices::android SupportedDevices::DetectAndroidType() {
    if (IsOneOf(midEndModels)) return android::midEnd;
    if (IsOneOf(highEndModels)) return android::highEnd;

    const int megabytes = Device::memory();
    if (megabytes < androidUltraLowMemoryCutOff) return android::ultraLowEnd;

    const std::string& graphics = Device::graphicsVersion();
    const bool hasNewGraphics = graphics.contains("3.1") || graphics.contains("3.2");
    if (Device::processors() >= 4 && megabytes > 2000 && hasNewGraphics) return android::highEnd;
    return Device::shaderLevel() < 21 || megabytes <= 1536 ? android::lowEnd : android::midEnd;
}
