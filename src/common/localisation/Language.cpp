/*
 * Picks the language at start from the device's name for it, then lets a choice in the property
 * store replace it. After start, changes go through ChangeTo, which tells the font and the
 * listeners. OnStart sets the field silently, so the first announcement comes from
 * OnPropertiesLoaded, or from an override made before that.
 */
#include "common/localisation/Language.h"
#include "core/platform/QVCore.h"
#include "core/properties/QVPropertyStore.h"
#include "engine/device/Device.h"
#include "engine/text/Unicode.h"
#include "engine/ui/text/Font.h"

REGISTER_TYPE(Language);

namespace {

// The load and save handlers share these keys. Renaming one loses the choice in existing saves.
constexpr std::string_view languageOverrideSaveKey = "language_override", languageCurrentSaveKey = "language_current";

// Languages that a device reports by the same name as in the Languages enumeration.
constexpr std::string_view sameNames[] = {
    "Afrikaans", "Arabic",  "Bulgarian", "Catalan",    "ChineseSimplified", "ChineseTraditional",
    "Czech",     "Danish",  "Dutch",     "Estonian",   "Finnish",           "French",
    "German",    "Greek",   "Hebrew",    "Hungarian",  "Indonesian",        "Italian",
    "Japanese",  "Korean",  "Latvian",   "Lithuanian", "Norwegian",         "Polish",
    "Romanian",  "Russian", "Slovak",    "Slovenian",  "Spanish",           "Swedish",
    "Thai",      "Turkish", "Ukrainian", "Vietnamese"};
constexpr std::pair<std::string_view, Languages> otherDeviceNames[] = {
    {"Chinese", Languages::ChineseSimplified},
    {"Portuguese", Languages::PortugueseBrazil},
    {"SerboCroatian", Languages::SerbianLatin},
};

// Expects the country in lower case. A country other than "gb" or "au", or an empty one, gives
// EnglishUS.
Languages EnglishOf(std::string_view country) {
    if (country == "gb") return Languages::EnglishUK;
    return country == "au" ? Languages::EnglishAus : Languages::EnglishUS;
}

struct LanguageListeners {
    FastAction<Languages> onLanguageChanged;
};

}

const std::string& Language::OSLanguageString() { return Device::language(); }
FastAction<Languages>& Language::OnLanguageChanged() { return Shared<LanguageListeners>().onLanguageChanged; }

bool Language::OverrideLanguage(Languages language) {
    if (language == GetLanguage()) return false;
    Instance()->m_overrideLanguage = true;
    Instance()->ChangeTo(language);
    return true;
}

void Language::ClearOverrideLanguage() {
    Language& self = *Instance();
    self.m_overrideLanguage = false;
    // The override flag doesn't matter here: without a real change of language, the listeners are
    // not called.
    if (const Languages system = self.CalculateSystemLanguage(); system != self.m_currentLanguage)
        self.ChangeTo(system);
}

void Language::OnStart() {
    if (!IsInstance()) return;
    // Start with the device's language. The load handler, which is added next, may change m_currentLanguage to the
    // player's choice.
    if (!m_overrideLanguage) m_currentLanguage = CalculateSystemLanguage();
    QVPropertyStore::AddLoadHandler(Bind<&Language::OnPropertiesLoaded>(this), true);
    QVPropertyStore::AddSaveHandler(Bind<&Language::OnPropertiesSaving>(this));
}

// For example, "Portuguese" becomes PortugueseBrazil through otherDeviceNames, "German" is parsed
// as it stands, and a name in neither list gives m_defaultLanguage.
Languages Language::CalculateSystemLanguage() const {
    const std::string& name = OSLanguageString();
    if (name == "English") return EnglishOf(ToLower(QVCore::GetDeviceISO2CountryCode()));
    for (const auto& [deviceName, language] : otherDeviceNames)
        if (deviceName == name) return language;
    // Each entry of sameNames must also be a name in Languages, because value() has no fallback.
    return std::ranges::count(sameNames, name) ? ParseEnumeration<Languages>(name).value() : m_defaultLanguage;
}

void Language::ChangeTo(Languages language) {
    // Set before the listeners run, so that a listener that calls GetLanguage gets the new
    // language.
    m_currentLanguage = language;
    Font::SetLanguage(NameOf(language));
    OnLanguageChanged().Invoke(language);
}

void Language::OnPropertiesLoaded(Quovell::QVPropertyList& properties, bool) {
    // On the first load ChangeTo runs even if the language stays the same, because OnStart told
    // nobody about it.
    const bool isFirstLoad = !std::exchange(m_languageLoaded, true);
    m_overrideLanguage = properties.AsBool(languageOverrideSaveKey);
    const Languages chosen =
        ParseEnumeration<Languages>(properties.AsString(languageCurrentSaveKey)).value_or(m_defaultLanguage);
    // Without an override the saved language is ignored. If French was saved without one and the
    // device now reports German, German stays.
    const Languages language = m_overrideLanguage ? chosen : m_currentLanguage;
    if (isFirstLoad || language != m_currentLanguage) ChangeTo(language);
}

// The language is saved by name, since OnPropertiesLoaded parses it as a name.
void Language::OnPropertiesSaving(Quovell::QVPropertyList& properties) {
    properties.AddProperty(languageOverrideSaveKey, m_overrideLanguage);
    properties.AddProperty(languageCurrentSaveKey, EnumExtentions::GetString(m_currentLanguage));
}
