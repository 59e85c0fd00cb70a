#pragma once
#include "common/localisation/Strings.h"
#include "content/Recipe.h"
#include <map>
#include <set>

namespace content {

// The lines of the list of ids, or of one language: `ID` or `ID = text`. Lines that begin with # are remarks.
// What is wrong with a line is told, and costs no other line its place in the game.
class TextFile {
public:
    struct Line {
        // The numbers of its {0}, {1} ...; none if its braces do not work.
        std::optional<std::set<int>> Placeholders() const;

        std::string id, text, where;
    };

    // Each adds the lines of one more area's file.
    void ReadIds(Job& job, const std::string& path);
    void ReadTexts(Job& job, const std::string& path, const TextFile& ids);
    // Unlike Job::Mistake, it leaves what the job makes in the package.
    static void Complain(Job& job, const std::string& where, std::string text);

    const std::string& FileName() const { return m_fileName; }
    const std::map<Strings, Line>& Lines() const { return m_lines; }
    const Line* Find(Strings id) const;

private:
    std::string m_fileName;
    std::map<Strings, Line> m_lines;
};

}
