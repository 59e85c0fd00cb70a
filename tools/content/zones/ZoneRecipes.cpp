// The recipe `zone:` draws the sky and the water of one zone for each time of day. The recipe `zones:` collects the
// settings, track pieces and pools of all zones, because the game needs them before it loads a zone.
#include "common/messages/TrackZone.h"
#include "common/time/TimeOfDay.h"
#include "content/pictures/VectorPicture.h"
#include "content/segments/Trees.h"
#include "content/zones/WallSkins.h"
#include "engine/io/Paths.h"
#include "engine/text/Unicode.h"
#include "run/track/zones/TrackDatabase.h"

namespace content {
namespace {

// RecordOf walks the times in this order, so it is also the order of the values in the lists it
// makes. Changing it reorders those lists.
constexpr std::array timesOfDay{TimeOfDay::day, TimeOfDay::sunset, TimeOfDay::night, TimeOfDay::sunrise};
constexpr std::array<std::string_view, 5> keysOfATime{"colours", "intensities", "haze", "sky", "water"};
constexpr std::string_view recordDefaults = "_record.yaml", skyDrawing = "_sky.svg";
constexpr std::string_view waterDrawing = "world/water/_water.svg";
constexpr int preloadedScenery = 2, preloadedObstacles = 3;

// Used both where PaintTime makes a picture and where RecordOf refers to one, so the two names
// agree. For example, "water", "lava" and "night" give "water_lava_night".
std::string PictureName(std::string_view of, std::string_view zone, std::string_view time) {
    return fmt::format("{}_{}_{}", of, zone, time);
}

// Makes a texture from an SVG file. Replaces each name in braces, such as {top}, by its value in `paints`.
void AddPainting(Job& job, std::string name, std::string_view drawing, const Authored& paints) {
    std::string svg = job.ReadFile(drawing).value_or("");
    // Each pass looks for the first brace from the start again, because the last replacement moved
    // the text behind it. With {top} at position 10, `close` is 14, so the name is the 3
    // characters from 11 and the replacement covers 5 characters.
    for (std::size_t open; (open = svg.find('{')) != svg.npos;) {
        const std::size_t close = svg.find('}', open);
        const std::string wanted = svg.substr(open + 1, close - open - 1);
        const Authored* paint = paints.Find(wanted);
        // A paint that itself contains a brace is refused. Otherwise a paint such as "{top}" for
        // the name top would be found again on each pass and the loop would never end.
        if (!paint || paint->text.contains('{'))
            return job.Mistake(paints, fmt::format("{} needs the paint \"{}\"", drawing, wanted));
        svg.replace(open, close - open + 1, paint->text);
    }
    const Result<VectorPicture> picture = VectorPicture::Parse(svg);
    if (!picture) return job.Mistake(paints, fmt::format("{}: {}", drawing, picture.error()));
    job.AddAsset(std::move(name), "Texture", Texture::ToAuthored(picture->Render(), picture->GetSampling()));
}

// Draws one sky, and a water if the time has one. An unknown key is reported but doesn't stop the
// drawing, while a missing or incomplete required key does.
void PaintTime(Job& job, const Authored& time) {
    for (const Authored& item : time.items)
        if (!std::ranges::count(keysOfATime, item.name)) job.Unknown(item, "key", item.name, keysOfATime);
    const Authored *colours = time.Find("colours"), *intensities = time.Find("intensities");
    if (!colours || !intensities || colours->items.size() != 3 || intensities->items.size() != 3 ||
        !time.Find("haze") || !time.Find("sky"))
        return job.Mistake(time, "a time of day has three colours, three intensities, a haze and a sky");

    const std::string_view zone = Paths::FileName(Paths::Folder(job.Path()));
    // This is a copy, because the next step adds paints to it that the authored sky doesn't have.
    Authored sky = *time.Find("sky");
    // Lets the sky drawing use {haze} and {time} besides the sky's own paints. The haze is
    // authored beside the sky, as RecordOf needs it too.
    FillIn(sky, Authored::Map({*time.Find("haze"), Field("time", time.name)}));
    AddPainting(job, PictureName("sky", zone, time.name), skyDrawing, sky);
    if (const Authored* water = time.Find("water"))
        AddPainting(job, PictureName("water", zone, time.name), waterDrawing, *water);
}

// Checks that the zone has the same name as its folder, because the game finds the zone's bundles by this name.
void CheckName(Job& job, const Authored& record) {
    const std::string_view folder = Paths::FileName(Paths::Folder(job.Path()));
    const Authored* name = record.Find("name");
    // Only the record's name is put in lower case, so "Lava" fits the folder "lava", and the
    // folder itself has to be in lower case. A record without a name passes.
    if (name && ToLower(name->text) != folder)
        job.Mistake(*name, fmt::format("a zone is named like its folder, which is \"{}\"", folder));
}

// The count only shows that something stands beside the record. Whether that is a time of day
// shows in the loop, which goes on after a wrong key so that one run can report several.
void MakeZone(Job& job) {
    if (!job.Source().Find("record") || job.Source().items.size() < 2)
        return job.Mistake(job.Source(), "a zone has a record and at least one time of day");
    for (const Authored& item : job.Source().items) {
        if (ParseEnumeration<TimeOfDay>(item.name)) PaintTime(job, item);
        else if (item.name == "record") CheckName(job, item);
        else job.Mistake(item, "a zone has the keys record, day, sunset, night and sunrise");
    }
}

// Adds the items themselves, not the list as one nested item. Null adds nothing, so callers can
// pass the result of Find directly.
void Append(Authored& list, const Authored* items) {
    if (items) list.items.insert(list.items.end(), items->items.begin(), items->items.end());
}

// Makes the zone's settings for the game. They contain lists with a value for each time of day. If the zone leaves out
// a time, the game never shows that time, and its place is filled with the values of the first one.
Authored RecordOf(const Authored& zone, std::string_view folder, const Authored& defaults) {
    // First means first in the authored file, not in `timesOfDay`. If night is written above day,
    // night fills the gaps.
    const auto first = std::ranges::find_if(zone.items, [](const Authored& item) { return item.Find("haze"); });
    Authored record = zone.Find("record") ? *zone.Find("record") : Authored::Map({});
    // The copy still has the key "record", but it becomes an item of the list of zones, where
    // items have no name.
    record.name.clear();
    if (first == zone.items.end()) return record; // no time of day has a haze; the recipe `zone:` reports this mistake

    Authored colours = Authored::List({}, "colours"), intensities = Authored::List({}, "intensities");
    Authored hazes = Authored::List({}, "hazeColours"), waters = Authored::List({}, "waterColours");
    int allowed = 0;
    for (const TimeOfDay timeOfDay : timesOfDay) {
        const Authored* own = zone.Find(NameOf(timeOfDay));
        // A zone with only night, with its three colours, ends up with 12 colours and 4 hazes, all
        // taken from night.
        const Authored& time = own && own->Find("haze") ? *own : *first;
        // Each authored time sets the bit at the position of its enum value. This tests `own` and
        // not `time`, so a time that merely borrows values stays off.
        if (own) allowed |= 1 << int(timeOfDay);
        Append(colours, time.Find("colours"));
        Append(intensities, time.Find("intensities"));
        hazes.items.push_back(Field("", *time.Find("haze")));
        // Uses the name of the time that supplied the values. A borrowed sunset thus points to the
        // picture of the first time, as PaintTime draws none for sunset.
        if (time.Find("water")) waters.items.push_back(Authored::Text(PictureName("water", folder, time.name)));
    }
    FillIn(record, Authored::Map({colours, intensities, hazes, waters, Field("allowedTimesOfDay", allowed)}));
    FillIn(record, defaults);
    return record;
}

// The contents of the folder "track" of one zone.
class TrackFolder {
public:
    // Reads the folder once and sorts its documents into the members that the other methods use.
    // Files whose name, or a folder on whose path, starts with an underscore are left out. Each
    // document is named after its file, so loop.yaml becomes "loop".
    TrackFolder(Job& job, const std::string& folder) {
        for (const std::string& path : job.ListFiles(folder)) {
            if (!path.ends_with(".yaml") || path.contains("/_")) continue;
            if (const std::optional<Authored> document = job.ReadYaml(path))
                Add(Field(std::string(Paths::Stem(path)), *document));
        }
    }

