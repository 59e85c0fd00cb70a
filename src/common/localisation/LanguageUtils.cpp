/*
 * Turns numbers into text with separators and patterns from the StringTable, and normalises text
 * ids. The ids come from the instance, or from the defaults in Texts if there is none.
 */
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "engine/text/Unicode.h"

REGISTER_TYPE(LanguageUtils);

namespace {
constexpr double thousand = 1e3, million = 1e6, billion = 1e9;
}

// Returns the ids of the texts for number formats, such as "NUMBER_SEPARATOR" for the comma in "1,000".
LanguageUtils::Texts LanguageUtils::TextsInUse() { return NotNull() ? Instance()->m_texts : Texts(); }

NumberStyle LanguageUtils::Style() {
    const Texts texts = TextsInUse();
    return StringTable::NumberFormat(texts.separatorID, texts.decimalID);
}

// Numbers below a thousand also use the thousands pattern: 500 with one decimal gives 0.5. If the
// pattern's text doesn't exist, the number is written in full.
std::string LanguageUtils::FormatAbbreviated(double number, int decimals) {
    const Texts texts = TextsInUse();
    const auto [unit, pattern] = number < million   ? std::pair(thousand, texts.thousandsID)
                                 : number < billion ? std::pair(million, texts.millionsID)
                                                    : std::pair(billion, texts.billionsID);
    if (!StringTable::StringExists(pattern)) return FormatNumber(number);
    if (decimals <= 0) return StringTable::Format(pattern, FormatNumber(number / unit));

    // Multiply before dividing. Otherwise a rounding error would turn 1,150 into "1.14K" instead of "1.15K".
    double digits = std::floor(number * std::pow(10, decimals) / unit);
    // Drops trailing zeros. With two decimals, 1,200,000 gives digits 120, then 12 with one
    // decimal left, shown as 1.2.
    for (; decimals > 0 && std::fmod(digits, 10) == 0; --decimals) digits /= 10;
    return StringTable::Format(pattern, FormatNumber(digits / std::pow(10, decimals), decimals));
}

std::string LanguageUtils::PrepareIdentifier(std::string_view identifier) {
    // If there are only blanks, find_last_not_of returns npos, and npos + 1 wraps to 0, which
    // leaves an empty identifier.
    identifier = identifier.substr(0, identifier.find_last_not_of("\r\n ") + 1);
    while (identifier.starts_with(' ')) identifier.remove_prefix(1);
    return ToUpper(identifier);
}
