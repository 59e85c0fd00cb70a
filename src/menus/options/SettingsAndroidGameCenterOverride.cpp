#include "menus/options/SettingsAndroidGameCenterOverride.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LocalisedStringProperties.h"
#include "services/consent/AgeRestriction.h"
#include "services/social/Community.h"

REGISTER_TYPE(SettingsAndroidGameCenterOverride);

namespace {

constexpr double timeToFreezeChange = 3;

void Write(Ref<LocalisedStringProperties> label, std::string_view id) {
    if (label) label->SetLocalisationIDAndUpdateText(id);
}

}

void SettingsAndroidGameCenterOverride::OnEnable() {
    UpdateUI();
    Event_LegalConsentGiven();
    EventDispatch::RegisterInterest("LegalConsentGiven", this,
                                    &SettingsAndroidGameCenterOverride::Event_LegalConsentGiven);
}

void SettingsAndroidGameCenterOverride::OnDisable() { EventDispatch::UnregisterAllInterest(this); }

void SettingsAndroidGameCenterOverride::OnFocus(bool gained) {
    if (gained) m_gainFocusTime = Clock::UnscaledTime();
}

bool SettingsAndroidGameCenterOverride::IsVisibilityFrozen() const {
    return m_gainFocusTime && Clock::UnscaledTime() - *m_gainFocusTime <= timeToFreezeChange;
}

void SettingsAndroidGameCenterOverride::Event_LegalConsentGiven() {
    m_featureEnabled = m_affectedPlatform == PlatformSelector::Android &&
                       !AgeRestriction::IsRestricted(AgeRestriction::RestrictedFeature::GooglePlay);
    m_Parent->SetActive(m_featureEnabled && (m_type != ButtonType::OnlyAchievements || Community::IsAuthenticated()));
}

void SettingsAndroidGameCenterOverride::UpdateUI() {
    const bool isSignedIn = Community::IsAuthenticated();
    if (m_type == ButtonType::LoginLogoutAchievements) {
        Write(m_gameCenterTitle, "OPTIONS_GOOGLE_PLAY_TITLE");
        Write(m_gameCenterText, isSignedIn ? "OPTIONS_GOOGLE_PLAY_SIGNOUT" : "OPTIONS_GOOGLE_PLAY_SIGNIN");
        return;
    }
    Write(m_gameCenterTitle, "ACHIEVEMENTS");
    Write(m_gameCenterText, "OPTIONS_GOOGLE_PLAY_ACHIEVEMENTS");
    if (!m_featureEnabled || !IsVisibilityFrozen()) m_Parent->SetActive(m_featureEnabled && isSignedIn);
}
