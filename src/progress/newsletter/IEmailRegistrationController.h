#pragma once

#include "common/messages/schema/NewsletterMessages.h"
#include "core/Engine.h"
#include <string>

using MParticleAPI::EmailRegistrationErrorCode;

// clang-format off: one line for each member
ENUMERATION(EmailRegistrationPreferredPlatform, None = 0,
    AppStore = QVCRC32::GenerateInt("AppStore"),
    Epic = QVCRC32::GenerateInt("Epic"),
    GooglePlay = QVCRC32::GenerateInt("GooglePlay"),
    Nintendo = QVCRC32::GenerateInt("Nintendo"),
    Playstation = QVCRC32::GenerateInt("Playstation"),
    Steam = QVCRC32::GenerateInt("Steam"),
    Xbox = QVCRC32::GenerateInt("Xbox"))
// clang-format on

// Checks and sends the newsletter form. Asks the server whether the player has confirmed the email address.
class IEmailRegistrationController {
public:
    using ErrorCode = EmailRegistrationErrorCode;

    struct ValidationResult {
        bool Success() const {
            return !IsCountryCodeInvalid && !IsLanguageInvalid && !ArePreferredPlatformsInvalid && !IsEmailInvalid &&
                   !IsDateOfBirthInvalid;
        }

        bool IsCountryCodeInvalid = false, IsLanguageInvalid = false, ArePreferredPlatformsInvalid = false;
        bool IsEmailInvalid = false, IsDateOfBirthInvalid = false;
        ErrorCode EmailErrorCode = ErrorCode::None, DateOfBirthErrorCode = ErrorCode::None;
    };
    struct SubscribeResult {
        bool Success = false, IsVerified = false;
        ErrorCode SubscribeErrorCode = ErrorCode::None;
    };

    using EmailRegistrationCallback = Callback<void(const ValidationResult&, const SubscribeResult&)>;
    using EmailRegistrationStatusCallback = Callback<void(const SubscribeResult&)>;

    virtual ~IEmailRegistrationController() = default;
    virtual std::string DatePattern() const = 0; // how to write a date, such as "M/D/YYYY"
    virtual void Subscribe(bool onlyValidate, EmailRegistrationCallback answer) = 0;
    virtual void CheckSubscriptionStatus(EmailRegistrationStatusCallback answer) = 0;
};
