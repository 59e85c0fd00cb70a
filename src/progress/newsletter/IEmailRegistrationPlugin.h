#pragma once
#include "engine/text/Strings.h"
#include "progress/newsletter/IEmailRegistrationController.h"

// Provides the newsletter module with the form that the player has filled in, and with facts about the player.
class IEmailRegistrationPlugin {
public:
    virtual ~IEmailRegistrationPlugin() = default;

    virtual std::string_view AcquisitionSourceValue() const = 0;
    virtual int CountryOverAge() const = 0; // minimum age for the newsletter, in years
    virtual bool IsRewarded() const = 0;
    virtual bool IsVerified() const = 0;

    virtual const std::string& Email() const = 0;
    virtual void SetEmail(std::string email) = 0;
    std::string DateOfBirth;           // as the player typed it
    std::string CountryCode, Language; // "BR", "pt-BR"
    std::vector<EmailRegistrationPreferredPlatform> PreferredPlatforms;
};
