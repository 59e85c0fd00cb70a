#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Texture.h"

// Provides the revive page with the name, score and picture of the friend whose score the runner was about to beat.
class ReviveMenuScores : public Component {
protected:
    void OnEnable() override;

private:
    Ref<Texture> m_defaultFriendImage;

    // Bindings in the content files can read these.
    bool m_hasFriend = false;
    std::string m_friendNameText, m_friendScoreText, m_friendRankText;
    Ref<Texture> m_friendImageU;

    DESCRIBE(ReviveMenuScores, Component, m_defaultFriendImage, m_hasFriend, m_friendNameText, m_friendScoreText,
             m_friendRankText, m_friendImageU)
};
