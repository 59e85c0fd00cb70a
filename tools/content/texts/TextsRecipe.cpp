/*
 * Merges the id files and language files of a folder, compares the languages with the source
 * language, and packs one encoded table per language. MakeTexts sets the order: the ids come first
 * because texts are checked against them, then the languages, the comparisons, the copies and the
 * tables. Faults in single texts are only complaints, so the tables are still made, but a missing
 * source language ends the recipe. The ids of the source texts are also declared, and RequireText
 * checks mentions of text ids against such a list.
 */
#include "common/localisation/LocalisationMessages.h"
#include "common/messages/MessageCodec.h"
#include "content/Check.h"
#include "content/texts/TextFile.h"
#include "engine/io/Paths.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

// The recipe `texts:` makes a table of texts for each language. It reads all files such as _French.txt in its folder
// and subfolders, and the text ids from all files _ids.txt there.
namespace content {
namespace {

constexpr std::string_view idsFile = "_ids.txt";

struct TextSettings {
    struct Copy {
        Languages language{}, of{};

        DESCRIBE(Copy, void, language, of)
    };

    std::string folder = "Language Strings";
    // Languages in which no text may be missing. The first is the source language, whose texts replace missing ones.
    std::vector<Languages> complete;
    std::vector<Copy> copies;
    std::vector<Languages> rightToLeft;

