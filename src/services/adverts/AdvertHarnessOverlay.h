#pragma once
#include "core/systems/HasInstance.h"
#include "services/adverts/AdTypes.h"
#include "shell/stacks/OverlayRoot.h"

class QVButton;

// Covers the game while it waits for an advert, and lets the player go on if none has come after five seconds. Every
// activation ends in exactly one callback. Lives in the interface scene.
class AdvertHarnessOverlay : public OverlayRoot, public HasInstance<AdvertHarnessOverlay> {
public:
    using Ending = std::function<void()>;
    static constexpr double AdWaitTimeoutSeconds = 5;

    // With the publisher's interstitials the game goes on at once, beneath them. There need be no callback.
    // True if one is shown.
    static bool ActivateInterstitial(InterstitialType type, Ending onEnd = {});
    // Fails inside the call if no video is ready, or another advert is being waited for.
    static void ActivateRewardedVideo(Ending onSuccess, Ending onFailure);

    // A video that never came counts as watched.
    void Action_Continue();
    bool OnBackButton() override;

protected:
    void OnCreate() override;
    void AddBackButtonListener() override;
    void RemoveBackButtonListener() override;

private:
    Routine ListenToAdverts();
    bool StartInterstitial(InterstitialType type);
    void Activate(AdFormatType format);
    void Deactivate();
    void SetVisuals(bool timedOut);
    Routine TimeOut();
    void EndInterstitial();
    void EndVideo(bool watched);

    void OnAdShown(AdProviderType, AdFormatType format);
    void OnAdHidden(AdProviderType, AdFormatType format);
    void OnReceivedReward(AdProviderType, bool isSuccess) { EndVideo(isSuccess); }
    void OnPublisherInterstitialClosed(bool, std::string_view) { EndInterstitial(); }

    // Authored
    Ref<Object> m_spinner, m_rewardedAdvertTimeoutDescription, m_interstitialAdvertTimeoutDescription;
    Ref<QVButton> m_dismissButton;

    std::optional<AdFormatType> m_adFormatType; // while it is active
    Ending m_interstitialCallback, m_successRewardedVideoCallback, m_failRewardedVideoCallback;
    Ref<Running> m_timeOut;

    DESCRIBE(AdvertHarnessOverlay, OverlayRoot, m_spinner, m_rewardedAdvertTimeoutDescription,
             m_interstitialAdvertTimeoutDescription, m_dismissButton, Action_Continue)
};
