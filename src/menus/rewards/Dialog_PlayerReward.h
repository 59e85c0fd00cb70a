#pragma once
#include "menus/rewards/DialogContent_PlayerReward.h"
#include "progress/store/pictures/VisualContentLoader.h"

namespace engine {
class Text;
}

// One of the three views of the rewards dialog: for simple rewards, for cards, and for a daily reward that a video can
// double.
class Dialog_PlayerReward : public Component {
public:
    void SetContent(const RewardAnnouncement& content);
    std::string GetRewardString() const;

    void Trigger_PressWatchAdButtonPub();
    // Ends the offer to double the reward, after the player has watched the video.
    void EndOffer();

protected:
    void OnDisable() override { m_visualContentLoader.Unload(); }

private:
    bool OffersVideo() const;
    void UpdateButtonLayout(const DialogContent_PlayerReward::Content& texts) const;

    Ref<Text> m_titleObjectText, m_bodyText, m_rewardObjectText;
    Ref<Object> m_imageObjectRectTransform, m_coolButton;
    // Only set in the view that offers a video
    Ref<Text> m_doubleRewardDetailsObjectText, m_doubleBtnString;
    Ref<Object> m_offerButtons;
    CallbackList<> m_onOfferEnded;

    RewardAnnouncement m_content;
    VisualContentLoader m_visualContentLoader;

    DESCRIBE(Dialog_PlayerReward, Component, m_titleObjectText, m_bodyText, m_rewardObjectText,
             m_imageObjectRectTransform, m_coolButton, m_doubleRewardDetailsObjectText, m_doubleBtnString,
             m_offerButtons, m_onOfferEnded, Trigger_PressWatchAdButtonPub)
};
