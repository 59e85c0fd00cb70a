#pragma once
#include "run/track/zones/TrackDatabase.h"

class ProceduralMesh_PlacementManager;
class SpawnPoolDynamic;

// Loads what the track of a zone needs besides its pieces: the asset bundle, the procedural scenery and the templates
// for the TrackSegmentScenicLayer (scenic sheets). Owned by the TrackGenerator.
class ZoneAssets : public Tracked {
public:
    ZoneAssets();
    ~ZoneAssets();
    // Finds the TrackDatabase and the pools, which are components of `generator`.
    void FindOn(const Object& generator);

    // Loads the assets of this zone. If that fails, loads another zone, so that the runner can land somewhere. Returns
    // the index of the loaded zone.
    RoutineOf<int> LoadZoneOrAnother(int zoneIndex);
    void ReleaseBundle();

    Routine LoadScenicSheets(int zoneIndex); // does nothing if the sheets of any zone are loaded
    Routine UnloadScenicSheets();
    Ref<SpawnPoolDynamic> ScenicSheets() const { return m_scenicSheets; } // null if the zone has none

private:
    RoutineOf<bool> LoadZone(int zoneIndex);
    RoutineOf<bool> LoadBundle(std::string bundle);
    void SetupProceduralMesh(const TrackDatabase::ZoneInfo& zone);
    void RemoveProceduralMesh();

    Ref<TrackDatabase> m_database;
    std::vector<Ref<SpawnPoolDynamic>> m_scenicPools; // one pool for each zone

    std::string m_bundle;                 // name of the loaded bundle; empty if there is none
    Ref<SpawnPoolDynamic> m_scenicSheets; // null while no sheets are loaded
    // Exists while the bundle of a zone with procedural scenery is loaded.
    std::unique_ptr<ProceduralMesh_PlacementManager> m_placementManager;
    Ref<Object> m_proceduralMeshPools;
};
