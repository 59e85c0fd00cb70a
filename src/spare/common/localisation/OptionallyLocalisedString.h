#pragma once
#include "common/localisation/Strings.h"
#include <variant>
#include <vector>

// A literal text or the id of a localised one, with values for its placeholders. The id is looked up only when the text
// is shown.
class OptionallyLocalisedString {
public:
    OptionallyLocalisedString() = default;
    OptionallyLocalisedString(Strings id) : m_source(id) {}
    // If inStringTable is true, `text` is the id of a text in the StringTable.
    OptionallyLocalisedString(std::string text, bool inStringTable);

    bool HasContent() const;
    // Returns the new parameter. The reference is valid until the next parameter is added.
    OptionallyLocalisedString& AddParameter(OptionallyLocalisedString parameter);
    OptionallyLocalisedString& AddParameter(std::string text, bool inStringTable);
    // Returns the text with its parameters filled in. If the text has invalid placeholders or there are too few
    // parameters, returns the text unchanged.
    std::string ToString() const;

private:
    std::variant<std::string, Strings> m_source;
    std::vector<OptionallyLocalisedString> m_parameters;
};
