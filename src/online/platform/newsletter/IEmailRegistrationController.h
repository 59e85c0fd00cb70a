#pragma once

#include <string>

#include "core/Engine.h"

// The numbers are those that the newsletter's service speaks.
// clang-format off
ENUMERATION(EmailRegistrationErrorCode, None = -1225125244, CachedResult = 1203748310,
    AlreadyRewardedErrorCode = -795099243, AlreadySubscribedErrorCode = -767461849,
    AlreadyVerifiedErrorCode = 1230828869, InternetNotReachableErrorCode = 335246142,
    InvalidDateOfBirthErrorCode = -1764015472, InvalidEmailErrorCode = 1728895214, MalformedMessage = 359912198,
    ServerError = -108736355, UnderageDatOfBirthErrorCode = -452722264, MparticleError = -1882131721,
    UserNotKnown = -1218265412)
ENUMERATION(EmailRegistrationPreferredPlatform, None = 0, AppStore = -1634701697, Epic = -794607046,
    GooglePlay = -1309135604, Nintendo = 723524657, Playstation = -690990491, Steam = -1788925618, Xbox = -1320299508)
// clang-format on

// Checks what the player has entered for the newsletter, signs him up, and asks whether he has confirmed his address.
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

    virtual ~IEmailRegistrationController() = default;
    virtual std::string DatePattern() const = 0; // shows how to write a date
    virtual void Subscribe(bool onlyValidate,
                           Callback<void(const ValidationResult&, const SubscribeResult&)> answer) = 0;
    virtual void CheckSubscriptionStatus(Callback<void(const SubscribeResult&)> answer) = 0;
};
