#pragma once
#include "common/localisation/ISOLocale.h"
#include "common/localisation/Languages.h"
#include "core/Engine.h"

// Facts about the player's language and country that bundles, analytics and tools go by. It stands beside Language.
class QVLanguageState : public Component {
public:
    FLAG_ENUMERATION(Locale, Other = 1, US = 2, Brazil = 4, Japan = 8, Korea = 16, China = 32)

    // "englishuk"; empty until the language is settled.
    static const std::string& GetCurrentLanguageStringLowerCase();
    // The variant of the bundles: "en" for all languages that have none of their own.
    static std::string_view GetGameLanguageAsTwoLetterCode();
    // For file names; empty for a language that has none.
    static std::string_view GetExtension();
    static std::string_view GetExtension(Languages language);

    // The game doesn't ask where the device is: these are the same for every player.
    static Locale CalculateLocale() { return Locale::Other; }
    static Locale GetCurrentLocale() { return CalculateLocale(); }
    static ISOLocale GetISOLocale() { return ISOLocale::GBR; }
    static std::string_view GetISOLocaleString() { return NameOf(GetISOLocale()); }
    static std::string GetISOLocaleStringLowerCase();
    // In either case; None for an unknown code.
    static ISOLocale ISOLocaleFromThreeLetterISOCode(std::string_view code);
    static ISOLocale ISOLocaleFromTwoLetterISOCode(std::string_view code);

protected:
    void OnCreate() override;

private:
    void OnLanguageChanged(Languages language);

    DESCRIBE(QVLanguageState, Component)
};
