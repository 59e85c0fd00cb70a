/*
 * Reports only standard banners as placed at the bottom; a type without a name is logged as an
 * error.
 */
#include "services/adverts/VriskBannerProviderGameData.h"
#include "core/logging/QVOutput.h"

REGISTER_TYPE(VriskBannerProviderGameData);

bool VriskBannerProviderGameData::IsPlacedAtTheBottom(BannerType type) const {
    if (NameOf(type).empty())
        QVOutput::LogError("We don't know if {} type is placed at the bottom.", engine::ToText(type));
    return type == BannerType::Standard;
}
