#include "run/track/templates/GameplayTemplateGenerator.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "core/maths/Utils.h"
#include "progress/stats/PlayerStats.h"
#include "run/enemies/EnemyGenerator.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/powerups/Capsule.h"
#include "run/powerups/Powerpill.h"
#include "run/powerups/PowerupGenerator.h"
#include "run/rings/Korvex.h"
#include "run/rings/RingGenerator.h"
#include "run/track/generation/ExcludedTemplates.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/objects/DistanceTV.h"
#include "run/track/objects/MiscGenerator.h"
#include "run/track/objects/Spring.h"
#include "run/track/objects/VriskPad.h"
#include "run/track/obstacles/ObstacleGenerator.h"
#include "run/track/pacing/Difficulty.h"
#include "run/track/templates/GameplayTemplateParameters.h"
#include "run/track/templates/MunchorParameters.h"

REGISTER_TYPE(GameplayTemplateGenerator);

namespace {

using Instantiator = GameplayTemplateGenerator::Instantiator;
using Templates = GameplayTemplateDatabase::List;

constexpr int distanceBetweenTVs = 500;
constexpr int drawsOfDifficulty = 2;
constexpr float leastShareFilled = 0.75f;

bool IsUsable(Ref<Component> generator) { return generator && generator->Enabled(); }

template <class T> Ref<T> Generate(Ref<HazardGenerator> generator, Ref<Track> track, const CellFiller::Site& site) {
    return IsUsable(generator) ? generator->GenerateSpawnable<T>(site.spot, track, site.spline) : nullptr;
}

Ref<Object> ObjectOf(Ref<Component> made) { return made ? Ref(made->GetObject()) : nullptr; }

}

void GameplayTemplateGenerator::OnCreate() {
    m_database = GetObject().Find<GameplayTemplateDatabase>();
    m_parameters = GetObject().FindBelow<GameplayTemplateParameters>();
    EventDispatch::RegisterInterest("GameOverTrackReset", this, &GameplayTemplateGenerator::Event_GameOverTrackReset);
}

void GameplayTemplateGenerator::SetTrack(TrackGenerator& track) { m_track = track; }
TrackGenerator& GameplayTemplateGenerator::GetTrack() const { return *m_track; }
RandomGenerator& GameplayTemplateGenerator::RNG() const { return m_track->Rng(); }
const GameplayTemplateParameters& GameplayTemplateGenerator::Parameters() const { return *m_parameters; }

Routine GameplayTemplateGenerator::OnStartGeneration(bool isFirstTrack, int zoneIndex) {
    m_isFirstTrack = isFirstTrack;
    m_lastTemplate = nullptr;
    if (isFirstTrack) m_nextDistanceTV = distanceBetweenTVs;

    if (IsUsable(m_enemyGenerator)) m_enemyGenerator->OnStartGeneration();
    if (IsUsable(m_powerupGenerator)) m_powerupGenerator->OnStartGeneration();
    if (IsUsable(m_obstacleGenerator)) co_await m_obstacleGenerator->OnStartGeneration(zoneIndex);
    if (IsUsable(m_miscGenerator)) m_miscGenerator->OnStartGeneration();
}

Templates GameplayTemplateGenerator::GetAllTemplatesForDistance(Group group, std::uint32_t excludedTemplates) const {
    const auto [easiest, hardest] = Difficulty::GetMinMaxDifficulty();
    const float sample = Utils::NormalDistribution(RNG(), Difficulty::GetCurrentDifficultyLevel(), m_difficultyScatter,
                                                   drawsOfDifficulty);
    const float difficulty = Clamp(sample, easiest, hardest);

    Templates candidates = m_database->TemplatesOf(group);
    std::erase_if(candidates, [&](const Ref<GameplayTemplate>& candidate) {
        return !candidate->IsAllowedBy(excludedTemplates) || !candidate->IsDifficultyMatch(difficulty);
    });
    return candidates;
}

Ref<GameplayTemplate> GameplayTemplateGenerator::PickTemplateForDistance(Group group, std::uint32_t excludedTemplates) {
    if (group == Group::SetPiece) return PickOrderedGameplayTemplate();
    return GameplayTemplateDatabase::PickRandomTemplate(GetAllTemplatesForDistance(group, excludedTemplates), RNG(),
                                                        m_lastTemplate);
}

