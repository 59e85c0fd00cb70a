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

// Gives the track its gameplay: chooses a template for every stretch, makes the objects that stand in it, and keeps
// count of what spans templates. On the object "GameplayTemplates", beside the database and the parameters.
class GameplayTemplateGenerator : public Component {
public:
    ENUMERATION(Failure, CanFail, MustNotFail)
    using Group = GameplayTemplate::Group;
    using Kind = TrackEntity::Kind;
    using Site = CellFiller::Site;
    using Instantiator = std::unique_ptr<TemplateInstantiator>;

    // Before the first build. All chance is drawn from that track's generator.
    void SetTrack(TrackGenerator& track);
    // Takes back all that stands on the old track, and fills the zone's pool of obstacles. To be awaited.
    // The first track of a run is built for the start speed, whatever the clocks of the last run still say.
    Routine OnStartGeneration(bool isFirstTrack, int zoneIndex);

    // Whether templates are laid in their authored order, not drawn. They never are.
    static constexpr bool IsOrderedGameplayEnabled() { return false; }

    TrackGenerator& GetTrack() const;
    RandomGenerator& RNG() const;
    const GameplayTemplateParameters& Parameters() const;
    Ref<RingGenerator> GetRingGenerator() const { return m_ringGenerator; }
    Ref<PowerupGenerator> GetPowerupGenerator() const { return m_powerupGenerator; }

    // Choice, by the present difficulty and a mask of ExcludedTemplates. Where one that must not fail finds nothing,
    // that is logged and the difficulty is ignored; if the answer is still none, the caller lays a bare piece.
    Instantiator CreateRandomTemplateFromGroup(Group group, std::uint32_t excludedTemplates,
                                               Failure failure = Failure::MustNotFail);
    // The group's templates in their order, and standard ones after those. Of FixedStart, only the openings that were
    // drawn for this track.
    Instantiator CreateTemplate(Group group, int templateCount, std::uint32_t excludedTemplates);
    // One without gaps that nearly fills this length; none for the length of one straight or less.
    Instantiator GetTemplateOfMaxLength(Group group, float maxTemplateLength);
    int TutorialTemplateCount() const { return m_database->GetCountOfTemplatesForGroupID(Group::Tutorial); }
    Instantiator CreateTutorialTemplate(int index) { return CreateIndexed(Group::Tutorial, index); }
    Instantiator CreateBossBattleTemplate(int index) { return CreateIndexed(Group::BossBattle, index); }
    Instantiator CreateInstantiator(Ref<GameplayTemplate> chosen); // none for none

    // The runner, as the track that is being built will meet him.
    float RunnerSpeed() const;
    float RowLengthOf(const GameplayTemplate& laid) const;
    float MaximumJumpableGap() const;
    float SnapfinSeperationOnGaps() const;

    // Each answers none where its generator is missing, switched off, or has nothing of the kind.
    Ref<Object> CreateSnapfin(const Site& site, EnemyDirection direction) const;
    Ref<Object> CreateGroundEnemy(const GameplayTemplate::Entity& entity, const Site& site) const;
    Ref<Object> CreateObstacle(Kind obstacleKind, const Site& site, int laneCount) const; // or one lane wide
    Ref<Object> CreatePowerup(const Site& site, Kind powerupKind) const;
    Ref<Object> CreatePrismor(const Site& site) const;
    Ref<Object> CreatePowerpill(const Site& site) const;
    Ref<Object> CreateEventCollectible(Ref<Spline> spline, const LightweightTransform& transform,
                                       Ref<Object> source) const;
    Ref<Object> CreateVriskPad(const Site& site) const;
    Ref<Object> CreateDistanceTV(const Site& site) const;
    Ref<Object> CreateSpring(Site site);

    // For instantiators, row by row.
    void BeginRow() { m_springChooser.BeginRow(RNG()); }
    void EndRow();
    bool RollForPowerup(Kind kind); // true counts as one that was placed
    // The distance of the next screen, once the rows have reached it.
    std::optional<int> TakeDueDistanceTV(float trackDistance);

protected:
    void OnCreate() override;

private:
    GameplayTemplateDatabase::List GetAllTemplatesForDistance(Group group, std::uint32_t excludedTemplates) const;
    Ref<GameplayTemplate> PickTemplateForDistance(Group group, std::uint32_t excludedTemplates);
    void KeepThoseAtHome(GameplayTemplateDatabase::List& candidates) const;
    void DrawOpenings();
    GameplayTemplateDatabase::List FixedTemplatesOf(Group group) const;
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
    GameplayTemplateDatabase::List m_openings; // the templates of FixedStart that were drawn for this track
    int m_nextOrderedSetPieceIndex = 0;
    SpringChooser m_springChooser;
    int m_segmentsWithoutPowerup = 0; // rows
    bool m_addedPowerupThisRow = false;
    int m_nextDistanceTV = 0;

    DESCRIBE(GameplayTemplateGenerator, Component, m_difficultyScatter, m_ringGenerator, m_miscGenerator,
             m_enemyGenerator, m_powerupGenerator, m_obstacleGenerator)
};
