#pragma once
#include "common/messages/Enumerations.h"
#include "run/track/entities/TrackEntity.h"
#include "run/track/objects/EnemyDirection.h"

// An authored pattern of rings, hazards and gaps for a stretch of track: rows of five cells, one row length apart.
// The content builder makes it from a map; the GameplayTemplateDatabase lists them all.
class GameplayTemplate : public Asset {
public:
    using Kind = TrackEntity::Kind;
    // The outer two lie beside the track and hold only enemies that leap across it.
    ENUMERATION(Lane, LeftFish, Left, Middle, Right, RightFish)
    ENUMERATION(Group, Standard, Tutorial, FixedStart, EndTrackSpring, SetPiece, Corner, Hilly, HillyCorner, BossBattle)
    // Masks of excluded templates have the bit 1 << type.
    ENUMERATION(Type, Straight, Gap, Elevation, Corner, TrackGap)
    static constexpr int LaneCount = 5;
    static constexpr std::array TrackLanes{Lane::Left, Lane::Middle, Lane::Right};

    struct Entity {
        bool IsValid() const { return type != Kind::Invalid; }
        std::string ToString() const;

        Kind type = Kind::Invalid; // several flags mean one of these
        EnemyDirection direction = EnemyDirection::Stationary;
        bool isPossiblyMultiLane = false; // all three lanes hold this wall

        DESCRIBE(Entity, void, type, direction, isPossiblyMultiLane)
    };

    struct Cell {
        bool HasEntities() const { return low.IsValid() || high.IsValid(); }
        bool IsGap() const { return low.type == Kind::Gap; }
        bool IsEmptyOrEnemies() const {
            return TrackEntity::AllFlagsSetInKind(low.type | high.type, TrackEntity::Enemy);
        }
        const Entity* FirstEntityOfType(Kind kinds) const; // the low one before the high one; may be none
        std::string ToString() const;

        Entity low, high;      // on the floor, and at the top of a jump
        bool isGapEnd = false; // it lies on the last piece of a lane gap

        DESCRIBE(Cell, void, low, high, isGapEnd)
    };

    struct Row {
        // The air between the two ends of a track gap, which is jumped or crossed from enemy to enemy.
        ENUMERATION(GapRowType, None, Jumpable, GapEnemy)

        Cell& operator[](Lane lane) { return cells[int(lane)]; }
        const Cell& operator[](Lane lane) const { return cells[int(lane)]; }
        bool IsGapInLane(Lane lane) const { return (*this)[lane].IsGap(); }
        bool LaneHasEntities(Lane lane) const { return (*this)[lane].HasEntities(); }
        int GapCount() const; // in the running lanes
        bool IsFullGap() const { return GapCount() == Track::LaneCount; }
        bool IsEmptyAir() const { return gapRowType != GapRowType::None; }
        // Such a row has a piece of track to itself.
        bool IsEventRow() const { return IsEmptyAir() || IsFullGap(); }

        std::array<Cell, LaneCount> cells;
        GapRowType gapRowType = GapRowType::None;

        DESCRIBE(Row, void, cells, gapRowType)
    };

    static Track::Lane ToTrackLane(Lane lane); // the middle, for the outer two
    // What a cell's kind allows. It is specific if it leaves no choice.
    static bool ContainsOnlyEnemies(Kind kind) {
        return kind != Kind::Invalid && TrackEntity::AllFlagsSetInKind(kind, TrackEntity::Enemy);
    }
    static bool IsSatisfiedByGroundEnemy(Kind kind) { return HasFlag(kind, TrackEntity::GroundEnemy); }
    static bool IsSatisfiedByObstacle(Kind kind) { return HasFlag(kind, TrackEntity::InanimateHazards); }
    static bool IsSpecificGroundEnemy(Kind kind) {
        return TrackEntity::IsConcreteOfType(kind, TrackEntity::GroundEnemy);
    }
    static bool IsSpecificObstacle(Kind kind) {
        return TrackEntity::IsConcreteOfType(kind, TrackEntity::InanimateHazards);
    }
    // One of the kind's obstacles, or nothing. It always draws once.
    static Kind PickSuitableObstacle(Kind kind, RandomGenerator& random);

    int Length() const { return m_length; } // the rows of its map, without the air that was put in
    int RowCount() const { return int(m_rows.size()); }
    const Row& GetRow(int index) const { return m_rows.at(index); }
    std::span<const Row> Rows() const { return m_rows; }
    std::span<const Group> GroupIDs() const { return m_groupIDs; }
    bool ContainsGroup(Group group) const { return std::ranges::count(m_groupIDs, group) > 0; }
    // A template that has home zones comes only there. Most have none, and come everywhere.
    bool IsAtHomeIn(TrackZone zone) const { return std::ranges::count(m_homes, zone) > 0; }
    bool HasHome() const { return !m_homes.empty(); }
    bool ComesIn(TrackZone zone) const { return !HasHome() || IsAtHomeIn(zone); }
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
    // By a mask of ExcludedTemplates.
    bool IsAllowedBy(std::uint32_t excludedTemplates) const;

protected:
    void OnCreate() override;

private:
    std::string DifficultyText() const;

    float m_minimumDifficultyInc = 100, m_maximumDifficultyExc = 100;
    int m_length = 0;
    std::vector<Row> m_rows;
    std::vector<Group> m_groupIDs;
    std::vector<TrackZone> m_homes;

    int m_springCount = 0;
    bool m_hasGaps = false, m_hasLaneGaps = false, m_hasTrackGaps = false;

    DESCRIBE(GameplayTemplate, Asset, m_minimumDifficultyInc, m_maximumDifficultyExc, m_length, m_rows, m_groupIDs,
             m_homes)
};
