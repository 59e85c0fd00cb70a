#pragma once
#include "run/springs/SpringChooser.h"
#include "run/track/templates/GameplayTemplateDatabase.h"
#include "run/track/templates/TemplateInstantiator.h"

class EnemyGenerator;
class GameplayTemplateParameters;
class MiscGenerator;
class ObstacleGenerator;
class PowerupGenerator;
class RingGenerator;
class TrackGenerator;

// Chooses the gameplay templates for the track, and creates the objects in them. Also counts the rows since the last
// power-up. Lives on the object "GameplayTemplates".
class GameplayTemplateGenerator : public Component {
public:
    ENUMERATION(Failure, CanFail, MustNotFail)
    using Group = GameplayTemplate::Group;
    using Kind = TrackEntity::Kind;
    using Site = CellFiller::Site;
    using Instantiator = std::unique_ptr<TemplateInstantiator>;

    // Sets the TrackGenerator that provides the track and the random numbers. Call this before the first track is
    // generated.
    void SetTrack(TrackGenerator& track);
    // Removes all objects from the old track, and loads the zone's obstacles. If `isFirstTrack` is true, the track is
    // made for the runner's start speed.
    Routine OnStartGeneration(bool isFirstTrack, int zoneIndex);

    // Always false: templates are chosen at random, not in the order of the list.
    static constexpr bool IsOrderedGameplayEnabled() { return false; }

    TrackGenerator& GetTrack() const;
    RandomGenerator& RNG() const;
    const GameplayTemplateParameters& Parameters() const;
    Ref<RingGenerator> GetRingGenerator() const { return m_ringGenerator; }
    Ref<PowerupGenerator> GetPowerupGenerator() const { return m_powerupGenerator; }

    // Returns a random template that fits the current difficulty. If none fits, returns null or, with MustNotFail, a
    // template of another difficulty. Returns templates of the group SetPiece in turn, not at random.
    Instantiator CreateRandomTemplateFromGroup(Group group, std::uint32_t excludedTemplates,
                                               Failure failure = Failure::MustNotFail);
    // Returns the template with the index `templateCount` from this group. For the group Standard, and for an index
    // past the end of the group, returns a random standard template.
    Instantiator CreateTemplate(Group group, int templateCount, std::uint32_t excludedTemplates);
    // Returns a template without gaps that fits into this length and fills at least three quarters of it. Returns null
    // if there is none.
    Instantiator GetTemplateOfMaxLength(Group group, float maxTemplateLength);
    int TutorialTemplateCount() const { return m_database->GetCountOfTemplatesForGroupID(Group::Tutorial); }
    Instantiator CreateTutorialTemplate(int index) { return CreateIndexed(Group::Tutorial, index); }
    Instantiator CreateBossBattleTemplate(int index) { return CreateIndexed(Group::BossBattle, index); }
    Instantiator CreateInstantiator(Ref<GameplayTemplate> chosen); // null if `chosen` is null

    // Returns the runner's normal speed. The track is generated for this speed: for example, a higher speed means
    // longer gaps.
    float RunnerSpeed() const;
    float MaximumJumpableGap() const;
    float SnapfinSeperationOnGaps() const;

    // Returns null if the enemy generator is missing, disabled or has no such enemy.
    Ref<Object> CreateSnapfin(const Site& site, EnemyDirection direction) const;
    Ref<Object> CreateGroundEnemy(const GameplayTemplate::Entity& entity, const Site& site) const;
    // Creates an obstacle across `laneCount` lanes or, if the zone has no such obstacle, across one lane.
    Ref<Object> CreateObstacle(Kind obstacleKind, const Site& site, int laneCount) const;
    Ref<Object> CreatePowerup(const Site& site, Kind powerupKind) const;
    Ref<Object> CreatePrismor(const Site& site) const;
    Ref<Object> CreatePowerpill(const Site& site) const;
    Ref<Object> CreateEventCollectible(Ref<Spline> spline, const LightweightTransform& transform,
                                       Ref<Object> source) const;
    Ref<Object> CreateVriskPad(const Site& site) const;
    Ref<Object> CreateDistanceTV(const Site& site) const;
    Ref<Object> CreateSpring(Site site);

    // Shuffles the types of springs among the three lanes. Call this before placing a row.
    void BeginRow() { m_springChooser.BeginRow(RNG()); }
    // Counts the rows since the most recent power-up. Call this after placing a row.
    void EndRow();
    Ref<TrackSegment> PreviousSegment() const { return m_previousSegment; } // the one with the most recent row
    void SetPreviousSegment(Ref<TrackSegment> segment) { m_previousSegment = segment; }
    // Decides at random whether a power-up is placed. The caller must place it if the result is true.
    bool RollForPowerup(Kind kind);
    // If the next distance sign is due here, returns the distance that it must show. Returns each distance only once.
    std::optional<int> TakeDueDistanceTV(float trackDistance);

protected:
    void OnCreate() override;

private:
    GameplayTemplateDatabase::List GetAllTemplatesForDistance(Group group, std::uint32_t excludedTemplates) const;
    Ref<GameplayTemplate> PickTemplateForDistance(Group group, std::uint32_t excludedTemplates);
    Ref<GameplayTemplate> PickOrderedGameplayTemplate();
    Ref<GameplayTemplate> PickLastResort(Group group, std::uint32_t excludedTemplates) const;
    Instantiator CreateIndexed(Group group, int index);
    void Event_GameOverTrackReset() { m_springChooser.RestartCycle(); }

    float m_difficultyScatter = 2;
    Ref<RingGenerator> m_ringGenerator;
    Ref<MiscGenerator> m_miscGenerator;
    Ref<EnemyGenerator> m_enemyGenerator;
    Ref<PowerupGenerator> m_powerupGenerator;
    Ref<ObstacleGenerator> m_obstacleGenerator;

    Ref<GameplayTemplateDatabase> m_database;
    Ref<GameplayTemplateParameters> m_parameters;
    Ref<TrackGenerator> m_track;
    bool m_isFirstTrack = true;

    Ref<GameplayTemplate> m_lastTemplate;
    int m_nextOrderedSetPieceIndex = 0;
    SpringChooser m_springChooser;
    int m_segmentsWithoutPowerup = 0; // template rows (not track segments) since the last power-up
    bool m_addedPowerupThisRow = false;
    Ref<TrackSegment> m_previousSegment;
    int m_nextDistanceTV = 0;

    DESCRIBE(GameplayTemplateGenerator, Component, m_difficultyScatter, m_ringGenerator, m_miscGenerator,
             m_enemyGenerator, m_powerupGenerator, m_obstacleGenerator)
};
