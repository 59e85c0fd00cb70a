#include "menus/options/SocialDisplay.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/social/Community.h"

REGISTER_TYPE(SocialDisplay);

void SocialDisplay::OnCreate() {
    StringTable::StringsTableHandlers() += Bind<&SocialDisplay::RefreshLocalisations>(this);
}

void SocialDisplay::OnEnable() {
    const Community::SocialInformation information = Community::GetSocialInformation();
    m_socialsEnabled = information.socialsEnabled;
    m_socialAuthenticated = information.socialAuthenticated;
    m_socialPlatformContent->SetActive(m_socialsEnabled);
    RefreshLocalisations();
}

void SocialDisplay::RefreshLocalisations() {
    m_socialIcon->SetSprite(m_googlePlaySprite);
    m_socialTitle->SetText(StringTable::GetString("OPTIONS_GOOGLE_PLAY_TITLE"_text));
    if (!m_socialsEnabled) return;
    m_socialState->SetText(m_socialAuthenticated ? Community::SocialUserName()
                                                 : StringTable::GetString("SOCIAL_NOT_CONNECTED"_text));
    m_socialButtonText->SetText(
        StringTable::GetString(m_socialAuthenticated ? "SOCIAL_ACHIEVEMENTS"_text : "SOCIAL_CONNECT"_text));
}

void SocialDisplay::Action_SocialPressed() {
    if (m_socialAuthenticated) EventDispatch::GenerateEvent("RequestAchievementDisplay");
    else Community::Instance()->StartSocialLogin(/*overridePlayerChoseLogout=*/true);
}
