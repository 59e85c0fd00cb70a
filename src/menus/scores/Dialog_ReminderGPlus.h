#pragma once
#include "services/consent/AgeRestriction.h"
#include "shell/stacks/DialogRoot.h"

// Reminds the player that he can sign in to the game services. It shows when a dialog trigger names it.
class Dialog_ReminderGPlus : public DialogRoot {
public:
    void Action_SetAttemptLogin() { m_attemptLogin = true; }
    void Action_AttemptAndClose();
    bool CanShow() override { return !AgeRestriction::IsRestricted(m_ageGateFeature); }

private:
    AgeRestriction::RestrictedFeature m_ageGateFeature = AgeRestriction::RestrictedFeature::None; // authored
    bool m_attemptLogin = false;

    DESCRIBE(Dialog_ReminderGPlus, DialogRoot, m_ageGateFeature, m_attemptLogin, Action_SetAttemptLogin,
             Action_AttemptAndClose)
};
