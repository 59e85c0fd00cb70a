/*
 * Tests how drawn track templates become rows of lanes, and which drawings are refused. Read
 * parses a text with a small legend and validates the maps; Prepared goes on to PrepareRows, which
 * marks what depends on neighbouring cells and rows. Mistakes gather in m_loader, where the tests
 * look for them afterwards. A drawing runs from the far end down to the start, so its last line is
 * row 0.
 */
#include "content/patterns/TemplateMap.h"
#include "content/patterns/TemplatePreparation.h"
#include "content/patterns/TemplateRules.h"
#include "support/WorldTest.h"

using namespace content;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::StartsWith;
using Kind = TrackEntity::Kind;
using Lane = GameplayTemplate::Lane;
using Row = GameplayTemplate::Row;

namespace {

std::string Rows(int count, std::string_view cells) {
    std::string rows;
    for (int i = 0; i < count; ++i) rows += fmt::format("| {} |\n", cells);
    return rows;
}

class TemplateMapTest : public WorldTest {
protected:
    std::vector<TemplateMap> Read(const std::string& text) {
        const TemplateMap::Legend legend{
            {'o', {Kind::Ring}},      {'_', {Kind::ShortWall}},
            {'#', {Kind::SolidWall}}, {'~', {Kind::Gap}},
            {'S', {Kind::Spring}},    {'>', {Kind::MultiLanePatrolEnemy, EnemyDirection::ToPlayersRight}}};
        std::vector<TemplateMap> maps = TemplateMap::Read(text, "a.txt", legend, m_loader);
        for (const TemplateMap& map : maps) TemplateRules::Validate(map, m_loader);
        return maps;
    }
    std::vector<Row> Prepared(const std::string& rows) {
        return PrepareRows(Read("template a Standard 1-10\n" + rows).at(0).rows);
    }

    Loader m_loader;
};

}

TEST_F(TemplateMapTest, IsReadFromTheBottomAndItsTwinIsTurnedRound) {
    // The last line, "> . o", becomes row 0 and the line above it row 1. Where a cell has two
    // signs, the first is low and the second high.
    const TemplateMap map = Read("# A note\ntemplate hop Standard Corner 2-4 mirrored\n| . _o . |\n| > . o |\n").at(0);
    EXPECT_THAT(m_loader.Mistakes(), IsEmpty());
    EXPECT_EQ(std::tuple(map.name, map.easiest, map.hardest, map.hasTwin), std::tuple("hop", 2, 4, true));
    EXPECT_EQ(map.rows.at(1)[Lane::Middle].ToString(), "cell low:ShortWall, high:Ring");

    // Mirroring swaps the outer lanes and turns directions as well: the patrol that stood on the
    // left and went right now stands on the right and goes left.
    const Row twin = map.Mirrored().rows.at(0);
    EXPECT_EQ(twin[Lane::Left].low.ToString(), "Ring");
    EXPECT_EQ(twin[Lane::Right].low.ToString(), "MultiLanePatrolEnemy:ToPlayersLeft");
}

TEST_F(TemplateMapTest, TrackGapsGetTheirAir) {
    const std::string full = Rows(1, "~ ~ ~"), empty = Rows(1, ". . .");
    std::vector<Row::GapRowType> air;
    for (const Row& row : Prepared(empty + full + empty + full + empty + full + full)) air.push_back(row.gapRowType);
    using enum Row::GapRowType;
    EXPECT_THAT(air, ElementsAre(None, Jumpable, None, None, None, GapEnemy, None, None));
    EXPECT_THAT(m_loader.Mistakes(), IsEmpty());
}

TEST_F(TemplateMapTest, TheLastPieceOfALaneGapIsMarked) {
    // Counted from the bottom, the left lane is solid in rows 0 to 7, open in rows 8 to 43 and
    // solid again from row 44. The marked piece is the last 16 of the 36 open rows: 44 - 16 = 28
    // up to 43.
    const std::vector<Row> rows = Prepared(Rows(4, ". . .") + Rows(36, "~ . .") + Rows(8, ". . ."));
    for (int i = 0; i < 48; ++i) {
        EXPECT_EQ(rows.at(i)[Lane::Left].isGapEnd, i >= 28 && i < 44) << i;
        EXPECT_FALSE(rows.at(i)[Lane::Right].isGapEnd);
    }
}

