/*
 * Checks maps against the rules and reports breaches to the loader without stopping, so one run
 * shows the mistakes of a map together. Validate looks at one map: its length and groups, then
 * single rows, then the runs of rows that form gaps. ValidateTogether looks at what only a whole
 * set can show: repeated names and difficulties that no map covers. PrepareRows depends on the
 * pairing of full gaps that is checked here.
 */
#include "content/patterns/TemplateRules.h"
#include "run/track/pacing/Difficulty.h"
#include "run/track/templates/GameplayTemplateParameters.h"

namespace content::TemplateRules {

namespace {

using Group = GameplayTemplate::Group;
using Kind = TrackEntity::Kind;
using Lane = GameplayTemplate::Lane;
using Row = GameplayTemplate::Row;

constexpr int pieceRows = GameplayTemplateParameters::defaultMinRowCount;
constexpr int mostRows = GameplayTemplateParameters::defaultMaxRowCount;

// GapCount serves as the predicate, so a count other than 0 is true. A gap in a single lane is
// enough.
bool HasGaps(const TemplateMap& map) { return std::ranges::any_of(map.rows, &Row::GapCount); }

// Looks only at the low entity of each lane; one in the high place makes no difference.
bool InAllLanes(const Row& row, Kind kinds) {
    return std::ranges::all_of(GameplayTemplate::TrackLanes, [&](Lane lane) {
        return row[lane].low.IsValid() && TrackEntity::AllFlagsSetInKind(row[lane].low.type, kinds);
    });
}

void CheckLengthAndGroups(const TemplateMap& map, Loader& loader) {
    const auto mistake = [&](std::string_view text) { loader.Mistake(At(map.where), text); };
    const int count = int(map.rows.size());
    // With p for pieceRows, p + 1 to 2p - 1 rows are refused, and 2p rows are accepted if mostRows
    // allows them.
    if (count == 0 || count > mostRows || (count > pieceRows && count % pieceRows != 0))
        mistake(fmt::format("{0} rows; have 1 to {1}, or a multiple of {1} up to {2}", count, pieceRows, mostRows));

    const bool onBendOrSlope = map.IsIn(Group::Corner) || map.IsIn(Group::Hilly) || map.IsIn(Group::HillyCorner);
    if (onBendOrSlope && count > pieceRows) mistake(fmt::format("a bend or slope holds {} rows at most", pieceRows));
    if ((onBendOrSlope || map.IsIn(Group::SetPiece)) && HasGaps(map))
        mistake("bends, slopes and set pieces cannot have gaps");

    const auto isSpringRow = [](const Row& row) { return InAllLanes(row, Kind::Spring); };
    if (map.IsIn(Group::EndTrackSpring) && std::ranges::none_of(map.rows, isSpringRow))
        mistake("the end of a track needs a row with a spring in every lane");
}

void CheckLanes(const TemplateMap& map, Loader& loader) {
    for (std::size_t i = 0; i < map.rows.size(); ++i) {
        const Row& row = map.rows[i];
        // CheckTrackGaps deals with these rows.
        if (row.IsFullGap()) continue;
        if (row.GapCount() > 1 || row.IsGapInLane(Lane::Middle))
            loader.Mistake(At(map.rowsWhere[i]), "a gap is in the left lane, in the right lane, or in all three");
        else if (InAllLanes(row, Kind::SolidWall | Kind::Gap))
            loader.Mistake(At(map.rowsWhere[i]), "no lane of this row can be passed");
    }
}

void CheckLaneGaps(const TemplateMap& map, Lane lane, Loader& loader) {
    int length = 0;
    // The extra round after the last row closes a gap that runs to the end of the map.
    for (std::size_t i = 0; i <= map.rows.size(); ++i) {
        if (i < map.rows.size() && map.rows[i].IsGapInLane(lane) && !map.rows[i].IsFullGap()) {
            ++length;
            continue;
        }
        // For a gap in rows 4 to 6, i is 7 and length is 3, so the mistake is placed at row 4.
        // MarkLaneGapEnds gives the last pieceRows rows to the end of a gap, and a shorter gap
        // would leave too few for its start.
        if (length > 0 && length < 2 * pieceRows)
            loader.Mistake(At(map.rowsWhere[i - length]),
                           fmt::format("a lane gap of {} rows; its start and its end need {}", length, 2 * pieceRows));
        length = 0;
    }
}

void CheckTrackGaps(const TemplateMap& map, Loader& loader) {
    const std::vector<Row>& rows = map.rows;
    // A row past the end counts as neither a gap nor empty, so the code below can look two rows
    // ahead without checking the size.
    const auto isFullGap = [&](std::size_t i) { return i < rows.size() && rows[i].IsFullGap(); };
    const auto isEmpty = [&](std::size_t i) {
        return i < rows.size() && std::ranges::none_of(rows[i].cells, &GameplayTemplate::Cell::HasEntities);
    };
    for (std::size_t i = 0; i < rows.size(); ++i) {
        if (!isFullGap(i)) continue;
        // Gaps at rows 3 and 5 around an empty row 4 give 5; gaps at 3 and 4 give 4.
        const std::size_t farEnd = isEmpty(i + 1) ? i + 2 : i + 1;
        if (!isFullGap(farEnd)) {
            loader.Mistake(At(map.rowsWhere[i]),
                           "a gap in all lanes is two such rows, with one empty row or none between");
            continue;
        }
        if (farEnd + 1 == rows.size())
            loader.Mistake(At(map.rowsWhere[farEnd]), "a map must not end on a gap in all lanes");
        // Skips the far end, which would otherwise be taken for the start of another gap.
        i = farEnd;
    }
}

}

void Validate(const TemplateMap& map, Loader& loader) {
    CheckLengthAndGroups(map, loader);
    CheckLanes(map, loader);
    for (const Lane lane : {Lane::Left, Lane::Right}) CheckLaneGaps(map, lane, loader);
    CheckTrackGaps(map, loader);
}

void ValidateTogether(std::span<const TemplateMap> maps, const Authored& source, Loader& loader) {
    std::set<std::string_view> names;
    for (const TemplateMap& map : maps)
        if (!names.insert(map.name).second) loader.Mistake(At(map.where), fmt::format("a second \"{}\"", map.name));

    for (const Group group : {Group::Standard, Group::EndTrackSpring}) {
        for (int level = Difficulty::minimumDifficultyLevel; level <= Difficulty::maximumDifficultyLevel; ++level) {
            // If the only maps of a group cover 1-4 and 6-10, level 5 is reported. The mistake
            // goes to the source of the whole set, because no single map is at fault.
            const auto serves = [&](const TemplateMap& map) {
                return map.IsIn(group) && map.easiest <= level && level <= map.hardest && !HasGaps(map);
            };
            if (std::ranges::none_of(maps, serves))
                loader.Mistake(source,
                               fmt::format("no {} template without gaps at difficulty {}", NameOf(group), level));
        }
    }
}

}
