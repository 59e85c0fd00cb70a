#pragma once
#include "core/Engine.h"

class LocalisedStringProperties;

// Shows or hides an entry of the options for the game services, and chooses its texts: by the platform, the player's
// age, and whether he is signed in. It stands beside or above the entry, not in it.
class SettingsAndroidGameCenterOverride : public Component {
public:
    ENUMERATION(PlatformSelector, iOS, Android)
    ENUMERATION(ButtonType, LoginLogoutAchievements, OnlyAchievements)

    // For three seconds after the focus has come back, while the platform finds out who is signed in.
    bool IsVisibilityFrozen() const;
    void UpdateUI();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFocus(bool gained) override;

private:
    void Event_LegalConsentGiven();

    // Authored
    PlatformSelector m_affectedPlatform = PlatformSelector::Android;
    ButtonType m_type = ButtonType::LoginLogoutAchievements;
    Ref<Object> m_Parent;
    Ref<LocalisedStringProperties> m_gameCenterTitle, m_gameCenterText; // each may be left out

    bool m_featureEnabled = true;
    std::optional<double> m_gainFocusTime;

    DESCRIBE(SettingsAndroidGameCenterOverride, Component, m_affectedPlatform, m_type, m_Parent, m_gameCenterTitle,
             m_gameCenterText)
};
