/*
 * Small helpers for the advert code: logging with a common tag, and conversions of platforms,
 * sizes, versions and delimited text. They keep no state between calls. Where a conversion can
 * fail, the result is an empty optional or an empty string.
 */
#include "services/adverts/providers/Utility.h"
#include "core/logging/ConditionalOutput.h"
#include "core/time/Version.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include "services/adverts/configuration/AdProviderConfiguration.h"

namespace Quovell::Advertisement {

class AdvertisementLogger : public IConditionalLogger {};
const LogCategory<AdvertisementLogger> advertisementLogCategory;

}

namespace Quovell::Advertisement::Utility {

void Log(std::string_view message) { AdvertisementLogger().ConditionalLog(message); }

void LogError(std::string_view message) { QVOutput::LogError("[Advertisement] {}", message); }

void LogError(std::string_view prefix, std::string_view message) {
    // An empty prefix is left out together with its space, so the message doesn't start with a
    // gap.
    LogError(prefix.empty() ? std::string(message) : fmt::format("{} {}", prefix, message));
}

std::string LogPrefix(AdProviderType provider) { return fmt::format("[{}]", ToText(provider)); }

// A platform other than these two appears as its number.
std::string PlatformName(int platform) {
    if (platform == PlatformAdProviderConfiguration::Android) return "Android";
    return platform == PlatformAdProviderConfiguration::IOS ? "iOS" : std::to_string(platform);
}

// With the separator ',' the text "a,b" gives two values if 2 are expected, and nothing if 3 are.
std::optional<std::vector<std::string>> TryGetValues(std::string_view text, std::size_t expectedCount, char separator) {
    std::vector<std::string> values = Split(text, separator);
    if (values.size() != expectedCount) return {};
    return values;
}

std::optional<BannerSize> TryGetBannerSize(std::string_view prefix, BannerType type) {
    if (type == BannerType::Standard) return BannerSize{320, 50};
    if (type == BannerType::MediumRectangle) return BannerSize{300, 250};
    LogError(prefix, fmt::format("No size set for {} type.", ToText(type)));
    return {};
}

bool ContainsCaseInsensitive(std::string_view text, std::string_view phrase) {
    // Both sides are converted to upper case first. An empty phrase is found in every text.
    return ToUpper(text).contains(ToUpper(phrase));
}

std::string AdapterToSDKVersion(const Version& version) {
    const std::string text = version.ToString();
    // Only the part after the last point goes: "11.0" becomes "11", and a text without a point
    // gives an empty string.
    const std::size_t lastPoint = text.rfind('.');
    return lastPoint == std::string::npos ? "" : text.substr(0, lastPoint);
}

}
