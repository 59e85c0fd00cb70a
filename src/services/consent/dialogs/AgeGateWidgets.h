#pragma once
#include "services/consent/AgeRestriction.h"

// On the options page's button for the age: it refuses while the age may not be told again.
class SettingsAgeSetLogic : public Component {
protected:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }

private:
    void Refresh() const;

    DESCRIBE(SettingsAgeSetLogic, Component)
};

// For bindings: whether the player is old enough for a feature.
class ShowDialogAgeGateChecker : public Component {
public:
    bool allowShow() const { return !AgeRestriction::IsRestricted(m_ageGateFeature); }

private:
    AgeRestriction::RestrictedFeature m_ageGateFeature = AgeRestriction::RestrictedFeature::None; // authored

    DESCRIBE(ShowDialogAgeGateChecker, Component, m_ageGateFeature, allowShow)
};

// For a binding on a developer's page.
class AgeGatingDebugDisplay : public Component {
public:
    std::string AgeGateDebug() const { return "Age Gating: " + AgeRestriction::DEV_GetStatus(); }

    DESCRIBE(AgeGatingDebugDisplay, Component, AgeGateDebug)
};
