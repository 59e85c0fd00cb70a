#pragma once
#include "progress/newsletter/IEmailRegistrationPlugin.h"

// Checks the plug-in's form and speaks to the service at the setting "newsletter". Nothing that the player has entered
// is ever logged. The plug-in owns it; each request answers its own callback once, and none is repeated.
class EmailRegistrationModule : public IEmailRegistrationController {
public:
    explicit EmailRegistrationModule(IEmailRegistrationPlugin& plugin) : m_plugin(plugin) {}

    std::string DatePattern() const override;
    // Unless a request is sent, the answer comes inside the call.
    void Subscribe(bool onlyValidate, EmailRegistrationCallback answer) override;
    void CheckSubscriptionStatus(EmailRegistrationStatusCallback answer) override;

private:
    ValidationResult Validate();
    ErrorCode CheckEmail();
    ErrorCode CheckDateOfBirth() const;
    MParticleAPI::EmailRegistrationRequest MakeRequest() const;

    IEmailRegistrationPlugin& m_plugin;
};
