#pragma once
#include "common/localisation/Languages.h"
#include "core/events/FastAction.h"
#include "core/systems/MonoSingleton.h"

namespace Quovell {
class QVPropertyList;
}

// Decides which language the game speaks: the device's, or one that the player chose. One for the whole game, from the
// boot on.
class Language : public MonoSingleton<Language> {
public:
    static Languages GetLanguage() { return NotNull() ? Instance()->m_currentLanguage : Languages::EnglishUS; }
    static Languages DefaultLanguage() { return NotNull() ? Instance()->m_defaultLanguage : Languages::EnglishUS; }
    // True once the player's choice has been read from the property store.
    static bool LanguageLoaded() { return NotNull() && Instance()->m_languageLoaded; }
    static bool IsLanguageOverriden() { return NotNull() && Instance()->m_overrideLanguage; }
    static const std::string& OSLanguageString();

    // False if it is the current one already. The next save of the property store keeps the choice.
    static bool OverrideLanguage(Languages language);
    static void ClearOverrideLanguage();

    // Raised once when the language is settled, and at each change.
    static FastAction<Languages>& OnLanguageChanged();

protected:
    void OnStart() override;

private:
    Languages CalculateSystemLanguage() const;
    void ChangeTo(Languages language);
    void OnPropertiesLoaded(Quovell::QVPropertyList& properties, bool isNewFile);
    void OnPropertiesSaving(Quovell::QVPropertyList& properties);

    Languages m_defaultLanguage = Languages::EnglishUS; // authored
    Languages m_currentLanguage = Languages::EnglishUS;
    bool m_languageLoaded = false, m_overrideLanguage = false;

    DESCRIBE(Language, MonoSingleton<Language>, m_defaultLanguage)
};
