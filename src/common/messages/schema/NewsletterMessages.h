/*
 * Declares two requests that share one reply type, EmailRegistrationStatus. The number of each
 * enumeration member is generated from a text equal to its name, so the exact spelling, as in
 * UnderageDatOfBirthErrorCode, is part of the value and must not be tidied up. The structs only
 * declare their s_type, which needs a definition in exactly one source file.
 */
#pragma once
#include "common/messages/Message.h"
#include "core/QVCRC32.h"
#include "engine/base/Enumeration.h"

// Requests to the newsletter service, and the replies of the service.
namespace MParticleAPI {

// clang-format off: one line for each member
ENUMERATION(EmailRegistrationErrorCode,
    None = QVCRC32::GenerateInt("None"),
    CachedResult = QVCRC32::GenerateInt("CachedResult"),
    AlreadyRewardedErrorCode = QVCRC32::GenerateInt("AlreadyRewardedErrorCode"),
    AlreadySubscribedErrorCode = QVCRC32::GenerateInt("AlreadySubscribedErrorCode"),
    AlreadyVerifiedErrorCode = QVCRC32::GenerateInt("AlreadyVerifiedErrorCode"),
    InternetNotReachableErrorCode = QVCRC32::GenerateInt("InternetNotReachableErrorCode"),
    InvalidDateOfBirthErrorCode = QVCRC32::GenerateInt("InvalidDateOfBirthErrorCode"),
    InvalidEmailErrorCode = QVCRC32::GenerateInt("InvalidEmailErrorCode"),
    MalformedMessage = QVCRC32::GenerateInt("MalformedMessage"),
    ServerError = QVCRC32::GenerateInt("ServerError"),
    UnderageDatOfBirthErrorCode = QVCRC32::GenerateInt("UnderageDatOfBirthErrorCode"),
    MparticleError = QVCRC32::GenerateInt("MparticleError"),
    UserNotKnown = QVCRC32::GenerateInt("UserNotKnown"))
ENUMERATION(MparticleEmailStatus,
    NotKnown = QVCRC32::GenerateInt("NotKnown"),
    Registered = QVCRC32::GenerateInt("Registered"),
    Verified = QVCRC32::GenerateInt("Verified"))
// clang-format on

struct EmailRegistrationRequest {
    // An empty optional means that no address was given, which differs from an address of length
    // 0.
    std::optional<std::string> emailAddress;
    std::optional<std::string> dateOfBirth; // "2001-12-31"
    std::optional<std::string> countryCode, language, acquisitionSource;
    OptionalList<std::string> preferredPlatforms;
    static const MessageType s_type;
};

struct EmailRegistrationStatusRequest {
    std::optional<std::string> emailAddress;
    static const MessageType s_type;
};

// The answer to an EmailRegistrationRequest or an EmailRegistrationStatusRequest.
struct EmailRegistrationStatus {
    // The braces value-initialize both fields without naming a member. Code that builds a reply
    // itself must assign None or NotKnown explicitly if it means them.
    EmailRegistrationErrorCode errorCode{};
    MparticleEmailStatus status{};
    static const MessageType s_type;
};

}
