#pragma once
#include "progress/newsletter/IEmailRegistrationPlugin.h"

// Checks the player's newsletter form, and sends it to the newsletter service. Never log what the player has entered.
// Owned by the VriskEmailRegistrationPlugin.
class EmailRegistrationModule : public IEmailRegistrationController {
public:
    explicit EmailRegistrationModule(IEmailRegistrationPlugin& plugin) : m_plugin(plugin) {}

    std::string DatePattern() const override;
    // Checks the form, and sends it unless `onlyValidate` is true. Calls `answer` with the result, sometimes before
    // this function returns.
    void Subscribe(bool onlyValidate, EmailRegistrationCallback answer) override;
    void CheckSubscriptionStatus(EmailRegistrationStatusCallback answer) override;

private:
    ValidationResult Validate();
    ErrorCode CheckEmail();
    ErrorCode CheckDateOfBirth() const;
    MParticleAPI::EmailRegistrationRequest MakeRequest() const;

    IEmailRegistrationPlugin& m_plugin;
};
