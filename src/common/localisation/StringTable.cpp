/*
 * Loads the texts of one language into shared state, from which the static functions answer. A
 * change of the language tries the cache first, then the language's file in the package, then the
 * package file of the default language. These sources and the tables given to
 * UpdateLocalisationDefinition all end in Apply, which decodes the bytes, replaces the texts and
 * starts the routine that calls the handlers. Lookups therefore find the new texts as soon as
 * Apply returns, while the handlers and StringsLanguage() may follow later.
 */
#include "common/localisation/StringTable.h"
#include "common/localisation/Language.h"
#include "common/localisation/LocalisationMessages.h"
#include "common/localisation/QVLocalisationConfigurationAsset.h"
#include "common/messages/MessageCodec.h"
#include "core/config/SystemConfiguration.h"
#include "core/logging/QVOutput.h"
#include "core/platform/QVCore.h"
#include "core/properties/QVPropertyStore.h"
#include "core/time/VersionChecker.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/HttpRequest.h"
#include "engine/io/Paths.h"

using ClientDataAPI::LocalisationDefinitions;
using ClientDataAPI::SupportedLanguage;

REGISTER_TYPE(StringTable);

namespace {

constexpr std::string_view cachedTimeKey = "StringTableCachedTime";
// GetString returns a reference, so a missing text needs an object that outlives the call.
const std::string noText;

// The texts of the current language, and the list of supported languages. Each load replaces all fields.
struct LoadedTexts {
    // Stays true while another language is loading, because the old texts remain until the new
    // ones are decoded.
    bool isLoaded = false;
    std::unordered_map<Strings, StringTable::StringEntry> strings;
    std::vector<SupportedLanguage> supportedLanguages;
    std::string hash;
};

// Handlers for changes of the StringTable. Screens may register them before the StringTable exists.
struct Announcements {
    FastAction<> stringsTableHandlers, onRequestStringTable;
    Callback<bool()> shouldInvoke;
    Languages language{};
};

// Decodes a file with the texts of a language. Fails if the file contains no texts, because a truncated file can be
// decoded without an error.
Result<LocalisationDefinitions> DecodeWhole(std::string_view bytes) {
    Result<LocalisationDefinitions> read = MessageCodec::Decode<LocalisationDefinitions>(bytes);
    if (read && (!read->stringTable || !read->stringTable->strings)) return Failure("it holds no texts");
    return read;
}

// Moves the texts out of `definitions`. The string table and its list of strings must be present,
// which DecodeWhole has checked.
LoadedTexts TakeTexts(LocalisationDefinitions& definitions) {
    ClientDataAPI::StringTable& table = *definitions.stringTable;
    LoadedTexts texts{.isLoaded = true, .hash = table.hash.value_or("")};
    texts.strings.reserve(table.strings->size());
    // Entries without an id are skipped, and missing content becomes an empty text. If two entries
    // have the same id, the later one wins.
    for (std::optional<ClientDataAPI::LocalisedString>& text : *table.strings)
        if (text && text->id) texts.strings[TextId(*text->id)] = {std::move(text->content).value_or(""), text->numArgs};
    // NONE must stay without a text even if the table contains one, or labels without an
    // identifier would show it.
    texts.strings.erase(Strings::NONE);
    for (const SupportedLanguage* language : PresentIn(definitions.supportedLanguages))
        texts.supportedLanguages.push_back(*language);
    return texts;
}

}

const std::string& StringTable::GetString(Strings id) {
    const StringEntry* entry = GetStringAndNumArgs(id);
    return entry ? entry->content : noText;
}

// The pointer leads into the shared table, so it must not be kept across a load.
const StringTable::StringEntry* StringTable::GetStringAndNumArgs(Strings id) {
    const auto& strings = Shared<LoadedTexts>().strings;
    const auto found = strings.find(id);
    return found == strings.end() ? nullptr : &found->second;
}

