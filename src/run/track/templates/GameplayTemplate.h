#pragma once
#include "run/track/entities/TrackEntity.h"
#include "run/track/objects/EnemyDirection.h"

// A pattern of rings, hazards and gaps for a part of the track. Has rows of five cells, one cell for each lane. The
// patterns are drawn as text in content/track/templates/_maps.
class GameplayTemplate : public Asset {
public:
    using Kind = TrackEntity::Kind;
    // The lanes of a template, from left to right. LeftFish and RightFish lie beside the track, and can only contain
    // enemies that jump across the track.
    ENUMERATION(Lane, LeftFish, Left, Middle, Right, RightFish)
    ENUMERATION(Group, Standard, Tutorial, FixedStart, EndTrackSpring, SetPiece, Corner, Hilly, HillyCorner, BossBattle)
    // The types of templates. In a mask of ExcludedTemplates, the bit for each type is 1 << type.
    ENUMERATION(Type, Straight, Gap, Elevation, Corner, TrackGap)
    static constexpr int LaneCount = 5;
    static constexpr std::array TrackLanes{Lane::Left, Lane::Middle, Lane::Right};

    struct Entity {
        bool IsValid() const { return type != Kind::Invalid; }
        std::string ToString() const;

        Kind type = Kind::Invalid; // can combine several kinds: the game then chooses one of them
        EnemyDirection direction = EnemyDirection::Stationary;
        // True if all three lanes have the same kind of wall, so that one wide wall can replace the three.
        bool isPossiblyMultiLane = false;

        DESCRIBE(Entity, void, type, direction, isPossiblyMultiLane)
    };

    struct Cell {
        bool HasEntities() const { return low.IsValid() || high.IsValid(); }
        bool IsGap() const { return low.type == Kind::Gap; }
        bool IsEmptyOrEnemies() const {
            return TrackEntity::AllFlagsSetInKind(low.type | high.type, TrackEntity::Enemy);
        }
        // Looks for an entity of these kinds, first on the ground and then in the air. Returns null if there is none.
        const Entity* FirstEntityOfType(Kind kinds) const;
        std::string ToString() const;

        Entity low, high;      // what to place on the ground, and at the height of a jump
        bool isGapEnd = false; // true on the last track piece of a gap in this lane

        DESCRIBE(Cell, void, low, high, isGapEnd)
    };

    struct Row {
        // How the runner crosses the empty air in this row: with a jump, or by attacking one enemy after the other.
        ENUMERATION(GapRowType, None, Jumpable, GapEnemy)

        Cell& operator[](Lane lane) { return cells[int(lane)]; }
        const Cell& operator[](Lane lane) const { return cells[int(lane)]; }
        bool IsGapInLane(Lane lane) const { return (*this)[lane].IsGap(); }
        bool LaneHasEntities(Lane lane) const { return (*this)[lane].HasEntities(); }
        int GapCount() const; // how many of the three track lanes have a gap in this row
        bool IsFullGap() const { return GapCount() == Track::LaneCount; }
        bool IsEmptyAir() const { return gapRowType != GapRowType::None; }
        // True if no lane has ground in this row. Such a row gets a track piece of its own.
        bool IsEventRow() const { return IsEmptyAir() || IsFullGap(); }

        std::array<Cell, LaneCount> cells;
        GapRowType gapRowType = GapRowType::None;

        DESCRIBE(Row, void, cells, gapRowType)
    };

    static Track::Lane ToTrackLane(Lane lane); // returns Middle for LeftFish and RightFish, which lie beside the track
    // True if `kind` is an enemy, or a choice between several enemies.
    static bool ContainsOnlyEnemies(Kind kind) {
        return kind != Kind::Invalid && TrackEntity::AllFlagsSetInKind(kind, TrackEntity::Enemy);
    }
    static bool IsSatisfiedByGroundEnemy(Kind kind) { return HasFlag(kind, TrackEntity::GroundEnemy); }
    static bool IsSatisfiedByObstacle(Kind kind) { return HasFlag(kind, TrackEntity::InanimateHazards); }
    // True if `kind` is one type of ground enemy, not a choice between several types.
    static bool IsSpecificGroundEnemy(Kind kind) {
        return TrackEntity::IsConcreteOfType(kind, TrackEntity::GroundEnemy);
    }
    static bool IsSpecificObstacle(Kind kind) {
        return TrackEntity::IsConcreteOfType(kind, TrackEntity::InanimateHazards);
    }
    // Returns a random obstacle from the mask `kind`, or Invalid if the mask has none.
    static Kind PickSuitableObstacle(Kind kind, RandomGenerator& random);

    // The number of rows in the content file. RowCount() is higher if the content builder has inserted rows of empty
    // air.
    int Length() const { return m_length; }
    int RowCount() const { return int(m_rows.size()); }
    const Row& GetRow(int index) const { return m_rows.at(index); }
    std::span<const Row> Rows() const { return m_rows; }
    std::span<const Group> GroupIDs() const { return m_groupIDs; }
    bool ContainsGroup(Group group) const { return std::ranges::count(m_groupIDs, group) > 0; }
    bool IsDifficultyMatch(float difficulty) const {
        return m_minimumDifficultyInc <= difficulty && difficulty < m_maximumDifficultyExc;
    }
    std::string ToString() const;

    int SpringCount() const { return m_springCount; }
    bool HasAtLeastOneSpring() const { return m_springCount > 0; }
    bool HasGaps() const { return m_hasGaps; }
    bool HasLaneGaps() const { return m_hasLaneGaps; }
    bool HasTrackGaps() const { return m_hasTrackGaps; }
    bool HasFishLanes() const;
    bool IsOnlyEnemies() const;
    bool IsAllowedBy(std::uint32_t excludedTemplates) const;

protected:
    void OnCreate() override;

private:
    std::string DifficultyText() const;

    float m_minimumDifficultyInc = 100, m_maximumDifficultyExc = 100;
    int m_length = 0;
    std::vector<Row> m_rows;
    std::vector<Group> m_groupIDs;

    int m_springCount = 0;
    bool m_hasGaps = false, m_hasLaneGaps = false, m_hasTrackGaps = false;

    DESCRIBE(GameplayTemplate, Asset, m_minimumDifficultyInc, m_maximumDifficultyExc, m_length, m_rows, m_groupIDs)
};
