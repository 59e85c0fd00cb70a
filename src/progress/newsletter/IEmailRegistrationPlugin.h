#pragma once
#include "engine/text/Strings.h"
#include "progress/newsletter/IEmailRegistrationController.h"

// What the newsletter's module needs of the game: the form as the player has filled it, and who he is.
class IEmailRegistrationPlugin {
public:
    virtual ~IEmailRegistrationPlugin() = default;

    virtual std::string_view AcquisitionSourceValue() const = 0;
    virtual int CountryOverAge() const = 0; // years
    virtual bool IsRewarded() const = 0;
    virtual bool IsVerified() const = 0;

    virtual const std::string& Email() const = 0;
    virtual void SetEmail(std::string email) = 0;
    std::string DateOfBirth;           // as typed
    std::string CountryCode, Language; // "BR", "pt-BR"
    std::vector<EmailRegistrationPreferredPlatform> PreferredPlatforms;
};
