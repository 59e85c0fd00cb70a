/*
 * Turns each request for a kind of piece into a random prefab of the current zone. A request first
 * becomes a piece type, which can depend on the request before it. PickRandomPrefab then adds an
 * elevation, taken from a sequence of low, high and hilly runs, and draws one of the prefabs that
 * fit both. Corners take their type from a sequence of turns, but share the same elevations. The
 * order of the calls matters, because a call can move these sequences on.
 */
#include "run/track/generation/TrackPieceSequence.h"
#include "run/track/generation/ExcludedTemplates.h"
#include "run/track/generation/TrackGenerationParameters.h"

namespace {

// Remembers the type of the most recent set piece (loop, corkscrew or bend), so that the types take turns, even across
// tracks.
struct SetPieceCycle {
    std::size_t index = 0;
};

bool Fits(const TrackDatabase::TrackPiece& piece, TrackDatabase::ElevationType elevation,
          TrackDatabase::PieceType type) {
    return piece.pieceType.type == type && piece.pieceType.elevation == elevation;
}

}

TrackPieceSequence::TrackPieceSequence(RandomGenerator& random, const TrackDatabase& database,
                                       const TrackGenerationParameters& parameters, std::uint32_t excludedTemplates)
    : m_random(random), m_database(database), m_generationParams(parameters),
      m_allowsElevation(!(excludedTemplates & ExcludedTemplates::elevation)) {
    // PickRandomPrefab reads the current height before it advances, so the first height must be
    // ready here. NextCorner advances first and needs no such step.
    m_currentElevationSequence.Advance();
}

const TrackPieceSequence::Prefab* TrackPieceSequence::GetNext(GenericPieceType type, Flags flags) {
    // Must run before the next line, because it compares the new request with the previous one.
    const PieceType pieceType = GetPieceTypeFromGenericRequest(type);
    m_lastRequestedType = type;
    if (flags == Flags::ForceToLowElevation) return PickRandomPrefab(pieceType, ElevationChanges::ForceToLow);
    if (flags == Flags::NoElevationChanges) return PickRandomPrefab(pieceType, ElevationChanges::StayFlat);
    return PickRandomPrefab(pieceType, ElevationChanges::FollowSequence);
}

const TrackPieceSequence::Prefab* TrackPieceSequence::NextCorner() {
    m_corneringSequence.Advance();
    return PickRandomPrefab(m_corneringSequence.Current(), ElevationChanges::FollowSequence);
}

TrackDatabase::PieceType TrackPieceSequence::GetPieceTypeFromGenericRequest(GenericPieceType type) {
    using enum GenericPieceType;
    // Two GapLeft requests in a row give LaneGapLeftStart, then LaneGapLeft. A corner in between
    // changes nothing, because NextCorner leaves m_lastRequestedType alone.
    const bool goesOn = type == m_lastRequestedType;
    switch (type) {
    case Straight:
        return m_random.NextDouble() < m_generationParams.ChanceSBend() ? PieceType::SBend : PieceType::Standard;
    case SetPiece: return NextSetPieceType();
    case GapLeft: return goesOn ? PieceType::LaneGapLeft : PieceType::LaneGapLeftStart;
    case GapLeftEnd: return PieceType::LaneGapLeftEnd;
    case GapRight: return goesOn ? PieceType::LaneGapRight : PieceType::LaneGapRightStart;
    case GapRightEnd: return PieceType::LaneGapRightEnd;
    case TrackCap: return m_lastRequestedType == EmptyAir ? PieceType::TrackStart : PieceType::TrackEnd;
    case EmptyAir: return PieceType::EmptyAir;
    case GameStart: return PieceType::GameStart;
    }
    return PieceType::Standard;
}

std::vector<TrackDatabase::PieceType> TrackPieceSequence::SetPieceTypes() const {
    std::vector types{PieceType::SetPieceLoop, PieceType::SetPieceCorkscrew, PieceType::SetPieceBend};
    std::erase_if(types, [this](PieceType type) { return !IsAny(Elevation::Low, type); });
    return types;
}

TrackDatabase::PieceType TrackPieceSequence::NextSetPieceType() {
    const std::vector<PieceType> types = SetPieceTypes();
    if (types.empty()) return PieceType::Standard;
    std::size_t& index = Shared<SetPieceCycle>().index;
    // The list can be shorter in some zones. An index left at 2 by a zone with three types becomes
    // (2 + 1) % 2 = 1 in a zone with two.
    index = (index + 1) % types.size();
    return types[index];
}