Ref<GameplayTemplate> GameplayTemplateGenerator::PickOrderedGameplayTemplate() {
    const Templates members = m_database->TemplatesOf(Group::SetPiece);
    if (members.empty()) return {};
    return members[m_nextOrderedSetPieceIndex++ % members.size()];
}

Ref<GameplayTemplate> GameplayTemplateGenerator::PickLastResort(Group group, std::uint32_t excludedTemplates) const {
    LogError("No {} template fits difficulty {}", NameOf(group), Difficulty::GetCurrentDifficultyLevel());
    for (const Ref<GameplayTemplate>& member : m_database->TemplatesOf(group))
        if (member->IsAllowedBy(excludedTemplates)) return member;
    return {};
}

Instantiator GameplayTemplateGenerator::CreateInstantiator(Ref<GameplayTemplate> chosen) {
    if (!chosen) return {};
    m_lastTemplate = chosen;
    return std::make_unique<TemplateInstantiator>(*chosen, *this);
}

Instantiator GameplayTemplateGenerator::CreateRandomTemplateFromGroup(Group group, std::uint32_t excludedTemplates,
                                                                      Failure failure) {
    Ref<GameplayTemplate> chosen = PickTemplateForDistance(group, excludedTemplates);
    if (!chosen && failure == Failure::MustNotFail) chosen = PickLastResort(group, excludedTemplates);
    return CreateInstantiator(chosen);
}

Instantiator GameplayTemplateGenerator::CreateTemplate(Group group, int templateCount,
                                                       std::uint32_t excludedTemplates) {
    if (group != Group::Standard && templateCount < m_database->GetCountOfTemplatesForGroupID(group))
        return CreateIndexed(group, templateCount);
    return CreateRandomTemplateFromGroup(Group::Standard, excludedTemplates);
}

Instantiator GameplayTemplateGenerator::CreateIndexed(Group group, int index) {
    return CreateInstantiator(m_database->GetIndexedTemplateForGroupID(group, index));
}

Instantiator GameplayTemplateGenerator::GetTemplateOfMaxLength(Group group, float maxTemplateLength) {
    Templates candidates = GetAllTemplatesForDistance(group, ExcludedTemplates::gap);
    const int pieceRows = std::max(Parameters().MinTemplateRowCount(), 1);
    const auto rowsIn = [&](float length) {
        const int rows = int(length / Parameters().RowLength());
        return rows > pieceRows ? rows - rows % pieceRows : rows;
    };
    const int most = rowsIn(maxTemplateLength), least = rowsIn(leastShareFilled * maxTemplateLength);
    if (most <= pieceRows) return {};

    std::erase_if(candidates, [&](const Ref<GameplayTemplate>& candidate) {
        return candidate->RowCount() < least || candidate->RowCount() > most;
    });
    return CreateInstantiator(GameplayTemplateDatabase::PickRandomTemplate(candidates, RNG()));
}

float GameplayTemplateGenerator::RunnerSpeed() const {
    return Zolt::Handling()->RunSpeedAt(m_isFirstTrack ? 0 : AppModes::TimeInGame());
}

float GameplayTemplateGenerator::MaximumJumpableGap() const { return Zolt::Handling()->GetJumpLength(RunnerSpeed()); }

float GameplayTemplateGenerator::SnapfinSeperationOnGaps() const {
    return Parameters().GetSnapfinSeperation(MaximumJumpableGap());
}

Ref<Object> GameplayTemplateGenerator::CreateSnapfin(const Site& site, EnemyDirection direction) const {
    if (!IsUsable(m_enemyGenerator)) return {};
    return m_enemyGenerator->GenerateEnemy(Kind::GapEnemy | Kind::Snapfin, site.floor, m_track, site.spline, direction,
                                           site.trackDistance);
}

Ref<Object> GameplayTemplateGenerator::CreateGroundEnemy(const GameplayTemplate::Entity& entity,
                                                         const Site& site) const {
    using enum EnemyDirection;
    if (!IsUsable(m_enemyGenerator)) return {};
    const LightweightTransform facingRunner(site.floor.Location(),
                                            LookRotation(-site.floor.Forwards(), site.floor.Up()));
    const bool walksAlong = entity.direction == TowardsPlayer || entity.direction == AwayFromPlayer;
    return m_enemyGenerator->GenerateEnemy(entity.type & TrackEntity::GroundEnemy, facingRunner, m_track, site.spline,
                                           walksAlong ? Stationary : entity.direction, site.trackDistance);
}

