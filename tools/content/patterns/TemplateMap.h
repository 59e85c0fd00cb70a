#pragma once
#include "content/Recipe.h"
#include "run/track/templates/GameplayTemplate.h"

namespace content {

// A gameplay template as it is written in a text file: a line with its name, groups and difficulties, then one line
// for each row, the last row first.
struct TemplateMap {
    using Legend = std::map<char, GameplayTemplate::Entity>;

    // Reads all maps of one file. Reports mistakes to the loader.
    static std::vector<TemplateMap> Read(std::string_view text, std::string_view path, const Legend& legend,
                                         Loader& loader);
    bool IsIn(GameplayTemplate::Group group) const { return std::ranges::count(groups, group) > 0; }
    // Returns the map with left and right swapped.
    TemplateMap Mirrored() const;

    std::string name;
    std::vector<GameplayTemplate::Group> groups;
    int easiest = 0, hardest = 0;
    bool hasTwin = false;
    std::vector<GameplayTemplate::Row> rows; // in the order in which the runner meets them

    std::string where;
    std::vector<std::string> rowsWhere;
};

}
