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
    m_reward.reset();
    ++m_videosOwed;
    sdk.OnAdFinshResult = Bind<&RewardedVideoProvider::AdFinsh>(this);
    QelboSDKEvent::AdPlayed();
    Shown();
    sdk.ShowAd();
}

void RewardedVideoProvider::AdFinsh(bool watched, std::string_view message) {
    const Finally paid([this] { --m_videosOwed; });
    Shared<QelboADRewardLogic>().DecreaseAdFinshResult(Bind<&RewardedVideoProvider::AdFinsh>(this));
    PublisherSdk::DebugLog(fmt::format("QZ---QZRewardAdFinsh {}--{}", watched, message));
    if (watched) QelboSDKEvent::AdFinished();
    Hidden();
    ReceivedReward(watched);
}

void RewardedVideoProvider::ReceivedReward(bool isSuccess) {
    if (!TakesReports()) return;
    m_reward = isSuccess;
    if (!m_isRewardedVideoShown) Hub().FireOnReceivedReward(Provider(), isSuccess);
    InternalReceivedReward(isSuccess);
}

void RewardedVideoProvider::InternalOnHidden() {
    const bool wasHeldBack = m_isRewardedVideoShown && m_reward;
    m_isRewardedVideoShown = false;
    if (wasHeldBack) Hub().FireOnReceivedReward(Provider(), *m_reward);
}

}
