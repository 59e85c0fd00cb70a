/*
 * Parses template maps line by line: a heading opens a map, and each row line below it goes into
 * the newest map. Faulty input is reported to the loader and parsing carries on, so one pass
 * collects mistakes from the whole text, and the maps it returns can be incomplete. Reading only
 * sets the flag hasTwin; the swapped copy is built by a separate call.
 */
#include "content/patterns/TemplateMap.h"
#include "run/track/pacing/Difficulty.h"
#include <iterator>
#include <sstream>

namespace content {

namespace {

using Lane = GameplayTemplate::Lane;
using Words = std::vector<std::string>;

Words WordsOf(const std::string& line) {
    std::istringstream stream(line);
    return {std::istream_iterator<std::string>(stream), {}};
}

// Fills the range from a word such as "1-4": easiest 1, hardest 4. The test for the end of the
// stream rejects "1-4x". A word that fails can still have changed the map's range.
bool ReadDifficulties(const std::string& word, TemplateMap& map) {
    std::istringstream stream(word);
    char dash = 0;
    return stream >> map.easiest >> dash >> map.hardest && dash == '-' && stream.eof();
}

TemplateMap ReadHeading(const Words& words, const Authored& line, Loader& loader) {
    TemplateMap map;
    map.where = line.where;
    if (words.size() > 1) map.name = words[1];
    for (const std::string& word : words | std::views::drop(2)) {
        if (const auto group = ParseEnumeration<GameplayTemplate::Group>(word)) map.groups.push_back(*group);
        else if (word == "mirrored") map.hasTwin = true;
        else if (!ReadDifficulties(word, map))
            loader.Mistake(line,
                           fmt::format("\"{}\" is no group, no range of difficulties and not \"mirrored\"", word));
    }
    // The range starts at 0, so a heading without difficulties is caught here too. A missing name
    // shows up as a missing group: in "template Standard 1-4" the word Standard is taken as the
    // name.
    if (map.groups.empty() || map.easiest < Difficulty::minimumDifficultyLevel || map.hardest < map.easiest ||
        map.hardest > Difficulty::maximumDifficultyLevel)
        loader.Mistake(line, "a map needs a name, a group and difficulties from 1 to 10: template hop Standard 1-4");
    return map;
}

GameplayTemplate::Cell ReadCell(const std::string& signs, const TemplateMap::Legend& legend, const Authored& line,
                                Loader& loader) {
    // A missing sign counts as '.', so "o" fills only the low place and ".o" only the high one.
    const auto entityAt = [&](std::size_t index) -> GameplayTemplate::Entity {
        if (index >= signs.size() || signs[index] == '.') return {};
        if (legend.contains(signs[index])) return legend.at(signs[index]);
        loader.Mistake(line, fmt::format("the legend has no sign \"{}\"", signs[index]));
        return {};
    };
    if (signs.size() > 2) loader.Mistake(line, "a cell has a low and a high sign at most");
    return {.low = entityAt(0), .high = entityAt(1)};
}

// Reads a row such as "| . o . |". The cells of the three lanes are between the bars. A cell outside them is for a fish
// beside the track.
GameplayTemplate::Row ReadRow(const std::string& text, const TemplateMap::Legend& legend, const Authored& line,
                              Loader& loader) {
    const std::size_t first = text.find('|'), last = text.rfind('|');
    const Words left = WordsOf(text.substr(0, first)), right = WordsOf(text.substr(last + 1));
    // With a single bar the length wraps round to npos and takes the rest of the text; the check
    // below then rejects the row.
    const Words lanes = WordsOf(text.substr(first + 1, last - first - 1));
    GameplayTemplate::Row row;
    if (first == last || lanes.size() != Track::LaneCount || left.size() > 1 || right.size() > 1) {
        loader.Mistake(line, "a row has three cells between two bars: | . o . |");
        return row;
    }
    for (int i = 0; i < Track::LaneCount; ++i)
        row[GameplayTemplate::TrackLanes[i]] = ReadCell(lanes[i], legend, line, loader);
    if (!left.empty()) row[Lane::LeftFish] = ReadCell(left[0], legend, line, loader);
    if (!right.empty()) row[Lane::RightFish] = ReadCell(right[0], legend, line, loader);
    return row;
}

void TurnRound(GameplayTemplate::Entity& entity) {
    using enum EnemyDirection;
    if (entity.direction == ToPlayersLeft) entity.direction = ToPlayersRight;
    else if (entity.direction == ToPlayersRight) entity.direction = ToPlayersLeft;
}

}

std::vector<TemplateMap> TemplateMap::Read(std::string_view text, std::string_view path, const Legend& legend,
                                           Loader& loader) {
    std::vector<TemplateMap> maps;
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string lineText; std::getline(lines, lineText);) {
        // Blank lines and comments are counted as well, so that the number matches the line in the
        // text.
        const Authored line = At(fmt::format("{}:{}", path, ++number));
        const Words words = WordsOf(lineText);
        if (words.empty() || words[0].starts_with('#')) continue;

        if (words[0] == "template") {
            maps.push_back(ReadHeading(words, line, loader));
        } else if (maps.empty() || !lineText.contains('|')) {
            loader.Mistake(line, "a line is a comment, begins with \"template\", or is a row below such a line");
        } else {
            TemplateMap& map = maps.back();
            // Lines A, B, C end up as C, B, A. Both lists must change together, even for a faulty
            // row, because the rules look up the place of row i in rowsWhere[i].
            map.rows.insert(map.rows.begin(), ReadRow(lineText, legend, line, loader));
            map.rowsWhere.insert(map.rowsWhere.begin(), line.where);
        }
    }
    return maps;
}

TemplateMap TemplateMap::Mirrored() const {
    TemplateMap twin = *this;
    twin.name += "_mirrored";
    for (GameplayTemplate::Row& row : twin.rows) {
        // Relies on the cells being stored from one side to the other. The order of the rows
        // stays, so rowsWhere still fits the twin.
        std::ranges::reverse(row.cells);
        for (GameplayTemplate::Cell& cell : row.cells) {
            TurnRound(cell.low);
            TurnRound(cell.high);
        }
    }
    return twin;
}

}
