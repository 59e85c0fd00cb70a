#pragma once
#include "common/localisation/Strings.h"
#include <variant>
#include <vector>

// A text that is looked up only when it is shown: a literal or an id, with others of its kind for its placeholders.
class OptionallyLocalisedString {
public:
    OptionallyLocalisedString() = default;
    OptionallyLocalisedString(Strings id) : m_source(id) {}
    // With the flag, the text is the name of an id.
    OptionallyLocalisedString(std::string text, bool inStringTable);

    bool HasContent() const;
    // Both answer with the new parameter, which lasts until the next is added.
    OptionallyLocalisedString& AddParameter(OptionallyLocalisedString parameter);
    OptionallyLocalisedString& AddParameter(std::string text, bool inStringTable);
    // A text that the parameters do not fit comes as it is.
    std::string ToString() const;

private:
    std::variant<std::string, Strings> m_source;
    std::vector<OptionallyLocalisedString> m_parameters;
};
