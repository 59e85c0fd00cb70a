#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
class Sprite;
class Text;
}

// A panel with the game services' name, the player's, and a button that shows the achievements or signs him in. It is
// empty for a player who is too young for them.
class SocialDisplay : public Component {
public:
    void Action_SocialPressed();

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void RefreshLocalisations();

    // Authored
    Ref<Object> m_socialPlatformContent;
    Ref<Sprite> m_googlePlaySprite;
    Ref<Image> m_socialIcon;
    Ref<Text> m_socialTitle, m_socialState, m_socialButtonText;

    bool m_socialsEnabled = false, m_socialAuthenticated = false;

    DESCRIBE(SocialDisplay, Component, m_socialPlatformContent, m_googlePlaySprite, m_socialIcon, m_socialTitle,
             m_socialState, m_socialButtonText, Action_SocialPressed)
};
