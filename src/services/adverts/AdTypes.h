#pragma once
#include "core/Engine.h"

ENUMERATION(AdFormatType, Interstitial, Banner, RewardedVideo)
ENUMERATION(AdProviderType, Stub)
ENUMERATION(InterstitialType, Standard, CrossPromotion)
ENUMERATION(BannerType, Standard, MediumRectangle)
// Advert networks from which an AdMediator can take adverts. This game uses none.
enum class MediatedAdNetworkType : int {};

inline constexpr std::array InterstitialTypes{InterstitialType::Standard, InterstitialType::CrossPromotion};
inline constexpr std::array<MediatedAdNetworkType, 0> MediatedAdNetworkTypes{};

// Describes an advert that has been loaded.
struct AdFormatProviderInfo {
    AdProviderType provider = AdProviderType::Stub;
    AdFormatType format = AdFormatType::Interstitial;
    std::string network;
    InterstitialType interstitialType = InterstitialType::Standard;
};
