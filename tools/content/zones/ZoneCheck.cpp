// Checks that the content of each unlocked zone is complete: all pieces that the TrackGenerator may ask for, their
// pools, the theme, the sky, the water, the distant scenery, a record in the tuning, and the level at which the zone
// opens.
#include "common/messages/MessageCodec.h"
#include "common/messages/schema/GameDataMessages.h"
#include "common/messages/schema/ZoneMessages.h"
#include "content/Check.h"
#include "engine/assets/TextAsset.h"
#include "engine/io/Paths.h"
#include "progress/levels/ProgressionManager.h"
#include "run/environment/BuildScenery.h"
#include "run/environment/DayNightSkydomeMaterialSwitch.h"
#include "run/environment/WaterConfiguration.h"
#include "run/sound/GameMusic.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/obstacles/ObstacleGenerator.h"
#include "run/track/pacing/SpawnPoolDynamic.h"
#include "run/track/scenery/ProceduralMesh_Placement.h"
#include "run/track/segments/TrackSegment.h"
#include "run/track/segments/TrackSegmentScenicLayer.h"
#include "run/track/templates/GameplayTemplateDatabase.h"
#include "run/track/templates/GameplayTemplateParameters.h"
#include "run/track/zones/ZoneInfo.h"

namespace content {
namespace {

using Capability = TrackDatabase::ZoneCapability;
using Elevation = TrackDatabase::ElevationType;
using PieceType = TrackDatabase::PieceType;
using Zone = TrackDatabase::ZoneInfo;

Ref<Object> TemplateNamed(std::string_view name) {
    // Only the root templates are searched, and the first with this name is taken.
    for (const Ref<Object>& root : Scene::Templates())
        if (root->Name() == name) return root;
    return {};
}

// Returns the TrackDatabase of the template that has the TrackGenerator. Returns null if the content has no track.
Ref<TrackDatabase> GamesDatabase() {
    // The search goes by the TrackGenerator because more than one template can have a
    // TrackDatabase, such as `zone_catalogue`.
    for (const Ref<Object>& root : Scene::Templates())
        if (root->Find<TrackGenerator>()) return root->Find<TrackDatabase>();
    return {};
}

// Reports a mistake for each unlocked zone for which `isServed` returns false.
void Demand(Findings& findings, std::string_view field, std::string_view what, const auto& isServed) {
    const Ref<TrackDatabase> database = GamesDatabase();
    // Without a track there are no zones to serve, so nothing is demanded. `isServed` therefore
    // only runs once GamesDatabase() has returned a database, and callers may dereference it
    // there.
    if (!database) return;
    for (const Zone& zone : database->Zones())
        if (zone.IsUnlocked() && !isServed(zone))
            findings.Mistake(field, fmt::format("{} is unlocked, but {}", zone.IDName(), what));
}

// A piece belongs to the zone whose id equals its zoneIndex, and must have exactly this elevation:
// a high piece doesn't meet the need for a low one.
bool HasPiece(const TrackDatabase& database, const Zone& zone, const auto& fits, Elevation elevation = Elevation::Low) {
    return std::ranges::any_of(database.TrackPieces(), [&](const TrackDatabase::TrackPiece& piece) {
        return piece.zoneIndex == int(zone.id) && fits(piece.pieceType.type) && piece.pieceType.elevation == elevation;
    });
}

// Track pieces that a zone needs.

struct Need {
    PieceType type;
    Elevation elevation = Elevation::Low;
};

// Twelve types are needed in any case, at the low elevation. A zone with elevations, in a game
// with a chance of S-bends, needs 12 + 1 + 3 + 1 = 17 pieces.
std::vector<Need> NeedsOf(const Zone& zone, const TrackGenerationParameters& tuning) {
    using enum PieceType;
    // Every zone needs the pieces for lane gaps, because any gameplay template may have such a gap.
    std::vector<Need> needs{
        {GameStart},   {Standard},         {Left},           {Right},        {TrackStart},        {TrackEnd},
        {LaneGapLeft}, {LaneGapLeftStart}, {LaneGapLeftEnd}, {LaneGapRight}, {LaneGapRightStart}, {LaneGapRightEnd}};
    if (tuning.ChanceSBend() > 0) needs.push_back({SBend});
    if (!zone.Supports(Capability::Elevations)) return needs;
    for (const Elevation elevation : {Elevation::RampUp, Elevation::High, Elevation::RampDown})
        needs.push_back({Standard, elevation});
    // The zone needs an S-bend that leads down, because the TrackGenerator may choose one to bring a high track down
    // before a set piece.
    if (tuning.ChanceSBend() > 0) needs.push_back({SBend, Elevation::RampDown});
    return needs;
}

void CheckZone(int index, const TrackDatabase& database, const TrackGenerationParameters& tuning, Findings& findings) {
    const Zone& zone = database.Zones()[index];
    // This is checked for locked zones too, because ids and places stand in for one another:
    // HasPiece compares a piece's zoneIndex with the zone's id, while CheckPiece uses it as a
    // place in Zones().
    if (int(zone.id) != index)
        findings.Mistake("zones", fmt::format("{} stands at place {}; a zone's place is its id", zone.IDName(), index));
    if (!zone.IsUnlocked()) return;
    for (const Need need : NeedsOf(zone, tuning))
        if (!HasPiece(database, zone, [&](PieceType type) { return type == need.type; }, need.elevation))
            findings.Mistake("trackPieces",
                             fmt::format("{} is unlocked, but has no piece of the type {} at the elevation {}",
                                         zone.IDName(), NameOf(need.type), NameOf(need.elevation)));
}

void CheckScenery(const Object& segment, int zoneIndex, const TrackDatabase& database, Findings& findings) {
    const Ref<TrackSegmentScenicLayer> layer = segment.Find<TrackSegmentScenicLayer>();
    if (!layer) return;
    const PooledList<Ref<SpawnPoolDynamic>> pools = database.GetObject().FindAll<SpawnPoolDynamic>();
    // A zone's pool is found by its place among the pools on the database's object, so their order
    // must follow the zones. Without a pool, the first name in Choices() is already a mistake, but
    // a layer without choices passes.
    const bool hasPool = zoneIndex >= 0 && zoneIndex < std::ssize(pools);
    for (const bool isBossTrack : {false, true})
        for (const std::string& name : layer->Choices(isBossTrack))
            if (!hasPool || !std::ranges::count(pools[zoneIndex]->Descs(), name, &SpawnPoolDynamic::PrefabDesc::name))
                return findings.Mistake(fmt::format("{} shows \"{}\", which the scenery pool of zone {} lacks",
                                                    segment.Name(), name, zoneIndex));
}

// True if the zone has a pool for this type of prop. Only zones with their own bundle get pools for props.
bool HasPoolFor(const Zone& zone, const ProceduralMesh_Type& type) {
    const Ref<Object> pools = TemplateNamed(Paths::Stem(zone.proceduralMeshPoolsPath));
    // A zone that lacks the bundle, the flag or the template has no pools for props, whatever the
    // other two say.
    if (!zone.isBundle || !zone.hasProceduralMeshPlacements || !pools) return false;
    return std::ranges::any_of(pools->FindAll<ProceduralMesh_Pool>(), [&](const Ref<ProceduralMesh_Pool>& pool) {
        return pool->ObjectPoolType() == type.m_meshPoolType;
    });
}

void CheckDressing(Ref<Object> piece, const Zone& zone, Findings& findings) {
    // CheckPiece passes null for a scenery choice that has no template. The check `pools` reports
    // such names where a pool lists them.
    if (!piece) return;
    for (const Ref<ProceduralMesh_Placement>& placement : piece->FindAllBelow<ProceduralMesh_Placement>())
        for (const ProceduralMesh_Type* type : placement->GetMeshTypes())
            if (type->m_meshPoolType && !HasPoolFor(zone, *type))
                return findings.Mistake(fmt::format("{} is dressed with \"{}\", but {} has no bundle with such props",
                                                    piece->Name(), type->m_meshPoolType->Name(), zone.IDName()));
}

void CheckPiece(const TrackDatabase::TrackPiece& piece, const TrackDatabase& database, Findings& findings) {
    const Ref<Object> segment = TemplateNamed(piece.AssetName());
    if (!segment || !segment->Find<TrackSegment>())
        return findings.Mistake("trackPieces", fmt::format("there is no segment \"{}\"", piece.AssetName()));
    CheckScenery(*segment, piece.zoneIndex, database, findings);
    // CheckScenery copes with an index out of range by itself, but the lines below pick a zone
    // with it, so this return must stay before them.
    if (piece.zoneIndex < 0 || piece.zoneIndex >= std::ssize(database.Zones())) return;

    const Zone& zone = database.Zones()[piece.zoneIndex];
    CheckDressing(segment, zone, findings);
    // Props can also stand on the scenery that the layer chooses, so the templates of its choices,
    // for ordinary and boss tracks, are checked like the segment itself.
    if (const Ref<TrackSegmentScenicLayer> layer = segment->Find<TrackSegmentScenicLayer>())
        for (const bool isBossTrack : {false, true})
            for (const std::string& name : layer->Choices(isBossTrack))
                CheckDressing(TemplateNamed(name), zone, findings);
}

const Check pieces(+[](const TrackDatabase& database, Findings& findings) {
    const Ref<TrackGenerationParameters> tuning = database.GetObject().Find<TrackGenerationParameters>();
    // Skip the template `zone_catalogue`, which has no tuning. Its database is checked in the template
    // `track_generator`, which is based on it.
    if (!tuning) return;
    for (int index = 0; index < std::ssize(database.Zones()); ++index) CheckZone(index, database, *tuning, findings);
    for (const TrackDatabase::TrackPiece& piece : database.TrackPieces()) CheckPiece(piece, database, findings);
    // The transition piece is asked for separately, so that its segment is checked even if the
    // list lacks it.
    CheckPiece(database.ZoneTransitionPiece(), database, findings);
});

const Check setPieces(+[](const GameplayTemplateParameters& parameters, Findings& findings) {
    if (!parameters.CanSpringLeadToSetPiece()) return;
    // Zones only need a set piece if springs can lead to one. HasPiece keeps its default elevation
    // here, so a set piece counts only if it is low.
    Demand(findings, "cyclingSpringTVTypes", "has no set piece for the springs that lead to one",
           [](const Zone& zone) { return HasPiece(*GamesDatabase(), zone, &TrackDatabase::IsSetPiece); });
});

const Check pools(+[](const SpawnPoolDynamic& pool, Findings& findings) {
    // The loop goes on after a mistake, so each description without a template is reported.
    for (const SpawnPoolDynamic::PrefabDesc& desc : pool.Descs())
        if (!TemplateNamed(desc.name))
            findings.Mistake("prefabDescriptions", fmt::format("there is no template \"{}\"", desc.name));
});

const Check obstacles(+[](const ObstacleGenerator& generator, Findings& findings) {
    const PooledList<Ref<SpawnPoolDynamic>> byZone = generator.GetObject().FindAll<SpawnPoolDynamic>();
    // Pools are matched to zones by place, as in CheckScenery. The unsigned cast makes a negative
    // id fail the comparison, and a pool without descriptions counts as missing.
    Demand(findings, {}, "has no pool of obstacles", [&](const Zone& zone) {
        return std::size_t(zone.id) < byZone.size() && !byZone[int(zone.id)]->Descs().empty();
    });
});

const Check tuning(+[](const TextAsset& asset, Findings& findings) {
    // Other text assets are left before decoding, because their bytes need not be a GameData
    // message.
    if (asset.Name() != "BundledServerData") return;
    const auto tuning = MessageCodec::Decode<GameServerAPI::GameData>(asset.Bytes()).value();
    std::set<TrackZone> tuned;
    // Entries can hold other messages than GameDataZone. Those are skipped, and only the ids of
    // zones are collected.
    for (const GameServerAPI::GameDataEntry* entry : PresentIn(tuning.entries))
        if (const auto* zone = entry->messageInstance.As<GameServerAPI::GameDataZone>()) tuned.insert(zone->uniqueId);
    Demand(findings, {}, "the tuning has no GameDataZone for it",
           [&](const Zone& zone) { return tuned.contains(zone.id); });
});

const Check levels(+[](const ProgressionManager& progression, Findings& findings) {
    // One entry with the zone's id is enough; a second one isn't reported.
    Demand(findings, "progressionData", "no entry tells its level", [&](const Zone& zone) {
        return std::ranges::count(progression.AuthoredEntries(), zone.id, &ProgressionData::UnlockedZone) > 0;
    });
});

const Check themes(+[](const GameMusic& music, Findings& findings) {
    Demand(findings, "gameAudioClips", "there is no theme at the place of its musicTrack",
           [&](const Zone& zone) { return music.HasTheme(zone.musicTrack); });
});

const Check skies(+[](const DayNightSkydomeMaterialSwitch& dome, Findings& findings) {
    // Each time of day is demanded separately, so a zone that lacks two skies gets two mistakes,
    // each with the name of its time. A zone passes for the times that it doesn't allow.
    for (const TimeOfDay time : {TimeOfDay::day, TimeOfDay::sunset, TimeOfDay::night, TimeOfDay::sunrise})
        Demand(findings, "texDay", fmt::format("there is no sky for {} at the place of its skyDomeType", NameOf(time)),
               [&](const Zone& zone) { return !zone.Allows(time) || dome.SkyOf(zone.skyDomeType, time); });
});

const Check waters(+[](const WaterConfiguration& water, Findings& findings) {
    Demand(findings, "waterZoneNames", "there is no surface for its waterType", [&](const Zone& zone) {
        // Surfaces are sought by name among the direct children of the first child, not deeper. If
        // there is no first child, each unlocked zone with water is reported.
        const auto isItsSurface = [&](const Ref<Object>& object) {
            return object->Name() == water.SurfaceName(zone.waterType);
        };
        const Ref<Object> top = water.GetObject().FirstChild();
        return !zone.hasWater || (top && std::ranges::any_of(top->Children(), isItsSurface));
    });
});

const Check distantScenery(+[](const BuildScenery& scenery, Findings& findings) {
    // effectType serves as an index: with a Count() of 5, the values 0 to 4 pass. Zones without
    // scenery pass with any value.
    Demand(findings, "scenery", "there is no distant scenery at the place of its effectType",
           [&](const Zone& zone) { return !zone.hasScenery || std::size_t(zone.effectType) < scenery.Count(); });
});

}
}
