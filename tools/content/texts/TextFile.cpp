/*
 * Parses id files and language files into a map from an id's hash to its line, and reports faulty
 * lines without stopping. Both readers take trimmed lines from LinesOf and pass each complaint
 * with its place to the job, where a MentionCheck turns it into a mistake of the loader. ReadTexts
 * looks up each id in `ids`, so ReadIds has to fill that object first.
 */
#include "content/texts/TextFile.h"
#include "content/Check.h"
#include "engine/io/Paths.h"
#include "engine/text/Placeholders.h"
#include "engine/text/Strings.h"
#include <algorithm>

namespace content {
namespace {

constexpr int mostPlaceholders = 10;

// Mistakes in texts are passed to Job::Mention under this name. After a call of Job::Mistake, the builder would drop
// all texts.
constexpr std::string_view complaintList = "complaint about a text";
const MentionCheck complaints(complaintList,
                              [](const Authored& complaint, std::span<const std::string_view>, Loader& loader) {
                                  loader.Mistake(At(complaint.where), complaint.text);
                              });

std::vector<Authored> LinesOf(Job& job, const std::string& path) {
    const std::string content = job.ReadFile(path).value_or("");
    std::vector<Authored> lines;
    int number = 0;
    for (const std::string& written : SplitLines(WithoutByteOrderMark(content))) {
        // The number also counts blank lines and comments, so that `where` points to the line as
        // an editor shows it.
        ++number;
        const std::string_view line = Trimmed(written);
        if (!line.empty() && !line.starts_with('#'))
            lines.push_back({.text = std::string(line), .where = fmt::format("{}:{}", path, number)});
    }
    return lines;
}

bool IsIdName(std::string_view name) {
    // The letter is unsigned because isalnum is undefined for negative values, such as the bytes
    // of UTF-8 letters can be. An empty name would pass, but LinesOf drops empty lines.
    return std::ranges::all_of(name, [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; });
}

std::string Unquoted(std::string_view text) {
    if (text.size() >= 2 && text.starts_with('"') && text.ends_with('"')) text = text.substr(1, text.size() - 2);
    return ReplaceAll(text, "\\n", "\n");
}

}

// Returns the numbers of the placeholders in the text: {0, 1} for "{0} of {1}". A number is included if another value
// for it changes the filled-in text.
std::optional<std::set<int>> TextFile::Line::Placeholders() const {
    std::set<int> used;
    if (!text.contains('{') && !text.contains('}')) return used;
    std::vector<PlaceholderValue> values(mostPlaceholders, 0);
    const Result<std::string> plain = FillPlaceholderList(text, values);
    if (!plain) return {};
    for (int number = 0; number < mostPlaceholders; ++number) {
        // For "{0} of {1}", all zeros give "0 of 0". A 1 for number 0 gives "1 of 0", so 0 is in
        // use; a 1 for number 2 changes nothing. The value then goes back to 0, so that each round
        // changes one number alone.
        values[number] = 1;
        if (FillPlaceholderList(text, values).value_or("") != *plain) used.insert(number);
        values[number] = 0;
    }
    return used;
}

void TextFile::ReadIds(Job& job, const std::string& path) {
    m_fileName = Paths::FileName(path);
    for (const Authored& line : LinesOf(job, path)) {
        if (!IsIdName(line.text)) {
            Complain(job, line.where, "a text id is made of letters, digits and _");
            continue;
        }
        // An id that is listed twice is no mistake: the first line stays, and only a different id
        // with the same hash is reported.
        const Line& first = m_lines.try_emplace(TextId(line.text), line.text, "", line.where).first->second;
        if (first.id != line.text)
            Complain(job, line.where, fmt::format("{} has the same hash as {}", line.text, first.id));
    }
}

void TextFile::ReadTexts(Job& job, const std::string& path, const TextFile& ids) {
    m_fileName = Paths::FileName(path);
    for (const Authored& written : LinesOf(job, path)) {
        const std::size_t equals = written.text.find('=');
        if (equals == std::string::npos) {
            Complain(job, written.where, "a text is written `ID = text`");
            continue;
        }
        const std::string_view whole = written.text;
        // Only the first = divides the line, so `A = b = c` has the text `b = c`. Trimming comes
        // before the quotes are cut off, so spaces inside quotes stay.
        const Line line{std::string(Trimmed(whole.substr(0, equals))), Unquoted(Trimmed(whole.substr(equals + 1))),
                        written.where};
        if (!ids.Find(TextId(line.id))) Complain(job, line.where, fmt::format("{} is not listed in _ids.txt", line.id));
        if (!line.Placeholders()) Complain(job, line.where, "braces hold a placeholder such as {0}, or are doubled");
        // A line with an unlisted id or wrong braces is still stored. Of two texts for one id, the
        // first stays.
        const auto [first, isNew] = m_lines.try_emplace(TextId(line.id), line);
        if (!isNew)
            Complain(job, line.where, fmt::format("{} has a text already, at {}", line.id, first->second.where));
    }
}

void TextFile::Complain(Job& job, const std::string& where, std::string text) {
    job.Mention(complaintList, {.text = std::move(text), .where = where});
}

const TextFile::Line* TextFile::Find(Strings id) const {
    const auto found = m_lines.find(id);
    return found == m_lines.end() ? nullptr : &found->second;
}

}