    // Adds one piece for each pair of served type and elevation: two types and two elevations make
    // four pieces. A segment without `elevations` counts as Low, and one without `serves` adds no
    // piece.
    void AddPieces(Authored& pieces, int zoneIndex) const {
        const Authored low = Authored::List({Authored::Text("Low")});
        for (const Authored& segment : m_segments) {
            const Authored *serves = segment.Find("serves"), *elevations = segment.Find("elevations");
            for (const Authored& type : serves ? serves->items : std::vector<Authored>())
                for (const Authored& elevation : (elevations ? *elevations : low).items)
                    pieces.items.push_back(Authored::Map(
                        {Field("zoneIndex", zoneIndex), Field("fullPath", segment.name),
                         Authored::Map({Field("type", type), Field("elevation", elevation)}, "pieceType")}));
        }
    }

    // Without props the record stays as it is, so neither field is added.
    void NoteProps(Authored& record) const {
        if (m_props.empty()) return;
        FillIn(record,
               Authored::Map({Field("hasProceduralMeshPlacements", true), Field("proceduralMeshPoolsPath", m_props)}));
    }

    // Merges the names from all segments. The set keeps a template that several segments use from
    // getting several entries in the pool, and makes the order independent of the files.
    std::set<std::string> Scenery() const {
        Authored named;
        for (const Authored& segment : m_segments)
            for (const char* key : {"scenery", "bossScenery"}) Append(named, segment.Find(key));
        std::set<std::string> names;
        for (const Authored& name : named.items) names.insert(name.text);
        return names;
    }

