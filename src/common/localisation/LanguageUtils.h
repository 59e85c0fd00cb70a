#pragma once
#include "common/localisation/Strings.h"
#include "core/systems/MonoSingleton.h"
#include "engine/text/Numbers.h"

// Shows numbers with the separators and abbreviations of the player's language. The one in the scene may name other
// texts for these; the operations work without it too.
class LanguageUtils : public MonoSingleton<LanguageUtils> {
public:
    // "1,234,567"
    static std::string FormatNumber(std::integral auto number) { return ToShownText(std::int64_t(number), 0, Style()); }
    static std::string FormatNumber(double number, int decimals = 0) { return ToShownText(number, decimals, Style()); }
    // In thousands, millions or billions: "1.2M". Decimals are cut off, and zeros at their end left out.
    static std::string FormatAbbreviated(double number, int decimals);

    // With a blank between the two, unless Chinese meets there: "2 days 3 hours", but "2天3小时".
    static std::string Join(std::string_view first, std::string_view second);

    // A text id as somebody typed it: without the blanks around it, in upper case.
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