Ref<Object> GameplayTemplateGenerator::CreateObstacle(Kind obstacleKind, const Site& site, int laneCount) const {
    if (!IsUsable(m_obstacleGenerator)) return {};
    const Ref<Object> source = m_obstacleGenerator->ChooseObstacle(obstacleKind, laneCount, RNG());
    return m_obstacleGenerator->GenerateSpawnable(source, site.floor, m_track, site.spline);
}

Ref<Object> GameplayTemplateGenerator::CreatePowerup(const Site& site, Kind powerupKind) const {
    const Ref<Capsule> capsule = Generate<Capsule>(m_powerupGenerator, m_track, site);
    if (capsule) capsule->SetPowerupType(powerupKind);
    return ObjectOf(capsule);
}

Ref<Object> GameplayTemplateGenerator::CreatePrismor(const Site& site) const {
    return ObjectOf(Generate<Korvex>(m_powerupGenerator, m_track, site));
}

Ref<Object> GameplayTemplateGenerator::CreatePowerpill(const Site& site) const {
    return ObjectOf(Generate<Powerpill>(m_powerupGenerator, m_track, site));
}

Ref<Object> GameplayTemplateGenerator::CreateEventCollectible(Ref<Spline> spline, const LightweightTransform& transform,
                                                              Ref<Object> source) const {
    if (!IsUsable(m_powerupGenerator)) return {};
    return m_powerupGenerator->GenerateTrackCollectible(transform, m_track, spline, source);
}

Ref<Object> GameplayTemplateGenerator::CreateVriskPad(const Site& site) const {
    return ObjectOf(Generate<VriskPad>(m_miscGenerator, m_track, site));
}

Ref<Object> GameplayTemplateGenerator::CreateDistanceTV(const Site& site) const {
    const Ref<DistanceTV> screen = Generate<DistanceTV>(m_miscGenerator, m_track, site);
    if (screen) screen->SetDistanceValue(RoundToInt(site.trackDistance));
    return ObjectOf(screen);
}

Ref<Object> GameplayTemplateGenerator::CreateSpring(Site site) {
    site.spot = site.floor;
    const Ref<Spring> spring = Generate<Spring>(m_miscGenerator, m_track, site);
    const Ref<SpringTV> screen = spring ? Generate<SpringTV>(m_miscGenerator, m_track, site) : nullptr;
    if (!screen) { // without the TV above it, a spring leads nowhere
        LogError("There is no spring with a screen to be had");
        if (spring) spring->RequestDestruction();
        return {};
    }

    const auto [icon, logic, destination] = m_springChooser.CalculateNextSpringType(site.lane, Parameters(), *m_track);
    using enum SpringTV::CreateFlags;
    screen->PlaceOnSpring(*spring, icon, logic, destination, logic == SpringTV::Type::Boss ? BossBattle : None);
    return spring->GetObject();
}

void GameplayTemplateGenerator::EndRow() {
    m_segmentsWithoutPowerup = std::exchange(m_addedPowerupThisRow, false) ? 0 : m_segmentsWithoutPowerup + 1;
}

bool GameplayTemplateGenerator::RollForPowerup(Kind kind) {
    if (kind != Kind::MagnetPowerup) {
        const float runDistance =
            m_isFirstTrack ? 0 : PlayerStats::GetDistance(PlayerStats::DistanceNames::DistanceRun_Run);
        const float leastRows = MunchorParameters::GetBaseSeparationMultiplier() *
                                float(Parameters().GetSegmentsWithoutPowerups(runDistance));
        if (float(m_segmentsWithoutPowerup) < leastRows) return false;
        if (Random::Value() > Parameters().GetSpawnChance(runDistance) * MunchorParameters::GetBaseChanceMultiplier())
            return false;
    }
    m_addedPowerupThisRow = true;
    return true;
}

std::optional<int> GameplayTemplateGenerator::TakeDueDistanceTV(float trackDistance) {
    if (trackDistance < float(m_nextDistanceTV)) return {};
    return std::exchange(m_nextDistanceTV, m_nextDistanceTV + distanceBetweenTVs);
}
