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

// Contains the texts of the current language, and loads them again whenever the language changes. If a language has no
// texts, those of the default language are loaded.
class StringTable : public MonoSingleton<StringTable> {
public:
    struct StringEntry {
        std::string content;
        int numArgs = 0;
    };

    // Returns an empty string for NONE, for an id without a text, and before the texts are loaded. The reference is
    // valid until the table changes.
    static const std::string& GetString(Strings id);
    static const std::string& GetString(std::string_view name) { return GetString(GetStringID(name)); }
    // Replaces {0}, {1} and so on by the values: Format("TIME_DAYS"_text, 3). If the values do not fit the text, the
    // text is returned unchanged.
    template <class... Arguments> static std::string Format(Strings id, const Arguments&... arguments) {
        const std::string& text = GetString(id);
        return FillPlaceholders(text, arguments...).value_or(text);
    }
    static Strings GetStringID(std::string_view name) { return TextId(name); }
    static const StringEntry* GetStringAndNumArgs(Strings id); // null if there is no such text
    static bool StringExists(Strings id) { return GetStringAndNumArgs(id); }

    static bool AreStringsLoaded();
    static Routine WaitForStrings() { co_await Until(&AreStringsLoaded); }
    // The listeners are called whenever the texts have changed.
    static FastAction<>& StringsTableHandlers();
    // The listeners are called whenever the texts have changed, after all StringsTableHandlers.
    static FastAction<>& OnRequestStringTable();
    // While `should` returns false, StringsTableHandlers and OnRequestStringTable are not called. An empty callback
    // removes this condition.
    static void SetShouldInvokeStringHandlers(Callback<bool()> should);

    static NumberStyle NumberFormat(Strings groupSeparator = "NUMBER_SEPARATOR"_text,
                                    Strings decimalSeparator = "DECIMAL_SEPARATOR"_text);
    static const std::string& Hash();
    // Returns the language of the texts that the screens show. After a change of the language, this is still the old
    // one until the new texts are loaded.
    static Languages StringsLanguage();
    static const std::vector<ClientDataAPI::SupportedLanguage>& GetSupportedLanguages();
    // Returns null if the table does not list the current language.
    static const ClientDataAPI::SupportedLanguage* GetCurrentLanguageData();

    // Replaces all texts with a table from the server, even if the table is not in the current language. Caches the
    // table. Ignores a damaged table.
    void UpdateLocalisationDefinition(std::string_view bytes);
    void UpdateLocalisationDefinition(const ClientDataAPI::LocalisationDefinitions& definitions);
    // Starts to load the texts of the current language again. Only waits for one frame, not until they are loaded.
    Routine DelayedStringLoad();

    static std::string GetCachePath(Languages language);
    static std::string GetCachePathVersion(Languages language) { return GetCachePath(language) + "-Version"; }
    static std::string GetStreamingAssetsLanguagePath(Languages language);
    // Returns the path of the default language's installed file if it was needed but could not be read. Otherwise
    // empty.
    const std::string& UnreadableFile() const { return m_unreadableFile; }

protected:
    virtual bool IsDirty() const { return false; } // true if texts may be loaded from the cache
    virtual std::string_view GetClientVersion() const { return "0"; }

    void OnStart() override;
    void OnDestroy() override;

private:
    void LoadLanguageDefinition(Languages language);
    bool LoadFromCache(Languages language);
    Routine LoadFromPackage(Languages language);
    void SaveLocalisationDefinitionToCache(Languages language, std::string_view bytes) const;
    // Replaces all texts by those in `bytes`, and returns their language.
    Result<Languages> Apply(std::string_view bytes);
    Routine InvokeStringTableHandlers(Languages language);
    void OnPropertiesLoaded(Quovell::QVPropertyList& properties, bool isNewFile);
    void OnPropertiesSaving(Quovell::QVPropertyList& properties);

    Ref<Running> m_loading, m_announcing;
    std::string m_unreadableFile;
    std::int64_t m_cachedAtTime = 0; // not used; only read from the property store and written back

    DESCRIBE(StringTable, MonoSingleton<StringTable>)
};
