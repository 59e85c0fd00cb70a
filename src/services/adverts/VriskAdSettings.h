#pragma once
#include "services/adverts/AdSettings.h"

// Decides which adverts this game shows. Players who have paid see fewer adverts, and the weakest devices show no
// videos. Owned by the QVAdvertisement.
class VriskAdSettings : public Quovell::Advertisement::AdSettings {
public:
    VriskAdSettings();

    static bool IsPaidUser(); // according to the game server, at the last login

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
