#pragma once
#include "common/localisation/Languages.h"
#include "common/localisation/Strings.h"
#include "core/events/FastAction.h"
#include "core/systems/MonoSingleton.h"
#include "engine/text/Numbers.h"
#include "engine/text/Placeholders.h"

namespace ClientDataAPI {
struct LocalisationDefinitions;
struct SupportedLanguage;
}
namespace Quovell {
class QVPropertyList;
}

// The texts of the current language, which it loads whenever that changes: from its cache, else from the package, else
// those of the default language. One for the whole game, from the boot on.
class StringTable : public MonoSingleton<StringTable> {
public:
    struct StringEntry {
        std::string content;
        int numArgs = 0;
    };

    // Empty for NONE, for an id without a text and before the texts are in. The answer lasts until the table changes.
    static const std::string& GetString(Strings id);
    static const std::string& GetString(std::string_view name) { return GetString(GetStringID(name)); }
    // With {0}, {1} ... filled in: Format("TIME_DAYS"_text, 3). A text that the values do not fit comes as it is.
    template <class... Arguments> static std::string Format(Strings id, const Arguments&... arguments) {
        const std::string& text = GetString(id);
        return FillPlaceholders(text, arguments...).value_or(text);
    }
    static Strings GetStringID(std::string_view name) { return TextId(name); }
    static const StringEntry* GetStringAndNumArgs(Strings id); // none if there is no such text
    static bool StringExists(Strings id) { return GetStringAndNumArgs(id); }

    static bool AreStringsLoaded();
    static Routine WaitForStrings() { co_await Until(&AreStringsLoaded); }
    // Raised after each change of the table, the second behind the first.
    static FastAction<>& StringsTableHandlers();
    static FastAction<>& OnRequestStringTable();
    // Holds these two back for as long as it answers false. An empty one never does.
    static void SetShouldInvokeStringHandlers(Callback<bool()> should);

    static NumberStyle NumberFormat(Strings groupSeparator = "NUMBER_SEPARATOR"_text,
                                    Strings decimalSeparator = "DECIMAL_SEPARATOR"_text);
    static const std::string& Hash();
    static Languages StringsLanguage(); // of the table that was announced last; not always the current language
    static const std::vector<ClientDataAPI::SupportedLanguage>& GetSupportedLanguages();
    static const ClientDataAPI::SupportedLanguage* GetCurrentLanguageData(); // may be none

    // A table from the server replaces the texts, whatever its language, and is cached. A damaged one changes nothing.
    void UpdateLocalisationDefinition(std::string_view bytes);
    void UpdateLocalisationDefinition(const ClientDataAPI::LocalisationDefinitions& definitions);
    // Loads the current language again, and ends a frame later.
    Routine DelayedStringLoad();

    static std::string GetCachePath(Languages language);
    static std::string GetCachePathVersion(Languages language) { return GetCachePath(language) + "-Version"; }
    static std::string GetStreamingAssetsLanguagePath(Languages language);
    // A packaged table that was needed and could not be read; else empty.
    const std::string& UnreadableFile() const { return m_unreadableFile; }

protected:
    virtual bool IsDirty() const { return false; } // whether the cache may be used
    virtual std::string_view GetClientVersion() const { return "0"; }

    void OnStart() override;
    void OnDestroy() override;

private:
    void LoadLanguageDefinition(Languages language);
    bool LoadFromCache(Languages language);
    Routine LoadFromPackage(Languages language);
    void SaveLocalisationDefinitionToCache(Languages language, std::string_view bytes) const;
    Result<Languages> Apply(std::string_view bytes); // answers with the language of these texts
    Routine InvokeStringTableHandlers(Languages language);
    void OnPropertiesLoaded(Quovell::QVPropertyList& properties, bool isNewFile);
    void OnPropertiesSaving(Quovell::QVPropertyList& properties);

    Ref<Running> m_loading, m_announcing;
    std::string m_unreadableFile;
    std::int64_t m_cachedAtTime = 0; // only carried from save to save

    DESCRIBE(StringTable, MonoSingleton<StringTable>)
};
