#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// The spelling of texts and numbers in JSON, for all readers and writers.
namespace Quovell::JSONText {

// In quotes, with all but printable ASCII escaped.
void AppendString(std::string& json, std::string_view text);
void AppendInteger(std::string& json, std::int64_t value);
inline void AppendBool(std::string& json, bool value) { json += value ? "true" : "false"; }

// Appends what stands between two quotes, without its escapes. False if one of them is broken.
bool Unescape(std::string_view escaped, std::string& text);
// The sign may stand before or after a number. An integer may have an exponent that leaves it whole.
std::optional<std::int64_t> ParseInteger(std::string_view number);
std::optional<double> ParseDouble(std::string_view number);

// Stands between the items of one list or object: it writes nothing before the first.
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
