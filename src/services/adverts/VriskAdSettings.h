#pragma once
#include "services/adverts/AdSettings.h"

// Which adverts this game shows: no banners and no interstitials of others to who has paid, and no videos on the
// weakest devices. The QVAdvertisement owns it.
class VriskAdSettings : public Quovell::Advertisement::AdSettings {
public:
    VriskAdSettings();

    static bool IsPaidUser(); // as the server has last said

    bool IsInterstitialEnabled(InterstitialType type) const override;
    bool IsConsented() const override;
    bool HasVendorSpecificConsent(std::string_view vendorID) const override;

protected:
    bool InternalIsAdFormatEnabled(AdFormatType format) const override;
    void InternalShutdown() override;

private:
    void Event_OnPaidUserFlagUpdated(bool);
    void OnConsentChanged() { OnConsentUpdated.Invoke(); }
};
