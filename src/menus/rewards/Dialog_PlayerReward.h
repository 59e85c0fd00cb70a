#pragma once
#include "menus/rewards/DialogContent_PlayerReward.h"
#include "progress/store/pictures/VisualContentLoader.h"

namespace engine {
class Text;
}

// One view of the rewards dialog: simple, for cards, or with the offer of a video that doubles the daily reward. It is
// on only while it shows a reward; the title and the button that confirms are shared by all three.
class Dialog_PlayerReward : public Component {
public:
    void SetContent(const RewardAnnouncement& content);
    std::string GetRewardString() const;

    void Trigger_PressWatchAdButtonPub();
    // The video has been watched.
    void EndOffer();

protected:
    void OnDisable() override { m_visualContentLoader.Unload(); }

private:
    bool OffersVideo() const;
    void UpdateButtonLayout(const DialogContent_PlayerReward::Content& texts) const;

    // Authored
    Ref<Text> m_titleObjectText, m_bodyText, m_rewardObjectText;
    Ref<Object> m_imageObjectRectTransform, m_coolButton;
    Ref<Text> m_doubleRewardDetailsObjectText, m_doubleBtnString; // these and the rest in the double view only
    Ref<Object> m_offerButtons;
    CallbackList<> m_onOfferEnded;

    RewardAnnouncement m_content;
    VisualContentLoader m_visualContentLoader;

    DESCRIBE(Dialog_PlayerReward, Component, m_titleObjectText, m_bodyText, m_rewardObjectText,
             m_imageObjectRectTransform, m_coolButton, m_doubleRewardDetailsObjectText, m_doubleBtnString,
             m_offerButtons, m_onOfferEnded, Trigger_PressWatchAdButtonPub)
};
