#pragma once
#include "services/consent/AgeRestriction.h"
#include "shell/stacks/DialogRoot.h"

// Reminds the player to sign in to the game services. Opened by a dialog trigger.
class Dialog_ReminderGPlus : public DialogRoot {
public:
    void Action_SetAttemptLogin() { m_attemptLogin = true; }
    void Action_AttemptAndClose();
    bool CanShow() override { return !AgeRestriction::IsRestricted(m_ageGateFeature); }

private:
    // Set in the content files
    AgeRestriction::RestrictedFeature m_ageGateFeature = AgeRestriction::RestrictedFeature::None;
    bool m_attemptLogin = false;

    DESCRIBE(Dialog_ReminderGPlus, DialogRoot, m_ageGateFeature, m_attemptLogin, Action_SetAttemptLogin,
             Action_AttemptAndClose)
};
