/*
 * Switches the one shared publisher banner on and off. Showing needs the format to be enabled, and
 * the BannerType makes no difference to the SDK calls.
 */
#include "services/adverts/providers/BannerProvider.h"
#include "services/adverts/providers/Utility.h"
#include "services/adverts/sdk/PublisherAdverts.h"

namespace Quovell::Advertisement {

namespace {

QelboADBannerLogic& Sdk() { return Shared<QelboADBannerLogic>(); }

}

bool BannerProvider::IsShown(BannerType) const { return IsEnabled() && Sdk().IsShown(); }

void BannerProvider::Show(BannerType type) {
    if (!IsEnabled() || IsShown(type)) return;
    Sdk().SetBannerLocation(QelboADBannerLogic::AdLocation::BOTTOM_CENTER);
    Sdk().SetAdEnable(true);
}

void BannerProvider::Hide(BannerType type) {
    if (IsShown(type)) Sdk().SetAdEnable(false);
}

// Calls the SDK directly rather than through Hide: IsShown is false once the format is no longer
// enabled, so Hide could leave the banner up.
void BannerProvider::InternalDisable() { Sdk().SetAdEnable(false); }

std::optional<std::string_view> BannerProvider::TryGetBannerTypeName(BannerType type) const {
    if (std::ranges::count(m_bannerTypes, type) && !NameOf(type).empty()) return NameOf(type);
    Utility::LogError(LogPrefix(), fmt::format("No name set for {} type.", ToText(type)));
    return {};
}

}
