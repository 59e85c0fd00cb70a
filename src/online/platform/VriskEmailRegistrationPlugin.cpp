/*
 * Supplies the newsletter form with its countries, languages and date pattern, and checks what was
 * entered. The constructor registers for game data events; an update fills m_tuning, from which
 * the getters read, and before that they work with its defaults. Subscribe and
 * CheckSubscriptionStatus run their callback before they return, so callers must be ready for the
 * answer during the call.
 */
#include "online/platform/VriskEmailRegistrationPlugin.h"
#include "common/messages/Iso2CountryCode.h"
#include "common/saves/ActiveProperties.h"

#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/StringTable.h"
#include "engine/device/Device.h"
#include "engine/text/Date.h"
#include "engine/text/Unicode.h"
#include "online/tuning/GameData.h"

using GameServerAPI::Iso2CountryCode;

VriskEmailRegistrationPlugin::VriskEmailRegistrationPlugin() {
    LoadEvent::RegisterInterest(this, &VriskEmailRegistrationPlugin::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &VriskEmailRegistrationPlugin::Event_GameDataUpdated);
}

void VriskEmailRegistrationPlugin::Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes) {
    // Data that does not allow access leaves the earlier tuning in place rather than clearing it.
    if (gameData.EmailRegistration().allowAccess) m_tuning = gameData.EmailRegistration();
}

VriskEmailRegistrationPlugin::SubscriptionReward VriskEmailRegistrationPlugin::DefaultReward() const {
    return {m_tuning.defaultRewardIsCards, m_tuning.defaultRewardCharacter, m_tuning.defaultRewardID};
}

std::vector<std::string> VriskEmailRegistrationPlugin::GetPriorityCountryCodes() const {
    std::vector<std::string> codes;
    // Keeps the order of the tuning. The excluded countries are not consulted here, so a country
    // in both lists still appears.
    for (const Iso2CountryCode country : m_tuning.priorityCountries) codes.emplace_back(NameOf(country));
    return codes;
}

std::vector<std::string> VriskEmailRegistrationPlugin::GetNonPriorityCountryCodes() const {
    std::vector<std::string> codes;
    // Goes through the enumeration's members, so the result has their order and not one by
    // translated name. With GB as priority and FR as excluded, it holds all members but these two.
    for (const auto& member : EnumerationOf<Iso2CountryCode>().Members()) {
        const auto country = Iso2CountryCode(member.value);
        if (!std::ranges::count(m_tuning.priorityCountries, country) &&
            !std::ranges::count(m_tuning.excludedCountries, country))
            codes.emplace_back(member.name);
    }
    return codes;
}

std::string VriskEmailRegistrationPlugin::GetCountryStringFromCode(const std::string& code) const {
    if (code.empty()) return {};
    const std::string& name = StringTable::GetString(m_tuning.countryLocalisationPrefix + ToUpper(code));
    // An empty text counts as a missing translation; the device then gets the code as it was
    // passed in.
    return name.empty() ? Device::CountryName(code) : name;
}

std::string VriskEmailRegistrationPlugin::GetLanguageStringFromCultureID(std::string cultureID) const {
    if (cultureID.empty()) return {};
    // Works on the by-value copy, so the caller's id keeps its hyphen. For pt-BR the text key ends
    // in PT_BR, and the fallback asks the device for pt.
    std::ranges::replace(cultureID, '-', '_');
    const std::string& name = StringTable::GetString(m_tuning.languageLocalisationPrefix + ToUpper(cultureID));
    return name.empty() ? Device::LanguageName(cultureID.substr(0, 2)) : name;
}

std::string VriskEmailRegistrationPlugin::DatePattern() const {
    // Writes a sample date in the short form. A day above 12 cannot be mistaken for a month, so
    // the sample shows the order of the parts.
    return ToUpper(ToShortDateText(*DateTime::FromParts(2000, 12, 31)));
}

void VriskEmailRegistrationPlugin::Subscribe(bool onlyValidate,
                                             Callback<void(const ValidationResult&, const SubscribeResult&)> answer) {
    const std::size_t at = Email.find('@');
    ValidationResult form{.IsCountryCodeInvalid = CountryCode.empty(),
                          .IsLanguageInvalid = Language.empty(),
                          .ArePreferredPlatformsInvalid = PreferredPlatforms.empty(),
                          .IsEmailInvalid = at == 0 || Email.find('.', at) == std::string::npos,
                          .IsDateOfBirthInvalid = !ParseShortDate(DateOfBirth)};
    // An empty field is invalid but keeps the code None, so a caller can tell it from a wrong
    // entry. The date of birth follows the same rule.
    if (form.IsEmailInvalid && !Email.empty()) form.EmailErrorCode = ErrorCode::InvalidEmailErrorCode;
    if (form.IsDateOfBirthInvalid && !DateOfBirth.empty())
        form.DateOfBirthErrorCode = ErrorCode::InvalidDateOfBirthErrorCode;
    // An invalid form or a mere validation carries no subscribe error. A valid form meant for
    // sending gets InternetNotReachableErrorCode, and SubscribeResult::Success stays false in
    // either case.
    const bool wouldSend = form.Success() && !onlyValidate;
    answer(form, {.SubscribeErrorCode = wouldSend ? ErrorCode::InternetNotReachableErrorCode : ErrorCode::None});
}

void VriskEmailRegistrationPlugin::CheckSubscriptionStatus(Callback<void(const SubscribeResult&)> answer) {
    // Success and IsVerified keep their default of false, so this answer never confirms a sign-up.
    answer({.SubscribeErrorCode = ErrorCode::InternetNotReachableErrorCode});
}
