#pragma once
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/OverlayRoot.h"

// Stands where the publisher's video or interstitial would play, above everything else. Until the player has answered
// it, neither touches nor the back key reach the game. Both cards live in the interface scene.
class AdvertCard : public OverlayRoot, public IBackButtonRequirement {
public:
    static constexpr std::string_view VideoCard = "AdvertVideoCard", InterstitialCard = "AdvertInterstitialCard";

    // False if there is no such card. It is not among the game's open overlays.
    static bool Present(std::string_view identifier, Callback<void(bool finished)> onAnswer);

    void Action_Finish();
    void Action_Abort() { Hide(); }
    bool CanProcessBackButton() override { return IsHidden(); }

protected:
    void OnStart() override;
    void BeforeShow(const std::any&) override;
    void AfterHide() override;

private:
    Callback<void(bool)> m_onAnswer;
    bool m_finished = false;

    DESCRIBE(AdvertCard, OverlayRoot, Action_Finish, Action_Abort)
};
