#pragma once
#include "common/localisation/ISOLocale.h"
#include "common/localisation/Languages.h"
#include "core/Engine.h"

// Provides the player's language and country in several forms, such as "englishuk" or "fr".
class QVLanguageState : public Component {
public:
    FLAG_ENUMERATION(Locale, Other = 1, US = 2, Brazil = 4, Japan = 8, Korea = 16, China = 32)

    // For example "englishuk". Empty until the language is known.
    static const std::string& GetCurrentLanguageStringLowerCase();
    // Returns the bundle variant for the current language, such as "fr". Languages without bundles of their own use
    // "en".
    static std::string_view GetGameLanguageAsTwoLetterCode();
    // Returns the abbreviation of the current language in file names, such as "fr". Empty if the language has none.
    static std::string_view GetExtension();
    static std::string_view GetExtension(Languages language);

    // The game does not find out in which country the device is, so these functions return the same for every player.
    static Locale CalculateLocale() { return Locale::Other; }
    static Locale GetCurrentLocale() { return CalculateLocale(); }
    static ISOLocale GetISOLocale() { return ISOLocale::GBR; }
    static std::string_view GetISOLocaleString() { return NameOf(GetISOLocale()); }
    static std::string GetISOLocaleStringLowerCase();
    // Ignores upper and lower case. Returns None for an unknown code.
    static ISOLocale ISOLocaleFromThreeLetterISOCode(std::string_view code);
    static ISOLocale ISOLocaleFromTwoLetterISOCode(std::string_view code);

protected:
    void OnCreate() override;

private:
    void OnLanguageChanged(Languages language);

    DESCRIBE(QVLanguageState, Component)
};
