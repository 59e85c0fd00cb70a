#pragma once
#include "services/adverts/providers/AdFormatProvider.h"

namespace Quovell::Advertisement {

// Shows the publisher's rewarded videos. The publisher reports only the reward, not when a video appears or closes.
class RewardedVideoProvider : public AdFormatProvider,
                              public IRewardedVideoProvider,
                              public IRewardedVideoProviderController {
public:
    void Show(std::string_view identifier) override;
    bool IsAvailable() const override;
    // If the video is still on the screen, the reward is reported after the video is hidden.
    void ReceivedReward(bool isSuccess) override;
    bool IsRewardReceived() const { return m_reward.has_value(); }

protected:
    explicit RewardedVideoProvider(const AdProviderSetup& setup, const Type& gameDataType = GameData::s_type)
        : AdFormatProvider(AdFormatType::RewardedVideo, setup, gameDataType) {}

    void InternalOnShown() override { m_isRewardedVideoShown = true; }
    void InternalOnHidden() override;

    virtual bool InternalIsAvailable() const = 0;
    virtual void InternalShow(std::string_view identifier) = 0;
    virtual void InternalReceivedReward(bool /*isSuccess*/) {}

private:
    void AdFinsh(bool watched, std::string_view message);

    std::optional<bool> m_reward;
    bool m_isRewardedVideoShown = false;
};

}
