#pragma once

#include "core/Engine.h"
#include "menus/promotions/crosspromo/KVXPromo.h"

// The game's side of the cross-promotion: starts it from the main menu, and answers what it asks.
class VriskPromoHandler : public Component, public IKVXPromoHandler {
public:
    bool CanShowLaunchButton() override;
    void OnShowLaunchButton(const KVXPromoAd&, int /*impression*/) override {}
    bool OnFullScreenViewRequestedFromLaunchButton(const KVXPromoAd&) override { return true; }
    void OnShowFullScreenView(const KVXPromoAd& ad) override;
    void OpenStorePage(const KVXPromoAd& ad) override;
    void OnCloseFullScreenView() override;

protected:
    void OnStart() override;

private:
    void Event_MainMenuActive();

    DESCRIBE(VriskPromoHandler, Component)
};
