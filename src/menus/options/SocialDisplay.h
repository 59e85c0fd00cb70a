#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
class Sprite;
class Text;
}

// Shows the player's name in the game services, and a button for the achievements or for signing in. Stays empty if the
// player is too young.
class SocialDisplay : public Component {
public:
    void Action_SocialPressed();

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void RefreshLocalisations();

    Ref<Object> m_socialPlatformContent;
    Ref<Sprite> m_googlePlaySprite;
    Ref<Image> m_socialIcon;
    Ref<Text> m_socialTitle, m_socialState, m_socialButtonText;

    bool m_socialsEnabled = false, m_socialAuthenticated = false;

    DESCRIBE(SocialDisplay, Component, m_socialPlatformContent, m_googlePlaySprite, m_socialIcon, m_socialTitle,
             m_socialState, m_socialButtonText, Action_SocialPressed)
};