TEST_F(TemplateMapTest, EqualWallsMayJoinAndOuterCellsLeapInwards) {
    // One solid wall among short ones keeps the whole of row 1 from joining, its two equal outer
    // walls included.
    const std::vector<Row> rows = Prepared("| . . . | o\n| _ # _ |\n| _ _ _ |\n");
    for (const Lane lane : GameplayTemplate::TrackLanes) {
        EXPECT_TRUE(rows.at(0)[lane].low.isPossiblyMultiLane);
        EXPECT_FALSE(rows.at(1)[lane].low.isPossiblyMultiLane);
    }
    // An o beyond the right edge is a leaping enemy and not the ring of the legend. It comes in
    // from the right, so it heads to the left.
    EXPECT_EQ(rows.at(2)[Lane::RightFish].low.type, Kind::GapEnemy | Kind::Snapfin);
    EXPECT_EQ(rows.at(2)[Lane::RightFish].low.direction, EnemyDirection::ToPlayersLeft);
    EXPECT_FALSE(rows.at(2)[Lane::LeftFish].HasEntities());
}

TEST_F(TemplateMapTest, EachMistakeIsToldAtItsLine) {
    const std::string heading = "template a Standard 1-10\n", empty = Rows(1, ". . ."), full = Rows(1, "~ ~ ~");
    const struct {
        std::string text;
        int line;
        const char* says;
    } cases[] = {
        {empty, 1, "below such a line"},
        {"template a Standard 3-11\n" + empty, 1, "from 1 to 10"},
        {"template a Standard Easy 1-2\n" + empty, 1, "\"Easy\" is no group"},
        {heading + empty + "| . ? . |", 3, "no sign \"?\""},
        {heading + "| . . |", 2, "three cells"},
        {heading + Rows(20, ". . ."), 1, "20 rows"},
        {heading + Rows(96, ". . ."), 1, "96 rows"},
        {heading + empty + "| # # # |", 3, "can be passed"},
        {heading + "| . ~ . |", 2, "left lane"},
        {heading + Rows(31, ". . ~") + empty, 32, "lane gap of 31 rows"},
        {heading + empty + full + empty, 3, "two such rows"},
        {heading + full + full + empty, 2, "must not end"},
        {"template a Corner 1-10\n" + empty + full + full, 1, "cannot have gaps"},
        {"template a EndTrackSpring 1-10\n| S S . |", 1, "spring in every lane"},
    };
    for (const auto& [text, line, says] : cases) {
        // Mistakes pile up in a loader, so each case needs a fresh one. The single matcher in
        // ElementsAre also fails if a case causes a second mistake.
        m_loader = {};
        Read(text);
        EXPECT_THAT(m_loader.Mistakes(),
                    ElementsAre(AllOf(StartsWith(fmt::format("a.txt:{}:", line)), HasSubstr(says))));
    }
}

TEST_F(TemplateMapTest, EveryDifficultyNeedsAStraightWithoutGapsAndAnEnd) {
    // The first "a" ends at difficulty 9 and the second, for 10, has a gap, so 10 is left without
    // a plain Standard template. As "b" begins at 2, difficulty 1 has no end.
    const std::string text = "template a Standard 1-9\n| . o . |\ntemplate b EndTrackSpring 2-10\n| S S S |\n"
                             "template a Standard 10-10\n| . . . |\n" +
                             Rows(2, "~ ~ ~");
    TemplateRules::ValidateTogether(Read(text), At("all.yaml:1"), m_loader);
    EXPECT_THAT(m_loader.Mistakes(),
                ElementsAre("a.txt:5: a second \"a\"", HasSubstr("Standard template without gaps at difficulty 10"),
                            HasSubstr("EndTrackSpring template without gaps at difficulty 1")));
}
