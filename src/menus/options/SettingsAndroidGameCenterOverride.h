#pragma once
#include "core/Engine.h"

class LocalisedStringProperties;

// Shows or hides the game services' entry on the options page, and sets its texts. Must not be on the entry's own
// object, because that object is deactivated.
class SettingsAndroidGameCenterOverride : public Component {
public:
    ENUMERATION(PlatformSelector, iOS, Android)
    ENUMERATION(ButtonType, LoginLogoutAchievements, OnlyAchievements)

    // True for three seconds after the game regains the focus. During this time, UpdateUI() doesn't change whether the
    // achievements button is visible.
    bool IsVisibilityFrozen() const;
    void UpdateUI();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFocus(bool gained) override;

private:
    void Event_LegalConsentGiven();

    PlatformSelector m_affectedPlatform = PlatformSelector::Android;
    ButtonType m_type = ButtonType::LoginLogoutAchievements;
    Ref<Object> m_Parent;
    Ref<LocalisedStringProperties> m_gameCenterTitle, m_gameCenterText; // each may be null

    bool m_featureEnabled = true;
    std::optional<double> m_gainFocusTime;

    DESCRIBE(SettingsAndroidGameCenterOverride, Component, m_affectedPlatform, m_type, m_Parent, m_gameCenterTitle,
             m_gameCenterText)
};
