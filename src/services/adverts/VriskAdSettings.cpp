/*
 * Combines three sources into the decisions on adverts: the game server for payment, the device
 * check for rewarded videos and the legal plugin for consent. Nothing is stored here, so each
 * question is answered from the current state. The events registered in the constructor only
 * announce that answers may have changed, and listeners must then ask again.
 */
#include "services/adverts/VriskAdSettings.h"
#include "common/events/EventDispatch.h"
#include "core/systems/ProcessManager.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/adverts/providers/Utility.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/server/VriskServer.h"
#include "shell/device/FeatureSupport.h"

namespace {

bool Unsupported(std::string_view kind, std::string_view name) {
    Quovell::Advertisement::Utility::LogError(fmt::format(
        "Ad settings doesn't support the {} type {} yet so it can't say if it's enabled or not.", kind, name));
    return false;
}

}

VriskAdSettings::VriskAdSettings() {
    EventDispatch::RegisterInterest("OnPaidUserFlagUpdated", this, &VriskAdSettings::Event_OnPaidUserFlagUpdated);
    EventDispatch::RegisterInterest("LegalAccessGranted", this, &VriskAdSettings::OnConsentChanged);
    EventDispatch::RegisterInterest("LegalAccessRevoked", this, &VriskAdSettings::OnConsentChanged);
}

void VriskAdSettings::InternalShutdown() { EventDispatch::UnregisterAllInterest(this); }

bool VriskAdSettings::IsPaidUser() {
    // Without a server the player counts as not paying, so banners and standard interstitials stay
    // allowed.
    const Ref<VriskServer> server = ProcessManager::GetSystemSafe<VriskServer>();
    return server && server->IsPayingUser();
}

bool VriskAdSettings::InternalIsAdFormatEnabled(AdFormatType format) const {
    if (format == AdFormatType::Banner) return !IsPaidUser();
    if (format == AdFormatType::RewardedVideo) return !FeatureSupport::IsLowEndDevice();
    // A new format stays forbidden, with an error at each question, until it gets its own branch
    // above.
    return Unsupported("ad format", ToText(format));
}

bool VriskAdSettings::IsInterstitialEnabled(InterstitialType type) const {
    if (type == InterstitialType::CrossPromotion) return true;
    if (type == InterstitialType::Standard) return !IsPaidUser();
    return Unsupported("interstitial", ToText(type));
}

bool VriskAdSettings::IsConsented() const { return VriskLegalPlugin::ConsentedBehaviouralAds(); }

bool VriskAdSettings::HasVendorSpecificConsent(std::string_view vendorID) const {
    return VriskLegalPlugin::HasSpecificVendorConsent(vendorID);
}

// Notifies the listeners if interstitials or banners have become allowed or forbidden. Before the advert system has
// started, always notifies them, because it is unknown what was allowed earlier.
void VriskAdSettings::Event_OnPaidUserFlagUpdated(bool) {
    constexpr InterstitialType standard = InterstitialType::Standard;
    // The event's flag is ignored and the server is asked again, so it must hold the new value
    // before the event is raised. Rewarded videos need no check, as they depend on the device
    // alone.
    const Ref<QVAdvertisement> adverts = ProcessManager::GetSystemSafe<QVAdvertisement>();
    const bool isRunning = adverts && adverts->IsInitialised();
    // Compares what runs now with what is allowed now: after a purchase, an enabled provider gives
    // true != false, so listeners are notified.
    if (!isRunning || bool(adverts->GetEnabledInterstitialProvider(standard)) != IsInterstitialEnabled(standard))
        OnInterstitialTypeEnableUpdated.Invoke(standard);
    if (!isRunning || bool(adverts->GetEnabledBannerProvider()) != IsAdFormatEnabled(AdFormatType::Banner))
        OnAdFormatEnableUpdated.Invoke(AdFormatType::Banner);
}
