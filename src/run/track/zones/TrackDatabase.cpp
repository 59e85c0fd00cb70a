#include "run/track/zones/TrackDatabase.h"
#include "common/bundles/AssetManager.h"
#include "core/logging/QVOutput.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/io/Paths.h"
#include "engine/scene/SpawnPool.h"
#include "engine/text/Unicode.h"
#include "run/track/zones/ZoneInfo.h"

REGISTER_TYPE(TrackDatabase);

namespace {

TrackDatabase::TrackPiecePrefab LoadPrefab(const TrackDatabase::TrackPiece& piece) {
    return {piece, AssetManager::Instance()->LoadObject<Object>(piece.AssetName())};
}

}

std::string TrackDatabase::ZoneInfo::BundleName() const { return "track_" + ToLower(name); }

bool TrackDatabase::ZoneInfo::Supports(PieceType type, ElevationType elevation) const {
    if (elevation != ElevationType::Low && !Supports(ZoneCapability::Elevations)) return false;
    if (IsSetPiece(type)) return Supports(ZoneCapability::SetPieces);
    if (IsLaneGapType(type)) return Supports(ZoneCapability::LaneGaps);
    if (type == PieceType::SBend) return Supports(ZoneCapability::SBends);
    return type != PieceType::GameStart || Supports(ZoneCapability::GameStart);
}

std::vector<Colour> TrackDatabase::ZoneInfo::DefaultColours() {
    constexpr Colour32 lights[] = {
        {251, 255, 223, 255}, {98, 175, 251, 255},  {255, 185, 60, 255},  // day: sun, front light, light from above
        {219, 144, 85, 255},  {218, 207, 118, 255}, {50, 158, 221, 255},  // sunset: sun, front light, light from above
        {88, 81, 105, 255},   {34, 64, 124, 255},   {216, 216, 216, 255}, // night: sun, front light, light from above
        {249, 252, 187, 255}, {221, 188, 99, 255},  {130, 226, 246, 255}, // sunrise: sun, front light, light from above
    };
    std::vector<Colour> colours;
    for (const Colour32 light : lights) colours.push_back(ToColour(light));
    return colours;
}

std::string TrackDatabase::PieceInfo::ToString() const { return fmt::format("{} ({})", name, NameOf(type)); }

std::string TrackDatabase::TrackPiece::AssetName() const { return std::string(Paths::Stem(fullPath)); }

std::string TrackDatabase::TrackPiece::ToString() const {
    const std::string zone = isUseAnywhere ? "" : fmt::format(" in zone {}", zoneIndex);
    return fmt::format("{}{} Prefab:{}", pieceType.ToString(), zone, pieceType.name);
}

TrackDatabase::TrackDatabase() = default;
TrackDatabase::~TrackDatabase() = default;

void TrackDatabase::OnCreate() {
    m_pool = Object::Make("Track Pieces", GetObject()).Add<SpawnPool>();
    // Don't reuse track pieces, because a piece can't be moved after Spline::Finalise.
    m_pool->SetDestroyReturned(true);
}

std::span<TrackDatabase::ZoneInfo> TrackDatabase::Zones() { return m_zones; }
std::span<const TrackDatabase::ZoneInfo> TrackDatabase::Zones() const { return m_zones; }

TrackDatabase::ZoneInfo* TrackDatabase::GetZoneInfo(TrackZone id) {
    const auto found = std::ranges::find(m_zones, id, &ZoneInfo::id);
    if (found != m_zones.end()) return &*found;
    QVOutput::LogError("TrackDatabase - There's no ZoneInfo of type {0}!", engine::ToText(id));
    return nullptr;
}

Routine TrackDatabase::LoadPrefabs(int zoneIndex, bool builderOnly) {
    Clear();
    m_zoneTransitionPrefab = LoadPrefab(m_zoneTransitionPiece);
    for (const TrackPiece& piece : m_trackPieces) {
        if (piece.zoneIndex != zoneIndex || (builderOnly && piece.pieceType.type != PieceType::GameStart)) continue;
        if (TrackPiecePrefab prefab = LoadPrefab(piece); prefab.object) m_zonePrefabs.push_back(std::move(prefab));
        co_await NextFrame();
    }
    m_zoneIndex = zoneIndex;
}

const TrackDatabase::TrackPiecePrefab* TrackDatabase::PickFirstPrefabOfType(PieceType type) const {
    const auto found = std::ranges::find(m_zonePrefabs, type, [](const TrackPiece& it) { return it.pieceType.type; });
    return found == m_zonePrefabs.end() ? nullptr : &*found;
}

void TrackDatabase::Clear() {
    KillAllWorldPieces();
    m_pool->Clear();
    m_zonePrefabs.clear();
    m_zoneIndex = -1;
}

Object& TrackDatabase::MakeTrackPiece(Object& source) { return *m_pool->Spawn(source); }
void TrackDatabase::KillTrackPiece(Object& piece) { m_pool->Return(piece); }
void TrackDatabase::KillAllWorldPieces() { m_pool->ReturnAll(); }
void TrackDatabase::ClearPooledTrackPieces() { m_pool->DestroyIdle(); }