    // The mine and the pit are in each zone's pool. Plain walls are added only if the folder has
    // no wall skins; otherwise each skins document gives one template per plain wall. Two skins
    // documents and three walls would give six names, plus the two fixed ones.
    std::set<std::string> Obstacles() const {
        std::set<std::string> names{"track_mine", "spike_pit"};
        for (const std::string_view wall : WallSkins::plainWalls) {
            if (m_wallSkins.empty()) names.emplace(wall);
            for (const std::string& skins : m_wallSkins) names.insert(WallSkins::TemplateName(skins, wall));
        }
        return names;
    }

private:
    // One document can play several roles, so the checks aren't exclusive. Nested assets go
    // through the same checks under their own names, after the document that holds them. If
    // several have props, the last one counts.
    void Add(const Authored& document) {
        if (const Authored* segment = document.Find("segment")) m_segments.push_back(Field(document.name, *segment));
        if (document.Find("walls")) m_wallSkins.push_back(document.name);
        if (document.Find("props")) m_props = document.name;
        if (const Authored* assets = document.Find("assets"))
            for (const Authored& asset : assets->items) Add(asset);
    }

    std::vector<Authored> m_segments; // each has the name of the segment's template
    std::vector<std::string> m_wallSkins;
    std::string m_props; // name of the template with the pools of props
};

// Each template gets the same preload amount. An empty set still makes a pool, with an empty list.
Authored PoolOf(std::string name, const std::set<std::string>& templates, int preload) {
    Authored descriptions = Authored::List({}, "prefabDescriptions");
    for (const std::string& one : templates)
        descriptions.items.push_back(Authored::Map({Field("name", one), Field("preloadAmount", preload)}));
    return ComponentOf("SpawnPoolDynamic", {Field("poolName", std::move(name)), std::move(descriptions)});
}

// Builds everything in memory and adds the two templates at the end, so a folder without a zone
// stops the recipe before either is added.
void GatherZones(Job& job) {
    std::vector<std::string> folders;
    job.Load(folders, job.Source());
    const Authored defaults = job.ReadYaml(recordDefaults).value_or(Authored());

    Authored records = Authored::List({}, "zones"), pieces = Authored::List({}, "trackPieces");
    std::vector<Authored> sceneryPools, obstaclePools;
    for (const std::string& folder : folders) {
        const Authored document = job.ReadYaml(folder + "/zone.yaml").value_or(Authored());
        const Authored* zone = document.Find("zone");
        if (!zone) return job.Mistake(job.Source(), fmt::format("{}/zone.yaml has no key \"zone\"", folder));

        const TrackFolder track(job, folder + "/track");
        // The size before the new record is added is the index that record will get, so the pieces
        // must come first. The first folder has index 0.
        track.AddPieces(pieces, int(records.items.size()));
        records.items.push_back(RecordOf(*zone, folder, defaults));
        // Has to follow the push, as it changes the record that was just added.
        track.NoteProps(records.items.back());
        sceneryPools.push_back(PoolOf(folder + " scenery", track.Scenery(), preloadedScenery));
        obstaclePools.push_back(PoolOf(folder + " obstacles", track.Obstacles(), preloadedObstacles));
    }
    // Retired zone ids still need a record. It stays locked.
    for (int id = int(records.items.size()); id <= int(TrackZone::Deprecated2); ++id)
        records.items.push_back(Authored::Map({Field("id", ToText(TrackZone(id)))}));

    // Puts the database in front of the scenery pools, in the same template. The records and
    // pieces are moved from here, so nothing may use them afterwards.
    sceneryPools.insert(sceneryPools.begin(), ComponentOf("TrackDatabase", {std::move(records), std::move(pieces)}));
    job.AddTemplate("zone_catalogue", Authored::Map({Components(std::move(sceneryPools))}));
    job.AddTemplate("zone_obstacles", Authored::Map({Components(std::move(obstaclePools))}));
}

// The two recipes share no state. They agree only through the keys of a zone and the picture
// names, so a change to either has to be made for both.
const Recipe zone("zone", &MakeZone, Recipe::Slow{});
const Recipe zones("zones", &GatherZones);

}
}
