#pragma once
#include "services/adverts/AdTypes.h"
#include <algorithm>

namespace AdHelper {

inline constexpr std::array SupportedAdFormatTypes{AdFormatType::Banner, AdFormatType::Interstitial,
                                                   AdFormatType::RewardedVideo};
inline constexpr std::array FullScreenAdFormatTypes{AdFormatType::Interstitial, AdFormatType::RewardedVideo};

inline bool IsAdFormatTypeValid(AdFormatType format, std::span<const AdFormatType> valid) {
    return std::ranges::find(valid, format) != valid.end();
}
inline bool CoversTheGame(AdFormatType format) { return IsAdFormatTypeValid(format, FullScreenAdFormatTypes); }

}
