#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Texture.h"

// Offers the rival whom the runner was chasing to the widgets of the revive page.
class ReviveMenuScores : public Component {
protected:
    void OnEnable() override;

private:
    Ref<Texture> m_defaultFriendImage; // authored

    // Bound
    bool m_hasFriend = false;
    std::string m_friendNameText, m_friendScoreText, m_friendRankText;
    Ref<Texture> m_friendImageU;

    DESCRIBE(ReviveMenuScores, Component, m_defaultFriendImage, m_hasFriend, m_friendNameText, m_friendScoreText,
             m_friendRankText, m_friendImageU)
};
