// A zone that can be played must have every piece that the track builder may ask for, and the scenery that these name.
#include "content/Check.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/pacing/SpawnPoolDynamic.h"
#include "run/track/segments/TrackSegment.h"
#include "run/track/segments/TrackSegmentScenicLayer.h"

namespace content {
namespace {

using Capability = TrackDatabase::ZoneCapability;
using Elevation = TrackDatabase::ElevationType;
using PieceType = TrackDatabase::PieceType;

// Takes the first template whose name matches and gives an empty Ref if there is none. Callers
// test the result before they use it.
Ref<Object> TemplateNamed(std::string_view name) {
    for (const Ref<Object>& root : Scene::Templates())
        if (root->Name() == name) return root;
    return {};
}

// The elevation defaults to Low, so an entry such as {Left} in NeedsOf asks for a left turn at
// Low.
struct Need {
    PieceType type;
    Elevation elevation = Elevation::Low;
};

// Starts from the types that every unlocked zone needs, then adds those that depend on the tuning
// or on the zone's own capabilities.
std::vector<Need> NeedsOf(const TrackDatabase::ZoneInfo& zone, const TrackDatabase& database) {
    using enum PieceType;
    // Any template may have a gap in a lane, whatever the zone says of itself.
    std::vector<Need> needs{
        {GameStart},   {Standard},         {Left},           {Right},        {TrackStart},        {TrackEnd},
        {LaneGapLeft}, {LaneGapLeftStart}, {LaneGapLeftEnd}, {LaneGapRight}, {LaneGapRightStart}, {LaneGapRightEnd}};
    // The tuning is optional. Without it, or with a chance of 0, no S-bend is asked for.
    const Ref<TrackGenerationParameters> tuning = database.GetObject().Find<TrackGenerationParameters>();
    if (tuning && tuning->ChanceSBend() > 0) needs.push_back({SBend});
    // Standard at Low is already in the list above, so a zone with elevations needs four kinds of
    // Standard piece in total.
    if (zone.Supports(Capability::Elevations))
        for (const Elevation elevation : {Elevation::RampUp, Elevation::High, Elevation::RampDown})
            needs.push_back({Standard, elevation});
    return needs;
}

// Checks the zone's place even if the zone is locked, because pieces and scenery pools refer to
// zones by index. The search for pieces is for unlocked zones only.
void CheckZone(int index, const TrackDatabase& database, Findings& findings) {
    const TrackDatabase::ZoneInfo& zone = database.Zones()[index];
    if (int(zone.id) != index)
        findings.Mistake("zones", fmt::format("{} stands at place {}; a zone's place is its id", zone.IDName(), index));
    if (!zone.IsUnlocked()) return;
    for (const Need need : NeedsOf(zone, database)) {
        // All three values must match: a Standard piece at High doesn't fill the need for Standard
        // at Low.
        const auto serves = [&](const TrackDatabase::TrackPiece& piece) {
            return piece.zoneIndex == index && piece.pieceType.type == need.type &&
                   piece.pieceType.elevation == need.elevation;
        };
        if (std::ranges::none_of(database.TrackPieces(), serves))
            findings.Mistake("trackPieces",
                             fmt::format("{} is unlocked, but has no piece of the type {} at the elevation {}",
                                         zone.IDName(), NameOf(need.type), NameOf(need.elevation)));
    }
}

// Pools belong to zones by order alone: the pool at place 2 on the database's object serves the
// zone with index 2. Reordering those components therefore changes what is checked here. A segment
// without a scenic layer passes.
void CheckScenery(const Object& segment, int zoneIndex, const TrackDatabase& database, Findings& findings) {
    const Ref<TrackSegmentScenicLayer> layer = segment.Find<TrackSegmentScenicLayer>();
    if (!layer) return;
    const PooledList<Ref<SpawnPoolDynamic>> pools = database.GetObject().FindAll<SpawnPoolDynamic>();
    // The index comes from the piece's data, so it is tested before it selects a pool. With 5
    // pools, both -1 and 5 give false, and then the first name that the layer shows is reported.
    const bool hasPool = zoneIndex >= 0 && zoneIndex < std::ssize(pools);
    // Looks through the choices for normal tracks, then those for boss tracks, and stops at the
    // first name that the pool lacks. One call thus reports one mistake at most.
    for (const bool isBossTrack : {false, true})
        for (const std::string& name : layer->Choices(isBossTrack))
            if (!hasPool || !std::ranges::count(pools[zoneIndex]->Descs(), name, &SpawnPoolDynamic::PrefabDesc::name))
                return findings.Mistake(fmt::format("{} shows \"{}\", which the scenery pool of zone {} lacks",
                                                    segment.Name(), name, zoneIndex));
}

// A template of the right name isn't enough, it must also have a TrackSegment. Both failures give
// the same message.
void CheckPiece(const TrackDatabase::TrackPiece& piece, const TrackDatabase& database, Findings& findings) {
    const Ref<Object> segment = TemplateNamed(piece.AssetName());
    if (segment && segment->Find<TrackSegment>()) CheckScenery(*segment, piece.zoneIndex, database, findings);
    else findings.Mistake("trackPieces", fmt::format("there is no segment \"{}\"", piece.AssetName()));
}

const Check zones(+[](const TrackDatabase& database, Findings& findings) {
    for (int index = 0; index < std::ssize(database.Zones()); ++index) CheckZone(index, database, findings);
    for (const TrackDatabase::TrackPiece& piece : database.TrackPieces()) CheckPiece(piece, database, findings);
    // The transition piece has an accessor of its own, so it gets its own call. It goes through
    // the same scenery check, with its own zoneIndex.
    CheckPiece(database.ZoneTransitionPiece(), database, findings);
});

// Completes the chain that CheckScenery begins: that function only compares a layer's names with
// the pool's descriptions, and this check makes sure that each description leads to a template.
const Check pools(+[](const SpawnPoolDynamic& pool, Findings& findings) {
    for (const SpawnPoolDynamic::PrefabDesc& desc : pool.Descs())
        if (!TemplateNamed(desc.name))
            findings.Mistake("prefabDescriptions", fmt::format("there is no template \"{}\"", desc.name));
});

}
}
