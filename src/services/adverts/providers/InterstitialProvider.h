/*
 * Declares the interstitial format as public calls plus Internal hooks. The public calls work with
 * the publisher's logic and then hand over to the hooks, through which a derived class adds its
 * own steps.
 */
#pragma once
#include "services/adverts/providers/AdFormatProvider.h"

namespace Quovell::Advertisement {

// Shows the publisher's full-screen adverts (interstitials). The InterstitialType doesn't affect which advert is shown.
class InterstitialProvider : public AdFormatProvider, public IInterstitialProvider {
public:
    void Load(InterstitialType type) override;
    void Show(InterstitialType type) override;
    bool IsLoaded(InterstitialType type) const override;

protected:
    explicit InterstitialProvider(const AdProviderSetup& setup, const Type& gameDataType = GameData::s_type)
        : AdFormatProvider(AdFormatType::Interstitial, setup, gameDataType) {}

    // Null if the derived class doesn't implement the controller interface.
    IInterstitialProviderController* TypeController() { return dynamic_cast<IInterstitialProviderController*>(this); }

    virtual bool InternalIsLoaded(InterstitialType type) const = 0;
    // Called after the SDK has been told to show the advert.
    virtual void InternalShow(InterstitialType type) = 0;
    // Called only while no advert is ready.
    virtual void InternalLoad(InterstitialType type) = 0;
    virtual void InternalInterstitialTypeEnable(InterstitialType) {}
    virtual void InternalInterstitialTypeDisable(InterstitialType) {}

private:
    void InterstitialCloseCallBack(bool, std::string_view);

    InterstitialType m_interstitialType = InterstitialType::Standard;
};

}
