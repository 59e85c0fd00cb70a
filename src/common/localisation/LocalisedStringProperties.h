#pragma once
#include "common/localisation/Strings.h"
#include "core/Engine.h"

namespace engine {
class Text;
}

// Shows a translated text on the label of its object, optionally in upper or lower case. SetLocalisationID selects the
// text by its name, such as "BUTTON_PLAY".
class LocalisedStringProperties : public Component {
public:
    ENUMERATION(CAPITALIZATION_TYPE, Capital, Small, Original)

    // Returns the translated text, or nothing if no id is set.
    std::optional<std::string> GetLocalisedString() const;
    std::optional<std::string> SetLocalisationID(std::string_view id);
    // Without a text, the label stays unchanged.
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