    DESCRIBE(TextSettings, void, folder, complete, copies, rightToLeft)
};

using TextFiles = std::map<Languages, TextFile>;

bool IsAmong(Languages language, const std::vector<Languages>& languages) {
    return std::ranges::find(languages, language) != languages.end();
}

TextFile ReadIds(Job& job) {
    TextFile ids;
    for (const std::string& path : job.ListFiles(Paths::Folder(job.Path())))
        if (Paths::FileName(path) == idsFile) ids.ReadIds(job, path);
    return ids;
}

TextFiles ReadLanguages(Job& job, const TextFile& ids) {
    TextFiles files;
    for (const std::string& path : job.ListFiles(Paths::Folder(job.Path()))) {
        // `_ids.txt` also fits the pattern `_*.txt`, so it has to be excluded by name.
        if (Paths::FileName(path) == idsFile || !MatchesWildcards(Paths::FileName(path), "_*.txt")) continue;
        // Without its underscore, the stem `_French` names the member French. Several files of one
        // language are gathered in one TextFile.
        if (const auto language = ParseEnumeration<Languages>(Paths::Stem(path).substr(1)))
            files[*language].ReadTexts(job, path, ids);
        else TextFile::Complain(job, path + ":1", "a file of texts is named like a member of Languages");
    }
    return files;
}

void TellWhatIsLacking(Job& job, const TextFile& file, const TextFile& lacking) {
    for (const auto& [id, line] : file.Lines())
        if (!lacking.Find(id))
            TextFile::Complain(job, line.where, fmt::format("{} is missing in {}", line.id, lacking.FileName()));
}

void ComparePlaceholders(Job& job, const TextFile& file, const TextFile& source) {
    // Sets are compared, so a translation may reorder its placeholders or repeat one.
    for (const auto& [id, line] : file.Lines())
        if (const TextFile::Line* original = source.Find(id);
            original && original->Placeholders() != line.Placeholders())
            TextFile::Complain(job, line.where,
                               fmt::format("{} has other placeholders than at {}", line.id, original->where));
}

// Returns the id of the text with the language's name, such as LANGUAGE_CHINESE_SIMPLIFIED.
Strings NameIdOf(Languages language) {
    std::string id = "LANGUAGE_";
    for (const char letter : NameOf(language)) {
        // "ChineseSimplified" gets an underscore between e and S only. The first letter gets none,
        // as the `_` before it isn't lower case, and capitals in a row stay together.
        if (IsUpper(letter) && IsLower(id.back())) id += '_';
        id += letter;
    }
    return TextId(id);
}

// Makes the table of a language. Missing texts are taken from the source language, because the game only reads one
// table.
ClientDataAPI::StringTable MakeTable(Languages language, const TextFile& file, const TextFile& source) {
    ClientDataAPI::StringTable table{.language = language, .hash = ""};
    table.strings.emplace();
    // The source language decides which ids the table has; a text that only this language has is
    // left out.
    for (const auto& [id, original] : source.Lines()) {
        const TextFile::Line* own = file.Find(id);
        const TextFile::Line& line = own ? *own : original;
        // The count is the highest number plus one, so a text with just {0} and {2} counts 3.
        // Wrong braces count as no placeholders.
        const std::set<int> placeholders = line.Placeholders().value_or(std::set<int>());
        table.strings->push_back(
            ClientDataAPI::LocalisedString{line.id, line.text, placeholders.empty() ? 0 : *placeholders.rbegin() + 1});
    }
    // The hash covers the encoded language and strings, and is stored afterwards because it can't
    // cover itself.
    table.hash = fmt::format("{:08x}", StableHash(MessageCodec::Encode(table).value()));
    return table;
}

void WriteTables(Job& job, const TextSettings& settings, const TextFiles& files, const TextFile& source) {
    ClientDataAPI::LocalisationDefinitions definitions;
    definitions.supportedLanguages.emplace();
    for (const auto& [language, file] : files)
        definitions.supportedLanguages->push_back(
            ClientDataAPI::SupportedLanguage{language, NameIdOf(language), IsAmong(language, settings.rightToLeft)});
    // The list of languages must be full before this loop, since each file carries the whole list
    // beside its own table.
    for (const auto& [language, file] : files) {
        definitions.stringTable = MakeTable(language, file, source);
        job.AddFile(fmt::format("{}/{}.bytes", settings.folder, NameOf(language)),
                    MessageCodec::Encode(definitions).value());
    }
}

void WriteIds(Job& job, const TextFile& ids) {
    std::string names;
    for (const auto& [id, line] : ids.Lines()) names += line.id + '\n';
    job.AddFile(std::string(packagedTextIds), std::move(names));
}

void MakeTexts(Job& job) {
    TextSettings settings;
    job.Load(settings, job.Source());
    const TextFile ids = ReadIds(job);
    TextFiles files = ReadLanguages(job, ids);
    if (settings.complete.empty() || !files.contains(settings.complete.front()))
        return job.Mistake(job.Source(), "`complete` begins with the source language, which needs a file");

    const TextFile& source = files[settings.complete.front()];
    // `files[language]` adds an empty TextFile for a language without a file, which then gets a
    // table of source texts alone. A std::map keeps its elements in place when it grows, so
    // `source` stays valid.
    for (const Languages language : settings.complete) TellWhatIsLacking(job, source, files[language]);
    for (const auto& [language, file] : files) {
        TellWhatIsLacking(job, file, source);
        ComparePlaceholders(job, file, source);
    }
    // A language that is in the map already keeps its own texts. The copies follow the
    // comparisons, so that complaints aren't repeated for them.
    for (const TextSettings::Copy& copy : settings.copies) files.try_emplace(copy.language, files[copy.of]);
    WriteTables(job, settings, files, source);
    WriteIds(job, ids);
    for (const auto& [id, line] : source.Lines()) job.Declare(textIdList, ToUpper(line.id));
}

void RequireText(const Authored& mention, std::span<const std::string_view> listed, Loader& loader) {
    // The binary search needs `listed` in ascending order. The mention is put in capitals because
    // MakeTexts declares the ids that way.
    if (!std::ranges::binary_search(listed, std::string_view(ToUpper(mention.text))))
        loader.Unknown(At(mention.where), "text for the id", mention.text, listed);
}

const Recipe texts("texts", &MakeTexts);
const MentionCheck textIds(textIdList, &RequireText);

}
}
