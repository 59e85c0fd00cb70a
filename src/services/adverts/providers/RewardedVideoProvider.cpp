/*
 * Plays rewarded videos through the shared publisher logic and passes on the result. The result
 * arrives in AdFinsh, goes to ReceivedReward, and is reported at once or when the video is hidden.
 */
#include "services/adverts/providers/RewardedVideoProvider.h"
#include "services/adverts/AdCallback.h"
#include "services/adverts/sdk/PublisherAdverts.h"
#include "services/analytics/QelboSDKEvent.h"
#include "services/platform/PublisherSdk.h"

namespace Quovell::Advertisement {

bool RewardedVideoProvider::IsAvailable() const { return IsEnabled() && Shared<QelboADRewardLogic>().IsADReady(); }

void RewardedVideoProvider::Show(std::string_view) {
    QelboADRewardLogic& sdk = Shared<QelboADRewardLogic>();
    if (!IsAvailable() || sdk.IsShowing()) return;
    // Clears the previous result, so that IsRewardReceived refers to this video.
    m_reward.reset();
    sdk.OnAdFinshResult = Bind<&RewardedVideoProvider::AdFinsh>(this);
    QelboSDKEvent::AdPlayed();
    sdk.ShowAd();
}

void RewardedVideoProvider::AdFinsh(bool watched, std::string_view message) {
    // Unregisters this callback, unless another one has replaced it meanwhile.
    Shared<QelboADRewardLogic>().DecreaseAdFinshResult(Bind<&RewardedVideoProvider::AdFinsh>(this));
    PublisherSdk::DebugLog(fmt::format("QZ---QZRewardAdFinsh {}--{}", watched, message));
    if (watched) QelboSDKEvent::AdFinished();
    ReceivedReward(watched);
}

void RewardedVideoProvider::ReceivedReward(bool isSuccess) {
    // A result that arrives after the format was disabled is dropped.
    if (!IsEnabled()) return;
    m_reward = isSuccess;
    if (!m_isRewardedVideoShown) Hub().FireOnReceivedReward(Provider(), isSuccess);
    InternalReceivedReward(isSuccess);
}

void RewardedVideoProvider::InternalOnHidden() {
    m_isRewardedVideoShown = false;
    // An aborted video is reported as false; without any result, nothing is reported.
    if (m_reward) Hub().FireOnReceivedReward(Provider(), *m_reward);
}

}
