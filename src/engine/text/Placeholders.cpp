/*
 * Replaces numbered placeholders such as {0:D2} in a text with formatted values.
 * FillPlaceholderList() copies the plain text and gives the inside of each pair of braces to
 * FillOne(), which picks the value by its index. Write() then formats it according to the part
 * after the colon. The first placeholder that fails ends the whole call with its message.
 */
#include "engine/text/Placeholders.h"
#include "engine/text/Numbers.h"
#include <algorithm>
#include <fmt/format.h>
#include <optional>

namespace engine {

namespace {

constexpr int maxDigits = 99;

// If `digits` is not set, the user of the form picks the default: 2 decimals for F and N, 1 digit
// for D and X.
struct NumberForm {
    char letter = 'F';
    std::optional<int> digits;
    int wholeDigits = 1;
};

// Reads a form made of zeros: "000.00" means at least 3 whole digits and exactly 2 decimals.
// Without a point there are no decimals. A second point is refused because it ends up among the
// decimals.
std::optional<NumberForm> ParseZeros(std::string_view form) {
    const std::string_view whole = form.substr(0, form.find('.'));
    const std::string_view decimals = form.substr(std::min(whole.size() + 1, form.size()));
    const auto allZeros = [](std::string_view text) { return text.find_first_not_of('0') == text.npos; };
    if (form.size() > maxDigits || !allZeros(whole) || !allZeros(decimals)) return {};
    return NumberForm{'F', int(decimals.size()), int(whole.size())};
}

// The form must not be empty. Unknown letters pass here and are refused when the value is written.
std::optional<NumberForm> ParseForm(std::string_view form) {
    if (form.starts_with('0')) return ParseZeros(form);
    if (form.size() == 1) return NumberForm{form[0]};
    const std::optional<int> digits = ParseNumber<int>(form.substr(1));
    if (!digits || *digits < 0 || *digits > maxDigits) return {};
    return NumberForm{form[0], digits};
}

// Inserts the zeros after a minus sign: "-5.0" with a count of 3 becomes "-005.0". A number that
// is long enough stays unchanged.
std::string WithWholeDigits(std::string number, int count) {
    const int sign = number.starts_with('-');
    const int present = int(std::min(number.find('.'), number.size())) - sign;
    return number.insert(sign, std::max(count - present, 0), '0');
}

std::optional<std::string> WriteInteger(std::int64_t value, const NumberForm& form) {
    const int digits = form.digits.value_or(1);
    // In hexadecimal, a negative number that fits 32 bits gets 8 digits, not 16.
    const std::uint64_t bits = value < 0 && value >= INT32_MIN ? std::uint64_t(std::uint32_t(value)) : value;
    if (form.letter == 'D' || form.letter == 'd') return ToPaddedText(value, digits);
    if (form.letter == 'X') return ToHexText(bits, digits);
    if (form.letter == 'x') return fmt::format("{:0{}x}", bits, std::max(digits, 1));
    return {};
}

// A text value ignores its form, so {0:D2} inserts it unchanged.
std::optional<std::string> Write(const std::string& text, std::string_view) { return text; }

template <class Number> std::optional<std::string> Write(Number value, std::string_view formText) {
    if (formText.empty()) return ToText(value);
    const std::optional<NumberForm> form = ParseForm(formText);
    if (!form) return {};
    const int decimals = form->digits.value_or(2);
    if (form->letter == 'F' || form->letter == 'f')
        return WithWholeDigits(ToFixedText(value, decimals), form->wholeDigits);
    if (form->letter == 'N' || form->letter == 'n') return ToShownText(value, decimals);
    // D and X exist only for integers. A floating-point value with such a form yields nullopt,
    // which FillOne() reports.
    if constexpr (std::integral<Number>) return WriteInteger(value, *form);
    return {};
}

// Returns the text for one placeholder. "inside" is the part between its braces, such as "0:D2".
Result<std::string> FillOne(std::string_view inside, std::span<const PlaceholderValue> values) {
    const std::size_t colon = inside.find(':');
    // An index may have blanks around it, but a minus sign makes the parsing fail.
    const std::optional<std::size_t> index = ParseNumber<std::size_t>(inside.substr(0, colon));
    if (!index || *index >= values.size()) return Failure(fmt::format("There is no value for {{{}}}", inside));
    const std::string_view form = colon == inside.npos ? "" : inside.substr(colon + 1);
    auto text = std::visit([form](const auto& value) { return Write(value, form); }, values[*index].value);
    if (!text) return Failure(fmt::format("The form in {{{}}} does not fit its value", inside));
    return std::move(*text);
}

}

// A flag is stored as the text "True" or "False", so a form has no effect on it.
PlaceholderValue::PlaceholderValue(bool flag) : value(ToText(flag)) {}

Result<std::string> FillPlaceholderList(std::string_view text, std::span<const PlaceholderValue> values) {
    std::string filled;
    for (std::size_t brace; (brace = text.find_first_of("{}")) != text.npos;) {
        filled += text.substr(0, brace);
        text.remove_prefix(brace);
        // A doubled brace stands for a single one. This must be checked before the search for a
        // closing brace, or "{{" would be taken for a placeholder.
        if (text.starts_with("{{") || text.starts_with("}}")) {
            filled += text[0];
            text.remove_prefix(2);
            continue;
        }
        const std::size_t end = text.find('}');
        // At position 0 the closing brace has no opening one; npos means that an opening brace is
        // never closed.
        if (end == 0 || end == text.npos) return Failure(fmt::format("A stray '{}' stands in the text", text[0]));
        Result<std::string> piece = FillOne(text.substr(1, end - 1), values);
        if (!piece) return piece;
        filled += *piece;
        text.remove_prefix(end + 1);
    }
    return filled.append(text);
}

}
