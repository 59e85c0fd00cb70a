/*
 * Looks up the current language in a fixed table to get its file abbreviation and its bundle code,
 * and converts country codes to ISOLocale values. The lower-case name of the language is instead
 * kept in shared state: the component fills it when it is told of a change, and the static
 * function only reads it.
 */
#include "common/localisation/QVLanguageState.h"
#include "common/localisation/Language.h"
#include "engine/text/Unicode.h"

REGISTER_TYPE(QVLanguageState);

namespace {

struct LanguageFacts {
    Languages language;
    // A row that gives no bundleCode gets "en": Korean has the extension "kr" but the bundle code
    // "en".
    std::string_view extension, bundleCode = "en";
};

constexpr LanguageFacts languageFacts[] = {
    {Languages::EnglishUK, "uk"},
    {Languages::EnglishUS, "us"},
    {Languages::French, "fr", "fr"},
    {Languages::Italian, "it", "it"},
    {Languages::German, "ge", "de"},
    {Languages::Spanish, "sp", "es"},
    {Languages::PortugueseBrazil, "br", "pt"},
    {Languages::Russian, "ru", "ru"},
    {Languages::Korean, "kr"},
    {Languages::Japanese, "ja"},
    {Languages::ChineseSimplified, "chs", "zh"},
    {Languages::ChineseTraditional, "chs"},
};

LanguageFacts FactsOf(Languages language) {
    const auto found = std::ranges::find(languageFacts, language, &LanguageFacts::language);
    // A language that is not in the table gets an empty extension and the bundle code "en".
    return found == std::end(languageFacts) ? LanguageFacts{language} : *found;
}

// The two-letter codes of the countries in ISOLocale, in the same order. "--" stands for a country without a code in
// this list.
constexpr std::string_view twoLetterCodes =
    "AF AL AE AR AM AU AT AZ BE BD BG BH BA BY BZ BO BR BN CA CH CL CN CO CR CZ DE DK DO DZ EC EG ES "
    "EE ET FI FR FO GB GE GR GL GT HK HN HR HU ID IN IE IR IQ IS IL IT JM JO JP KZ KE KG KH KR KW LA "
    "LB LY LI LK LT LU LV MO MA MC MV MX MK MT -- MN MY NG NI NL NO NP NZ OM PK PA PE PH PL PR PT PY "
    "QA RO RU RW SA CS SN SG SV -- SK SI SE SY TJ TH TM TT TN TR TW UA UY US UZ VE VN YE ZA ZW ";

struct LanguageName {
    std::string lowerCase;
};

}

const std::string& QVLanguageState::GetCurrentLanguageStringLowerCase() { return Shared<LanguageName>().lowerCase; }
std::string_view QVLanguageState::GetGameLanguageAsTwoLetterCode() {
    return FactsOf(Language::GetLanguage()).bundleCode;
}
std::string_view QVLanguageState::GetExtension() { return GetExtension(Language::GetLanguage()); }
std::string_view QVLanguageState::GetExtension(Languages language) { return FactsOf(language).extension; }
std::string QVLanguageState::GetISOLocaleStringLowerCase() { return ToLower(GetISOLocaleString()); }

ISOLocale QVLanguageState::ISOLocaleFromThreeLetterISOCode(std::string_view code) {
    return ParseEnumeration<ISOLocale>(code, Enumeration::Match::IgnoringCase).value_or(ISOLocale::None);
}

ISOLocale QVLanguageState::ISOLocaleFromTwoLetterISOCode(std::string_view code) {
    // Only letters may reach the search. Otherwise "F " would be found inside "AF AL", and "--"
    // would match a country without a code.
    if (code.size() != 2 || !IsLetter(code[0]) || !IsLetter(code[1])) return ISOLocale::None;
    const std::size_t position = twoLetterCodes.find(ToUpper(code));
    // Each code takes three characters with its space, and the first code belongs to the value 1.
    // For example, "au" is found as "AU" at position 15, which gives 15 / 3 + 1 = 6, the sixth
    // country.
    return position == std::string_view::npos ? ISOLocale::None : ISOLocale(position / 3 + 1);
}

void QVLanguageState::OnCreate() { Language::OnLanguageChanged() += Bind<&QVLanguageState::OnLanguageChanged>(this); }

void QVLanguageState::OnLanguageChanged(Languages language) {
    Shared<LanguageName>().lowerCase = ToLower(EnumExtentions::GetString(language));
}
