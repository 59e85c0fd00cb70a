/*
 * Keeps a literal text or a string id in one variant, and checks on each use which of them it
 * holds. ToString first resolves the parameters by recursion, so a parameter can itself be
 * localised and have parameters.
 */
#include "spare/common/localisation/OptionallyLocalisedString.h"
#include "common/localisation/StringTable.h"

// Only the id is determined here. The localised text is fetched on each call of ToString.
OptionallyLocalisedString::OptionallyLocalisedString(std::string text, bool inStringTable) {
    if (inStringTable) m_source = TextId(text);
    else m_source = std::move(text);
}

bool OptionallyLocalisedString::HasContent() const {
    const Strings* id = std::get_if<Strings>(&m_source);
    return id ? *id != Strings::NONE : !std::get<std::string>(m_source).empty();
}

OptionallyLocalisedString& OptionallyLocalisedString::AddParameter(OptionallyLocalisedString parameter) {
    return m_parameters.emplace_back(std::move(parameter));
}

OptionallyLocalisedString& OptionallyLocalisedString::AddParameter(std::string text, bool inStringTable) {
    return m_parameters.emplace_back(std::move(text), inStringTable);
}

std::string OptionallyLocalisedString::ToString() const {
    const Strings* id = std::get_if<Strings>(&m_source);
    const std::string& text = id ? StringTable::GetString(*id) : std::get<std::string>(m_source);
    // Without parameters the text isn't processed, so any placeholders remain in it.
    if (m_parameters.empty()) return text;
    std::vector<PlaceholderValue> values;
    for (const OptionallyLocalisedString& parameter : m_parameters) values.emplace_back(parameter.ToString());
    return FillPlaceholderList(text, values).value_or(text);
}
