#pragma once
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/OverlayRoot.h"

// Simulates a full-screen advert: a card that covers everything until the player presses one of its buttons. Lives in
// the interface scene.
class AdvertCard : public OverlayRoot, public IBackButtonRequirement {
public:
    static constexpr std::string_view VideoCard = "AdvertVideoCard", InterstitialCard = "AdvertInterstitialCard";

    // Shows the AdvertCard with this identifier. Returns false if there is none. The OverlaySystem doesn't count the
    // card as an open overlay.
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