const TrackPieceSequence::Prefab* TrackPieceSequence::PickRandomPrefab(PieceType type, ElevationChanges changes) {
    if (type == PieceType::EmptyAir) return &m_database.ZoneTransitionPrefab();

    // Read before m_previousElevation is set to low, so that a forced descent from a high piece
    // still asks for a ramp down.
    Elevation elevation = WantedElevation(changes);
    if (changes == ElevationChanges::ForceToLow) m_previousElevation = Height::Low;
    // If the zone has no such piece at this elevation, choose a piece at another elevation.
    if (!IsAny(elevation, type))
        elevation = elevation == Elevation::RampDown && IsAny(Elevation::High, type) ? Elevation::High : Elevation::Low;
    else if (changes == ElevationChanges::FollowSequence) NextElevation();

    const int count = CountPrefabsMatching(elevation, type);
    return count == 0 ? nullptr : FindNthPrefab(elevation, type, m_random.Next(count));
}

int TrackPieceSequence::CountPrefabsMatching(Elevation elevation, PieceType type) const {
    return int(std::ranges::count_if(m_database.ZonePrefabs(),
                                     [=](const Prefab& prefab) { return Fits(prefab, elevation, type); }));
}

// Lowers n only at a prefab that fits: with n = 1, the first match is skipped and the second
// returned. Returns null if n is not below CountPrefabsMatching.
const TrackPieceSequence::Prefab* TrackPieceSequence::FindNthPrefab(Elevation elevation, PieceType type, int n) const {
    for (const Prefab& prefab : m_database.ZonePrefabs())
        if (Fits(prefab, elevation, type) && n-- == 0) return &prefab;
    return nullptr;
}

TrackDatabase::ElevationType TrackPieceSequence::WantedElevation(ElevationChanges changes) const {
    const Height next = changes == ElevationChanges::FollowSequence ? m_currentElevationSequence.Current()
                        : changes == ElevationChanges::StayFlat     ? m_previousElevation
                                                                    : Height::Low;
    if (next == Height::High) return m_previousElevation == Height::High ? Elevation::High : Elevation::RampUp;
    return m_previousElevation == Height::High ? Elevation::RampDown : Elevation::Low;
}

// Called only when the zone has a piece at the wanted elevation. If a type has no ramp up, a low
// piece is used, and the next request that follows the sequence asks for the climb again.
void TrackPieceSequence::NextElevation() {
    m_previousElevation = m_currentElevationSequence.Current();
    m_currentElevationSequence.Advance();
}

std::vector<TrackPieceSequence::Height> TrackPieceSequence::NextElevationRun() {
    const TrackGenerationParameters& tuning = m_generationParams;
    // Climbs only straight after a low run, so a high or hilly run is always followed by a low
    // one. With a chance of 0.3 to stay low, a draw of 0.5 climbs.
    const bool climbs =
        m_lastRunWasLow && m_allowsElevation && m_random.NextDouble() >= tuning.ChanceStayOnLowElevation();
    m_lastRunWasLow = !climbs;
    if (!climbs)
        return LevelRun(Height::Low, tuning.LowElevationMinSegmentCount(), tuning.LowElevationMaxSegmentCount());
    if (m_random.NextDouble() >= tuning.ChanceSwitchToHighElevation()) return HillyRun();
    return LevelRun(Height::High, tuning.HighElevationMinSegmentCount(), tuning.HighElevationMaxSegmentCount());
}

std::vector<TrackPieceSequence::Height> TrackPieceSequence::LevelRun(Height height, int minLength, int maxLength) {
    // The inner max keeps the range valid if the maximum is below the minimum: 5 and 3 become 5
    // and 5. The outer one keeps the run from being empty.
    return std::vector(std::max(m_random.Next(minLength, std::max(minLength, maxLength)), 1), height);
}

std::vector<TrackPieceSequence::Height> TrackPieceSequence::HillyRun() {
    std::vector<Height> run =
        LevelRun(Height::High, m_generationParams.HillsMinSegmentCount(), m_generationParams.HillsMaxSegmentCount());
    // The run starts high. Flips drawn after its first and third piece give High, Low, Low, High.
    bool isHigh = true;
    for (Height& height : run) {
        height = isHigh ? Height::High : Height::Low;
        isHigh ^= m_random.NextDouble() < m_generationParams.ChanceHillyElevationChange();
    }
    return run;
}

// Returns a left and a right turn. Sometimes adds an extra turn, always to the same side.
std::vector<TrackDatabase::PieceType> TrackPieceSequence::NextCornerRun() {
    const bool isFirstRun = !m_firstTurn;
    if (isFirstRun) m_firstTurn = m_random.Next(2) == 0 ? PieceType::Left : PieceType::Right;
    const PieceType first = *m_firstTurn, second = first == PieceType::Left ? PieceType::Right : PieceType::Left;
    // With Left as the first turn, a run is either Left, Right or Right, Left, Right. Both end
    // with a right turn, so at most two turns in a row go the same way.
    if (!isFirstRun && m_random.Next(3) == 0) return {second, first, second};
    return {first, second};
}
