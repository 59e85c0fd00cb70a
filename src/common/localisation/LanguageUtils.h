#pragma once
#include "common/localisation/Strings.h"
#include "core/systems/MonoSingleton.h"
#include "engine/text/Numbers.h"

// Formats numbers with the separators and abbreviations of the player's language. The functions can be called even if
// no instance exists.
class LanguageUtils : public MonoSingleton<LanguageUtils> {
public:
    // Formats a number, for example as "1,234,567".
    static std::string FormatNumber(std::integral auto number) { return ToShownText(std::int64_t(number), 0, Style()); }
    static std::string FormatNumber(double number, int decimals = 0) { return ToShownText(number, decimals, Style()); }
    // Formats a number in thousands, millions or billions, with at most `decimals` decimals. For example, with one
    // decimal, 1,290,000 is rounded down to "1.2M".
    static std::string FormatAbbreviated(double number, int decimals);

    // Removes blanks around a text id and converts it to upper case.
    static std::string PrepareIdentifier(std::string_view identifier);

private:
    struct Texts {
        Strings separatorID = "NUMBER_SEPARATOR"_text, decimalID = "DECIMAL_SEPARATOR"_text;
        Strings thousandsID = "CULTURE_NUMBER_THOUSANDS"_text;
        Strings millionsID = "CULTURE_NUMBER_MILLIONS"_text;
        Strings billionsID = "CULTURE_NUMBER_BILLIONS"_text;

        DESCRIBE(Texts, void, separatorID, decimalID, thousandsID, millionsID, billionsID)
    };

    static NumberStyle Style();
    static Texts TextsInUse();

    Texts m_texts;

    DESCRIBE(LanguageUtils, MonoSingleton<LanguageUtils>, m_texts)
};
