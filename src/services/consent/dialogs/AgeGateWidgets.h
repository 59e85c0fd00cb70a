#pragma once
#include "services/consent/AgeRestriction.h"

// Disables the age button on the options page while the player may not enter the age again.
class SettingsAgeSetLogic : public Component {
protected:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }

private:
    void Refresh() const;

    DESCRIBE(SettingsAgeSetLogic, Component)
};

// Provides a binding that is true if the player is old enough for a feature.
class ShowDialogAgeGateChecker : public Component {
public:
    bool allowShow() const { return !AgeRestriction::IsRestricted(m_ageGateFeature); }

private:
    AgeRestriction::RestrictedFeature m_ageGateFeature = AgeRestriction::RestrictedFeature::None;

    DESCRIBE(ShowDialogAgeGateChecker, Component, m_ageGateFeature, allowShow)
};

// Provides the status of the age restriction as a text, for a developers' page.
class AgeGatingDebugDisplay : public Component {
public:
    std::string AgeGateDebug() const { return "Age Gating: " + AgeRestriction::DEV_GetStatus(); }

    DESCRIBE(AgeGatingDebugDisplay, Component, AgeGateDebug)
};
