#pragma once
#include "app/stacks/OverlayRoot.h"
#include "online/adverts/QVAdvertisement.h"

// Covers the game while an advert runs. Every activation ends in exactly one callback. Lives in the interface scene.
// Stand-in: there are no interstitials. In place of a video it shows a card on which the player says whether he has
// watched it; without a window, or if ServiceSettings hold an answer, that comes in the next frame.
class AdvertHarnessOverlay : public OverlayRoot {
public:
    using Ending = std::function<void()>;

    static void ActivateInterstitial(InterstitialType, const Ending& onEnd) { onEnd(); }
    // Fails inside the call if no video is ready, or another one is running.
    static void ActivateRewardedVideo(Ending onSuccess, Ending onFailure);

    void Action_Continue() { EndVideo(/*watched=*/true); }
    void Action_Abort() { EndVideo(/*watched=*/false); }
    bool OnBackButton() override;

protected:
    void OnCreate() override;
    void AddBackButtonListener() override;
    void RemoveBackButtonListener() override;

private:
    struct Video {
        Ending onSuccess, onFailure;
    };

    void StartVideo(Video video);
    void EndVideo(bool watched);

    static inline Ref<AdvertHarnessOverlay> s_instance;

    std::optional<Video> m_video;

    DESCRIBE(AdvertHarnessOverlay, OverlayRoot, Action_Continue, Action_Abort)
};
