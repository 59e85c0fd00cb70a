#pragma once
#include "services/adverts/providers/AdFormatProvider.h"

namespace Quovell::Advertisement {

// Shows the publisher's banner, which has the same size and position for every BannerType.
class BannerProvider : public AdFormatProvider, public IBannerProvider {
public:
    void Show(BannerType type) override;
    void Hide(BannerType type) override;
    bool IsShown(BannerType type) const override;

    std::span<const BannerType> BannerTypes() const { return m_bannerTypes; }
    // Logs an error and returns nothing if this provider doesn't serve the type.
    std::optional<std::string_view> TryGetBannerTypeName(BannerType type) const;

protected:
    BannerProvider(const AdProviderSetup& setup, std::vector<BannerType> bannerTypes,
                   const Type& gameDataType = GameData::s_type)
        : AdFormatProvider(AdFormatType::Banner, setup, gameDataType), m_bannerTypes(std::move(bannerTypes)) {}

    void InternalDisable() override;

    virtual bool InternalIsShown(BannerType type) const = 0;
    virtual void InternalShow(BannerType type) = 0;
    virtual void InternalHide(BannerType type) = 0;

private:
    const std::vector<BannerType> m_bannerTypes;
};

}
