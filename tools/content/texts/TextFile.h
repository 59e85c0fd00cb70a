#pragma once
#include "common/localisation/Strings.h"
#include "content/Recipe.h"
#include <map>
#include <set>

namespace content {

// All text ids (lines like `ID`), or all texts of one language (lines like `ID = text`). Lines that begin with # are
// comments. A line with a mistake doesn't affect the other lines.
class TextFile {
public:
    struct Line {
        // Returns {0, 1} for "{0} of {1}", and nothing if the braces are wrong.
        std::optional<std::set<int>> Placeholders() const;

        std::string id, text, where;
    };

    // Reads a file of text ids, and adds them to Lines().
    void ReadIds(Job& job, const std::string& path);
    // Reads a file of texts, and adds them to Lines(). Reports texts whose id is not in `ids`.
    void ReadTexts(Job& job, const std::string& path, const TextFile& ids);
    // Reports a mistake. Unlike Job::Mistake, this keeps the job's results.
    static void Complain(Job& job, const std::string& where, std::string text);

    const std::string& FileName() const { return m_fileName; }
    const std::map<Strings, Line>& Lines() const { return m_lines; }
    const Line* Find(Strings id) const;

private:
    std::string m_fileName;
    std::map<Strings, Line> m_lines;
};

}
