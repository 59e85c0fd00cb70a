#pragma once
#include "run/track/zones/TrackDatabase.h"

class ProceduralMesh_PlacementManager;
class SpawnPoolDynamic;

// What a zone's track needs besides its pieces: the zone's bundle, its procedural scenery and its pool of scenic
// sheets. The TrackGenerator owns it and hosts its routines.
class ZoneAssets : public Tracked {
public:
    ZoneAssets();
    ~ZoneAssets();
    // The database of zones and the pools stand on this object.
    void FindOn(const Object& generator);

    // The bundle and what is made of it, in the place of the last zone's. It answers with the zone whose pieces can be
    // had: without any, the runner would hang in the air for ever.
    RoutineOf<int> LoadZoneOrAnother(int zoneIndex);
    void ReleaseBundle();

    Routine LoadScenicSheets(int zoneIndex); // unless some are in
    Routine UnloadScenicSheets();
    Ref<SpawnPoolDynamic> ScenicSheets() const { return m_scenicSheets; } // none in a zone without

private:
    RoutineOf<bool> LoadZone(int zoneIndex);
    RoutineOf<bool> LoadBundle(std::string bundle);
    void SetupProceduralMesh(const TrackDatabase::ZoneInfo& zone);
    void RemoveProceduralMesh();

    Ref<TrackDatabase> m_database;
    std::vector<Ref<SpawnPoolDynamic>> m_scenicPools; // by zone index

    std::string m_bundle;                 // the one of which it holds a reference
    Ref<SpawnPoolDynamic> m_scenicSheets; // full, or being filled or emptied
    // Both for as long as the bundle of a zone with procedural scenery is held.
    std::unique_ptr<ProceduralMesh_PlacementManager> m_placementManager;
    Ref<Object> m_proceduralMeshPools;
};
