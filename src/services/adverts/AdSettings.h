#pragma once
#include "core/events/FastAction.h"
#include "services/adverts/AdTypes.h"
#include <algorithm>

namespace Quovell::Advertisement {

// Tells the advert system which adverts the game allows, and raises an event when the allowed adverts may have changed.
class AdSettings : public Tracked {
public:
    bool IsAdFormatEnabled(AdFormatType format) const {
        if (format != AdFormatType::Interstitial) return InternalIsAdFormatEnabled(format);
        return std::ranges::any_of(InterstitialTypes, [this](auto type) { return IsInterstitialEnabled(type); });
    }
    virtual bool IsInterstitialEnabled(InterstitialType type) const = 0;
    virtual bool IsConsented() const = 0;
    virtual bool HasVendorSpecificConsent(std::string_view vendorID) const = 0;
    bool IsRestrictedAge() const { return !IsConsented(); }
    void Shutdown() { InternalShutdown(); }

    FastAction<AdFormatType> OnAdFormatEnableUpdated;
    FastAction<InterstitialType> OnInterstitialTypeEnableUpdated;
    FastAction<> OnConsentUpdated;

protected:
    virtual bool InternalIsAdFormatEnabled(AdFormatType format) const = 0;
    virtual void InternalShutdown() = 0;
};

}
