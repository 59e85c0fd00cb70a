#pragma once
#include "common/localisation/Strings.h"
#include "core/Engine.h"

namespace engine {
class Text;
}

// Gives the label of its object the text of an id that code sets by its name, in a chosen letter case.
class LocalisedStringProperties : public Component {
public:
    ENUMERATION(CAPITALIZATION_TYPE, Capital, Small, Original)

    // None while it has no id.
    std::optional<std::string> GetLocalisedString() const;
    std::optional<std::string> SetLocalisationID(std::string_view id);
    // None, like an empty id, leaves the label as it is.
    void SetActiveString(const std::optional<std::string>& text);
    void SetLocalisationIDAndUpdateText(std::string_view id) { SetActiveString(SetLocalisationID(id)); }
    void RefreshLocalisations() { SetActiveString(GetLocalisedString()); }

protected:
    void OnCreate() override;

private:
    Ref<Text> FindLabel() const; // logs an error if there is none

    CAPITALIZATION_TYPE m_capitalization = CAPITALIZATION_TYPE::Original;
    std::optional<Strings> m_localisationID;

    DESCRIBE(LocalisedStringProperties, Component, m_capitalization, m_localisationID)
};
