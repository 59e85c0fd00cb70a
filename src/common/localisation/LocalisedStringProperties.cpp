/*
 * Looks up the text for an id, adapts its case and writes it to the Text component of the same
 * object. A missing id travels through as an empty optional, which SetActiveString ignores.
 */
#include "common/localisation/LocalisedStringProperties.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(LocalisedStringProperties);

std::optional<std::string> LocalisedStringProperties::GetLocalisedString() const {
    if (!m_localisationID) return {};
    const std::string& text = StringTable::GetString(*m_localisationID);
    if (m_capitalization == CAPITALIZATION_TYPE::Capital) return ToUpper(text);
    return m_capitalization == CAPITALIZATION_TYPE::Small ? ToLower(text) : text;
}

std::optional<std::string> LocalisedStringProperties::SetLocalisationID(std::string_view id) {
    const std::string name = LanguageUtils::PrepareIdentifier(id);
    // A blank id clears the selection, so later refreshes leave the label as it is.
    m_localisationID = name.empty() ? std::nullopt : std::optional(TextId(name));
    return GetLocalisedString();
}

void LocalisedStringProperties::SetActiveString(const std::optional<std::string>& text) {
    if (!text) return;
    if (const Ref<Text> label = FindLabel()) label->SetText(*text);
}

void LocalisedStringProperties::OnCreate() {
    // Called only for its error message, so that a missing label is logged at creation.
    FindLabel();
    // Lets the string table's handlers refresh the label without a new call to SetLocalisationID.
    StringTable::StringsTableHandlers() += Bind<&LocalisedStringProperties::RefreshLocalisations>(this);
}

Ref<Text> LocalisedStringProperties::FindLabel() const {
    const Ref<Text> label = GetObject().Find<Text>();
    if (!label)
        QVOutput::LogError("LocalisedStringProperties::StoreGuiText - Unable to find a Text component on '{}'", Name());
    return label;
}