NumberStyle StringTable::NumberFormat(Strings groupSeparator, Strings decimalSeparator) {
    const std::string& decimal = GetString(decimalSeparator);
    // Before the texts are loaded, both lookups are empty: the group separator stays empty, and
    // the decimal separator becomes ".".
    return {GetString(groupSeparator), decimal.empty() ? "." : decimal};
}

bool StringTable::AreStringsLoaded() { return Shared<LoadedTexts>().isLoaded; }
const std::string& StringTable::Hash() { return Shared<LoadedTexts>().hash; }
const std::vector<SupportedLanguage>& StringTable::GetSupportedLanguages() {
    return Shared<LoadedTexts>().supportedLanguages;
}

const SupportedLanguage* StringTable::GetCurrentLanguageData() {
    const std::vector<SupportedLanguage>& languages = GetSupportedLanguages();
    const auto found = std::ranges::find(languages, Language::GetLanguage(), &SupportedLanguage::language);
    return found == languages.end() ? nullptr : &*found;
}

FastAction<>& StringTable::StringsTableHandlers() { return Shared<Announcements>().stringsTableHandlers; }
FastAction<>& StringTable::OnRequestStringTable() { return Shared<Announcements>().onRequestStringTable; }
void StringTable::SetShouldInvokeStringHandlers(Callback<bool()> should) {
    Shared<Announcements>().shouldInvoke = should;
}
Languages StringTable::StringsLanguage() { return Shared<Announcements>().language; }

std::string StringTable::GetCachePath(Languages language) {
    // The file for French is called "Text-French". The names of the languages are part of the file
    // names here and in the package, so renaming one loses its files.
    return Paths::Join(Folders::Data(), "Text-" + EnumExtentions::GetString(language));
}

std::string StringTable::GetStreamingAssetsLanguagePath(Languages language) {
    const auto config = SystemConfiguration::GetConfig<QVLocalisationConfigurationAsset>();
    const std::string folder = Paths::Join(Folders::Package(), config->LocalisedDefinitionsDirectory());
    return Paths::Join(folder, EnumExtentions::GetString(language) + ".bytes");
}

void StringTable::OnStart() {
    // A second StringTable must not register handlers, or each change of the language would load
    // the texts twice.
    if (!IsInstance()) return;
    QVPropertyStore::AddLoadHandler(Bind<&StringTable::OnPropertiesLoaded>(this), true);
    QVPropertyStore::AddSaveHandler(Bind<&StringTable::OnPropertiesSaving>(this));
    Language::OnLanguageChanged() += Bind<&StringTable::LoadLanguageDefinition>(this);
    // If the language was known before the handler above was added, its texts are loaded here.
    if (Language::LanguageLoaded()) LoadLanguageDefinition(Language::GetLanguage());
}

void StringTable::OnDestroy() {
    // The shared texts outlive the component, so they are cleared here. A duplicate must not do
    // this, because the texts belong to the real instance.
    if (IsInstance()) Shared<LoadedTexts>() = {};
    MonoSingleton::OnDestroy();
}

void StringTable::OnPropertiesLoaded(Quovell::QVPropertyList& properties, bool) {
    m_cachedAtTime = properties.AsLong(cachedTimeKey);
}
void StringTable::OnPropertiesSaving(Quovell::QVPropertyList& properties) {
    properties.AddProperty(cachedTimeKey, m_cachedAtTime);
}

Routine StringTable::DelayedStringLoad() {
    LoadLanguageDefinition(Language::GetLanguage());
    co_await NextFrame();
}

void StringTable::LoadLanguageDefinition(Languages language) {
    if (QVCore::NotNull()) QVCore::Instance()->CustomKeyString("Language", EnumExtentions::GetString(language));
    // A load that still runs for the previous language could otherwise finish later and overwrite
    // the texts of this one.
    StopRoutine(m_loading);
    if (!LoadFromCache(language)) m_loading = engine::StartRoutine(*this, LoadFromPackage(language));
}

