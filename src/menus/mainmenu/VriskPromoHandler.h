#pragma once

#include "core/Engine.h"
#include "menus/promotions/crosspromo/KVXPromo.h"

// Connects the game with the cross-promotion: starts it on the main menu, and implements its callbacks.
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
