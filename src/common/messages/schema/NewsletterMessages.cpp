/*
 * Defines the messages for newsletter registration: a request that registers an email address, a
 * request that asks for the status of an address, and the status that comes back. Every field of
 * the two requests is required, so fill them all in before sending.
 */
#include "common/messages/schema/NewsletterMessages.h"
#include "common/messages/MessageType.h"

namespace MParticleAPI {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType EmailRegistrationRequest::s_type(0xD7F4727A, MessageFields<EmailRegistrationRequest>{
    {0, "EmailAddress", &EmailRegistrationRequest::emailAddress, required},
    {1, "DateOfBirth", &EmailRegistrationRequest::dateOfBirth, required},
    {2, "CountryCode", &EmailRegistrationRequest::countryCode, required},
    {3, "Language", &EmailRegistrationRequest::language, required},
    {4, "AcquisitionSource", &EmailRegistrationRequest::acquisitionSource, required},
    {5, "PreferredPlatforms", &EmailRegistrationRequest::preferredPlatforms, required},
});

const MessageType EmailRegistrationStatusRequest::s_type(0xDCE1E9E8, MessageFields<EmailRegistrationStatusRequest>{
    {0, "EmailAddress", &EmailRegistrationStatusRequest::emailAddress, required},
});

// Neither row is required, so an answer can lack the error code, the status or both.
const MessageType EmailRegistrationStatus::s_type(0x74D326A7, MessageFields<EmailRegistrationStatus>{
    {0, "ErrorCode", &EmailRegistrationStatus::errorCode},
    {1, "Status", &EmailRegistrationStatus::status},
});
// clang-format on

}
