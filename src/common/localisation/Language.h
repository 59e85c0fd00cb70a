#pragma once
#include "common/localisation/Languages.h"
#include "core/events/FastAction.h"
#include "core/systems/MonoSingleton.h"

namespace Quovell {
class QVPropertyList;
}

// Chooses the game's language: the device's language, or one that the player has selected.
class Language : public MonoSingleton<Language> {
public:
    static Languages GetLanguage() { return NotNull() ? Instance()->m_currentLanguage : Languages::EnglishUS; }
    static Languages DefaultLanguage() { return NotNull() ? Instance()->m_defaultLanguage : Languages::EnglishUS; }
    // True once the player's choice has been read from the property store.
    static bool LanguageLoaded() { return NotNull() && Instance()->m_languageLoaded; }
    static bool IsLanguageOverriden() { return NotNull() && Instance()->m_overrideLanguage; }
    static const std::string& OSLanguageString();

    // Returns false if `language` is already the current language. The choice is lost at the end of the program unless
    // the QVPropertyStore is saved.
    static bool OverrideLanguage(Languages language);
    static void ClearOverrideLanguage();

    // The listeners are called when the language is first known, and at each later change.
    static FastAction<Languages>& OnLanguageChanged();

protected:
    void OnStart() override;

private:
    Languages CalculateSystemLanguage() const;
    void ChangeTo(Languages language);
    void OnPropertiesLoaded(Quovell::QVPropertyList& properties, bool isNewFile);
    void OnPropertiesSaving(Quovell::QVPropertyList& properties);

    Languages m_defaultLanguage = Languages::EnglishUS;
    Languages m_currentLanguage = Languages::EnglishUS;
    bool m_languageLoaded = false, m_overrideLanguage = false;

    DESCRIBE(Language, MonoSingleton<Language>, m_defaultLanguage)
};
