#pragma once
#include "services/adverts/providers/AdFormatProvider.h"

namespace Quovell::Advertisement {

// Shows the publisher's rewarded videos. Each that it starts is reported as shown, then as hidden, then with its
// reward.
class RewardedVideoProvider : public AdFormatProvider,
                              public IRewardedVideoProvider,
                              public IRewardedVideoProviderController {
public:
    void Show(std::string_view identifier) override;
    bool IsAvailable() const override;
    // One that comes while the video is on the screen is passed on once it is hidden.
    void ReceivedReward(bool isSuccess) override;
    bool IsRewardReceived() const { return m_reward.has_value(); }

protected:
    explicit RewardedVideoProvider(const AdProviderSetup& setup, const Type& gameDataType = GameData::s_type)
        : AdFormatProvider(AdFormatType::RewardedVideo, setup, gameDataType) {}

    // The game waits for the end of a running video, also if videos have been switched off meanwhile.
    bool TakesReports() const override { return IsEnabled() || m_videosOwed > 0; }
    void InternalOnShown() override { m_isRewardedVideoShown = true; }
    void InternalOnHidden() override;

    virtual bool InternalIsAvailable() const = 0;
    virtual void InternalShow(std::string_view identifier) = 0;
    virtual void InternalReceivedReward(bool /*isSuccess*/) {}

private:
    void AdFinsh(bool watched, std::string_view message);

    std::optional<bool> m_reward;
    bool m_isRewardedVideoShown = false;
    int m_videosOwed = 0; // the end of one may start the next
};

}
