/*
 * Works on its own copy of the rows, first row by row for fish and walls, then over the whole list
 * for gaps. Rows of air are inserted before lane gaps are marked, so that the marks are counted on
 * the final rows. Full gaps must already come in valid pairs, as this is not checked here.
 */
#include "content/patterns/TemplatePreparation.h"
#include "run/track/templates/GameplayTemplateParameters.h"

namespace content {

namespace {

using Cell = GameplayTemplate::Cell;
using Entity = GameplayTemplate::Entity;
using Kind = TrackEntity::Kind;
using Lane = GameplayTemplate::Lane;
using Row = GameplayTemplate::Row;

// Whatever sign the map has in this cell, the result is the same fish; an empty cell stays empty.
void AddDirectionToFish(Cell& cell, EnemyDirection direction) {
    if (cell.HasEntities()) cell = {.low = {Kind::GapEnemy | Kind::Snapfin, direction}, .high = {}};
}

void AddEmptyAirRows(std::vector<Row>& rows) {
    for (std::size_t i = 0; i + 1 < rows.size(); ++i) {
        if (!rows[i].IsFullGap()) continue;
        // Gaps at rows 3 and 4 get a new row 4, which moves the far end to 5. With gaps at 3 and
        // 5, row 4 exists and is only marked. Either way the far end is then at i + 2.
        if (rows[i + 1].IsFullGap())
            rows.insert(rows.begin() + i + 1, {.cells = {}, .gapRowType = Row::GapRowType::Jumpable});
        else rows[i + 1].gapRowType = Row::GapRowType::GapEnemy;
        i += 2; // skip the row of air and the far end of the gap
    }
}

void MarkLaneGapEnds(std::vector<Row>& rows, Lane lane) {
    int rowsFromEnd = 0;
    for (Row& row : rows | std::views::reverse) {
        // The last row of a gap counts 1, the one before it 2, so the marks go to its final rows.
        rowsFromEnd = row.IsGapInLane(lane) ? rowsFromEnd + 1 : 0;
        row[lane].isGapEnd = rowsFromEnd > 0 && rowsFromEnd <= GameplayTemplateParameters::defaultMinRowCount;
    }
}

// Falls back to the high entity even if that is no wall, so the caller must test the type.
Entity& WallOf(Cell& cell) { return HasFlag(cell.low.type, TrackEntity::Wall) ? cell.low : cell.high; }

void CacheMultiLaneObstacles(Row& row) {
    Entity &left = WallOf(row[Lane::Left]), &middle = WallOf(row[Lane::Middle]), &right = WallOf(row[Lane::Right]);
    if (HasFlag(middle.type, TrackEntity::Wall) && left.type == middle.type && right.type == middle.type)
        left.isPossiblyMultiLane = middle.isPossiblyMultiLane = right.isPossiblyMultiLane = true;
}

}

std::vector<Row> PrepareRows(std::vector<Row> rows) {
    for (Row& row : rows) {
        AddDirectionToFish(row[Lane::LeftFish], EnemyDirection::ToPlayersRight);
        AddDirectionToFish(row[Lane::RightFish], EnemyDirection::ToPlayersLeft);
        CacheMultiLaneObstacles(row);
    }
    AddEmptyAirRows(rows);
    MarkLaneGapEnds(rows, Lane::Left);
    MarkLaneGapEnds(rows, Lane::Right);
    return rows;
}

}
