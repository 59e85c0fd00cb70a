#include "progress/newsletter/EmailRegistrationModule.h"
#include "engine/io/Paths.h"
#include "engine/io/Urls.h"
#include "engine/text/Date.h"
#include "engine/text/Unicode.h"
#include "progress/newsletter/QVNewsLetterRESTHandler.h"
#include "services/platform/ServiceSettings.h"

using namespace MParticleAPI;

namespace {

using Http = HTTPRequestBehaviour;
using SubscribeResult = IEmailRegistrationController::SubscribeResult;
using enum EmailRegistrationErrorCode;

constexpr std::string_view registrationPath = "/mparticle/mparticle/emailRegistration",
                           statusPath = "/mparticle/mparticle/checkEmailRegistrationStatus";
constexpr float timeoutSeconds = 10;

bool IsCapital(char letter) { return letter >= 'A' && letter <= 'Z'; }
bool IsCountryCode(std::string_view code) { return code.size() == 2 && std::ranges::all_of(code, IsCapital); }

// Accepts addresses like "a@b.c": one "@", with text before it and a point within the text after it, and no blanks.
bool HasEmailFormat(std::string_view address) {
    const std::vector<std::string> parts = Split(address, '@');
    if (parts.size() != 2 || parts[0].empty() || std::ranges::any_of(ToUtf32(address), IsWhiteSpace)) return false;
    const std::size_t point = parts[1].find('.', 1);
    return point != std::string::npos && point + 1 < parts[1].size();
}

int AgeOn(DateTime today, DateTime birth) {
    const bool hadBirthday = std::pair(today.Month(), today.Day()) >= std::pair(birth.Month(), birth.Day());
    return today.Year() - birth.Year() - (hadBirthday ? 0 : 1);
}

// "GooglePlay" becomes "google_play".
std::string InSnakeCase(std::string_view name) {
    std::string words;
    for (const char letter : name) {
        if (IsCapital(letter) && !words.empty()) words += '_';
        words += letter;
    }
    return ToLower(words);
}

// Returns the full address of a request. Empty if no newsletter service is set.
std::string AddressOf(std::string_view path) {
    const std::string& service = ServiceSettings::newsletter();
    return service.empty() ? "" : Paths::Join(service, path);
}

SubscribeResult ReadReply(Http::Status status, const std::string* bytes) {
    if (status != Http::Status::Success) return {.SubscribeErrorCode = ServerError};
    const auto reply = QVNewsLetterRESTHandler::BinaryResponseHandler<EmailRegistrationStatus>(status, bytes);
    if (!reply) return {.SubscribeErrorCode = MalformedMessage};
    if (reply->errorCode != None && reply->errorCode != CachedResult) return {.SubscribeErrorCode = reply->errorCode};
    if (reply->status == MparticleEmailStatus::Verified) return {.Success = true, .IsVerified = true};
    if (reply->status == MparticleEmailStatus::Registered) return {.Success = true};
    return {.SubscribeErrorCode = UserNotKnown};
}

void PostEmailRequest(std::string_view path, const auto& request, std::function<void(const SubscribeResult&)> answer) {
    const auto read = [answer](Http::Status status, const std::string* bytes) { answer(ReadReply(status, bytes)); };
    Http::Post(AddressOf(path), Http::Body::Bytes(MessageCodec::Encode(request).value()),
               Http::BinaryResponseCallback{read}, timeoutSeconds);
}

}

// Returns the device's date format. To find it, formats the date 7 June 2345 and replaces the digits with letters:
// "6/7/2345" becomes "M/D/YYYY".
std::string EmailRegistrationModule::DatePattern() const {
    constexpr std::pair<const char*, const char*> parts[] = {
        {"2345", "YYYY"}, {"45", "YY"}, {"JUN", "MMM"}, {"06", "MM"}, {"6", "M"}, {"07", "DD"}, {"7", "D"}};
    std::string pattern = ToUpper(ToShortDateText(*DateTime::FromParts(2345, 6, 7)));
    for (const auto& [shown, letters] : parts) pattern = ReplaceAll(pattern, shown, letters);
    return pattern;
}

void EmailRegistrationModule::Subscribe(bool onlyValidate, EmailRegistrationCallback answer) {
    const ValidationResult form = Validate();
    if (!form.Success()) return answer(form, {});
    if (m_plugin.IsRewarded()) return answer(form, {.SubscribeErrorCode = AlreadyRewardedErrorCode});
    if (m_plugin.IsVerified()) return answer(form, {.SubscribeErrorCode = AlreadyVerifiedErrorCode});
    if (onlyValidate) return answer(form, {});
    PostEmailRequest(registrationPath, MakeRequest(),
                     [answer, form](const SubscribeResult& result) { answer(form, result); });
}

void EmailRegistrationModule::CheckSubscriptionStatus(EmailRegistrationStatusCallback answer) {
    PostEmailRequest(statusPath, EmailRegistrationStatusRequest{m_plugin.Email()}, answer);
}

// Checks all fields of the form. An empty field is invalid, but has no error code.
IEmailRegistrationController::ValidationResult EmailRegistrationModule::Validate() {
    const bool hasEmail = !IsBlank(m_plugin.Email()), hasDate = !IsBlank(m_plugin.DateOfBirth);
    const ErrorCode email = hasEmail ? CheckEmail() : None, date = hasDate ? CheckDateOfBirth() : None;
    return {.IsCountryCodeInvalid = !IsCountryCode(m_plugin.CountryCode),
            .IsLanguageInvalid = m_plugin.Language.empty(),
            .ArePreferredPlatformsInvalid = m_plugin.PreferredPlatforms.empty(),
            .IsEmailInvalid = !hasEmail || email != None,
            .IsDateOfBirthInvalid = !hasDate || date != None,
            .EmailErrorCode = email,
            .DateOfBirthErrorCode = date};
}

// Checks the email address. A domain with non-ASCII letters is replaced by its ASCII form.
EmailRegistrationErrorCode EmailRegistrationModule::CheckEmail() {
    const std::string address = m_plugin.Email();
    if (!HasEmailFormat(address)) return InvalidEmailErrorCode;
    const std::string name = address.substr(0, address.find('@') + 1), domain = address.substr(name.size());
    if (ToAscii(domain) == domain) return None;

    const std::optional<std::string> ascii = Urls::DomainToAscii(domain);
    if (!ascii) return InvalidEmailErrorCode;
    m_plugin.SetEmail(name + *ascii);
    return None;
}

EmailRegistrationErrorCode EmailRegistrationModule::CheckDateOfBirth() const {
    const std::optional<DateTime> birth = ParseShortDate(m_plugin.DateOfBirth);
    const DateTime now = DateTime::UtcNow();
    if (!birth || *birth > now) return InvalidDateOfBirthErrorCode;
    return AgeOn(now, *birth) < m_plugin.CountryOverAge() ? UnderageDatOfBirthErrorCode : None;
}

EmailRegistrationRequest EmailRegistrationModule::MakeRequest() const {
    std::vector<std::string> platforms;
    for (const EmailRegistrationPreferredPlatform platform : m_plugin.PreferredPlatforms)
        if (platform != EmailRegistrationPreferredPlatform::None) platforms.push_back(InSnakeCase(NameOf(platform)));
    return {.emailAddress = m_plugin.Email(),
            .dateOfBirth = ToText(ParseShortDate(m_plugin.DateOfBirth).value(), DateForms::yearFirst),
            .countryCode = m_plugin.CountryCode,
            .language = m_plugin.Language,
            .acquisitionSource = std::string(m_plugin.AcquisitionSourceValue()),
            .preferredPlatforms = std::move(platforms)};
}
