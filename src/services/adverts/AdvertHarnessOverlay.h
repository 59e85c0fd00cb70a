#pragma once
#include "core/systems/HasInstance.h"
#include "services/adverts/AdTypes.h"
#include "shell/stacks/OverlayRoot.h"

class QVButton;

// Starts full-screen adverts, and covers the game until they have ended. If an advert doesn't appear within five
// seconds, the player may continue without it.
class AdvertHarnessOverlay : public OverlayRoot, public HasInstance<AdvertHarnessOverlay> {
public:
    using Ending = std::function<void()>;
    static constexpr double AdWaitTimeoutSeconds = 5;

    // Shows an interstitial (a full-screen advert), or returns false if none can be shown. Always calls `onEnd`, but
    // sometimes while the interstitial is still open.
    static bool ActivateInterstitial(InterstitialType type, Ending onEnd = {});
    // Calls `onSuccess` or `onFailure` when the video has ended. Calls `onFailure` at once if no video is ready, or if
    // another advert is active.
    static void ActivateRewardedVideo(Ending onSuccess, Ending onFailure);

    // Continues the game without an advert that hasn't appeared in time. A rewarded video then counts as watched.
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

    Ref<Object> m_spinner, m_rewardedAdvertTimeoutDescription, m_interstitialAdvertTimeoutDescription;
    Ref<QVButton> m_dismissButton;

    std::optional<AdFormatType> m_adFormatType; // empty while no advert is active
    Ending m_interstitialCallback, m_successRewardedVideoCallback, m_failRewardedVideoCallback;
    Ref<Running> m_timeOut;

    DESCRIBE(AdvertHarnessOverlay, OverlayRoot, m_spinner, m_rewardedAdvertTimeoutDescription,
             m_interstitialAdvertTimeoutDescription, m_dismissButton, Action_Continue)
};
