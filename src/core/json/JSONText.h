#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Writes and parses texts and numbers in JSON, for all readers and writers.
namespace Quovell::JSONText {

// Appends the text in quotes. Escapes quotes, backslashes and everything except printable ASCII characters.
void AppendString(std::string& json, std::string_view text);
void AppendInteger(std::string& json, std::int64_t value);
inline void AppendBool(std::string& json, bool value) { json += value ? "true" : "false"; }

// Replaces each escape with the character that it stands for, and appends the result to `text`. Returns false if an
// escape is malformed.
bool Unescape(std::string_view escaped, std::string& text);
// Accepts a sign at the end, and an exponent: "5-" is -5, and "15e2" is 1500.
std::optional<std::int64_t> ParseInteger(std::string_view number);
std::optional<double> ParseDouble(std::string_view number);

// Writes a separator between the items of a list or object, but none before the first item.
class Separator {
public:
    explicit Separator(std::string_view text = ", ") : m_text(text) {}

    void AppendTo(std::string& json) {
        if (m_used) json += m_text;
        m_used = true;
    }

private:
    std::string_view m_text;
    bool m_used = false;
};

}