bool StringTable::LoadFromCache(Languages language) {
    // False in this class, so the cache is read only if a derived class overrides IsDirty().
    if (!IsDirty()) return false;
    const std::string version = Files::Read(GetCachePathVersion(language)).value_or("");
    // A missing or empty version file counts as no cache.
    if (version.empty() || !Quovell::VersionChecker::IsVersionUpToDate(version, GetClientVersion())) return false;
    const Result<std::string> bytes = Files::Read(GetCachePath(language));
    // Also false if the cached bytes cannot be decoded, so that the caller goes on to the package.
    return bytes && Apply(*bytes);
}

Routine StringTable::LoadFromPackage(Languages language) {
    const std::string path = GetStreamingAssetsLanguagePath(language);
    const HttpRequest request = HttpRequest::Get(path, {.allowFiles = true});
    co_await request;
    const HttpResponse& response = request.Response();
    if (!response.Failed()) {
        const Result<Languages> applied = Apply(response.body);
        if (applied) co_return;
        QVOutput::LogError("The strings file '{}' is damaged: {}", path, applied.error());
    } else if (language == Language::DefaultLanguage()) {
        QVOutput::LogError(
            "Unable to load strings file for default language {} at path: '{}' with error '{}'. No fallback available.",
            EnumExtentions::GetString(language), path, response.error);
    }
    // The default language ends the search here, because falling back to itself would never end.
    // For another language, a file that fails to load is not logged, and the default language is
    // tried next.
    if (language == Language::DefaultLanguage()) m_unreadableFile = path;
    else co_await LoadFromPackage(Language::DefaultLanguage());
}

void StringTable::UpdateLocalisationDefinition(std::string_view bytes) {
    // The table is cached under the language that it names itself, which need not be the current
    // one. Bytes that Apply rejects are not cached.
    if (const Result<Languages> language = Apply(bytes)) SaveLocalisationDefinitionToCache(*language, bytes);
}

void StringTable::UpdateLocalisationDefinition(const LocalisationDefinitions& definitions) {
    // Encoding the table first gives the cache its bytes and lets both overloads share one path.
    if (const Result<std::string> bytes = MessageCodec::Encode(definitions)) UpdateLocalisationDefinition(*bytes);
}

void StringTable::SaveLocalisationDefinitionToCache(Languages language, std::string_view bytes) const {
    Result<> written = Files::Write(GetCachePath(language), bytes);
    // Written second, and only if the texts were written. If the first attempt to cache a language
    // breaks off in between, LoadFromCache finds no version and ignores the texts.
    if (written) written = Files::Write(GetCachePathVersion(language), GetClientVersion());
    if (!written) LogWarning("The texts are used but not cached: {}", written.error());
}

Result<Languages> StringTable::Apply(std::string_view bytes) {
    Result<LocalisationDefinitions> definitions = DecodeWhole(bytes);
    // Returns before the shared texts are touched, so the old ones stay in use.
    if (!definitions) return Failure(definitions.error());
    const Languages language = definitions->stringTable->language;
    Shared<LoadedTexts>() = TakeTexts(*definitions);
    StopRoutine(m_loading); // m_loading could replace the new texts by older ones
    // An earlier announcement may still be waiting for shouldInvoke. The new one takes its place,
    // so the handlers run once for both loads.
    StopRoutine(m_announcing);
    m_announcing = engine::StartRoutine(*this, InvokeStringTableHandlers(language));
    return language;
}

Routine StringTable::InvokeStringTableHandlers(Languages language) {
    Announcements& announcements = Shared<Announcements>();
    // The condition reads shouldInvoke anew at each check, so a callback that is set or removed
    // during the wait takes effect.
    co_await Until([&] { return !announcements.shouldInvoke || announcements.shouldInvoke(); });
    // Set before the handlers run, so that they already get the new language from
    // StringsLanguage().
    announcements.language = language;
    announcements.stringsTableHandlers.Invoke();
    announcements.onRequestStringTable.Invoke();
}
