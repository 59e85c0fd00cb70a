#pragma once

#include "progress/newsletter/IEmailRegistrationController.h"
#include "shell/stacks/DialogRoot.h"

class QVSimpleToggle;

struct PreferredPlatformDialogParameters {
    using Platforms = std::vector<EmailRegistrationPreferredPlatform>;

    Platforms PreferredPlatforms;
    Callback<void(const Platforms&)> OnPlatformConfirmation;
};

// Lets the player tick the platforms that they play on. Closing the dialog in any way confirms the choice.
class Dialog_PreferredPlatform : public DialogRoot {
protected:
    void AfterShow(const std::any& parameters) override;
    void BeforeHide() override { ConfirmSelection(); }

private:
    struct PreferredPlatform {
        EmailRegistrationPreferredPlatform Platform{};
        Ref<QVSimpleToggle> Toggle;

        DESCRIBE(PreferredPlatform, void, Platform, Toggle)
    };

    void ConfirmSelection();

    std::vector<PreferredPlatform> m_platforms;

    PreferredPlatformDialogParameters m_choice;

    DESCRIBE(Dialog_PreferredPlatform, DialogRoot, m_platforms)
};
