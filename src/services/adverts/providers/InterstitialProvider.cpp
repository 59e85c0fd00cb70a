/*
 * Runs interstitials through the shared publisher logic. Show passes on a request only when an
 * advert is ready, and the SDK's result comes back through InterstitialCloseCallBack.
 */
#include "services/adverts/providers/InterstitialProvider.h"
#include "services/adverts/AdCallback.h"
#include "services/adverts/providers/Utility.h"
#include "services/adverts/sdk/PublisherAdverts.h"

namespace Quovell::Advertisement {

bool InterstitialProvider::IsLoaded(InterstitialType) const {
    Utility::Log("IsLoaded");
    return Shared<QelboADInterstitialLogic>().IsADReady();
}

void InterstitialProvider::Load(InterstitialType type) {
    if (!IsLoaded(type)) InternalLoad(type);
}

void InterstitialProvider::Show(InterstitialType type) {
    if (!IsLoaded(type)) return;
    // Kept because the SDK's result carries no type, yet the callback has to report one.
    m_interstitialType = type;
    QelboADInterstitialLogic& sdk = Shared<QelboADInterstitialLogic>();
    // Set before ShowAd, so that the result of this advert finds its receiver.
    sdk.OnAdFinshResult = Bind<&InterstitialProvider::InterstitialCloseCallBack>(this);
    sdk.ShowAd();
    InternalShow(type);
}

void InterstitialProvider::InterstitialCloseCallBack(bool, std::string_view) {
    Utility::Log("InterstitialCloseCallBack");
    Hub().FireOnClicked(Provider(), AdFormatType::Interstitial, m_interstitialType);
    InternalOnClicked();
}

}
