/*
 * Flies along generated tracks of each zone and looks at the props that dress them. Every build
 * goes through a request to the generator, and the props are counted or inspected a few frames
 * after it has finished. The pools are the measure: their use shows that props are placed, none
 * may overflow, and after clearing the world none may still count a prop as used.
 */
#include "common/events/EventDispatch.h"
#include "core/performance/ScalablePerformance.h"
#include "core/systems/ProcessManager.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "run/track/scenery/ProceduralMesh_PlacementManager.h"
#include "run/track/scenery/ProceduralMesh_Pool.h"
#include "support/AllZones.h"
#include "support/FlightTest.h"

namespace {

class DressedZonesTest : public FlightTest {
protected:
    void SpringTo(int zone, SpringTV::Type type = SpringTV::Type::ZoneChange) {
        Generator().RequestNewTrackMidGame({.springType = type, .destination = zone});
        // Waits for the loading to begin before waiting for its end, as the request may not have
        // been taken up yet and the old track would pass for the new one.
        ASSERT_TRUE(RunUntil([] { return Generator().CurrentlyLoadingZoneIndex() >= 0; }) && FinishBuild());
        RunFrames(3);
    }
    static int PropCount() { return int(Scene::FindAll<ProceduralMesh>().size()); }

    // Records the props that reach into the runner's way at the present position of the flight.
    static void NotePropsOnTheLanes(std::set<std::string>& found) {
        const float position = Flight().TrackPosition();
        // Takes the first piece whose end lies beyond the flight. There has to be one, so callers
        // must stop before the end of the track.
        const TrackSegment& piece = **std::ranges::find_if(
            Pieces(), [&](const Ref<TrackSegment>& one) { return position < one->TrackPosition() + one->Length(); });
        const LightweightTransform way = piece.MiddleSpline()->GetTransform(position - piece.TrackPosition());
        for (const Ref<ProceduralMesh>& prop : Scene::FindAll<ProceduralMesh>()) {
            const Object& object = prop->GetObject();
            // A cheap sieve before going through every vertex. It measures to the prop's origin,
            // so a prop is left out if that is more than 8 units away.
            if (Distance(object.Position(), way.Location()) > 8) continue;
            for (const Vertex& vertex : object.Get<MeshRenderer>().GetMesh()->Data().vertices) {
                // Turns the vertex into the view of the runner: x is sideways from the middle
                // lane, y is up and z is along the track.
                const Vector3 seen = Inverse(way.Orientation()) * (object.ToWorld(vertex.position) - way.Location());
                // The space to be kept free is 5.8 wide, 5 high and 2 long. A vertex at (-2.5, 1,
                // 0.3) lies in it, one at (3, 1, 0.3) beside it.
                if (std::abs(seen.z) < 1 && std::abs(seen.x) < 2.9f && seen.y > 0 && seen.y < 5)
                    found.insert(prop->Name());
            }
        }
    }
};

TEST_F(DressedZonesTest, EveryKindOfPropIsUsedNoneRunsOutAndNoneStandsOnALane) {
    StartOver(0);
    ProcessManager::GetSystem<ScalablePerformance>()->SetPerformanceProfile("performance_high");
    Flight().SetSpeed(120);
    std::set<std::string> onLanes;
    for (int zone = 0; zone < zoneCount; ++zone) {
        for (int track = 0; track < 8; ++track) {
            SpringTo(zone, track % 2 ? SpringTV::Type::SetPiece : SpringTV::Type::ZoneChange);
            // Stops 10 units before the last piece begins, so that there is still a piece under
            // the flight when the next track is requested.
            for (const float end = Pieces().back()->TrackPosition() - 10; Flight().TrackPosition() < end;) {
                NotePropsOnTheLanes(onLanes);
                RunFrames(1);
            }
        }
        const std::vector<Ref<ProceduralMesh_Pool>> pools = Scene::FindAll<ProceduralMesh_Pool>();
        EXPECT_FALSE(pools.empty()) << zone;
        for (const Ref<ProceduralMesh_Pool>& pool : pools) {
            // Checked once per zone after eight tracks, which gives the rarer props time to turn
            // up.
            EXPECT_GT(pool->MaxUsedObjects(), 0) << pool->ObjectPoolType()->Name();
            EXPECT_FALSE(pool->HasOverflowed()) << pool->ObjectPoolType()->Name();
        }
    }
    EXPECT_THAT(onLanes, testing::IsEmpty());
}

TEST_F(DressedZonesTest, AZoneWithoutPropsHasNeitherManagerNorPools) {
    StartOver(0);
    // Has to be changed before the zone is requested, as the build decides whether the manager is
    // needed.
    Generator().Database().Zones()[1].hasProceduralMeshPlacements = false;
    SpringTo(1);
    EXPECT_TRUE(ProcessManager::IsSystemNull<ProceduralMesh_PlacementManager>());
    EXPECT_TRUE(Scene::FindAll<ProceduralMesh>(Include::Inactive).empty());
    SpringTo(0);
    EXPECT_GT(PropCount(), 50);
}

TEST_F(DressedZonesTest, ResetsInTheMiddleOfBuildsLoseNoProps) {
    StartOver(0);
    // The reset comes 0 to 24 frames after the request, so it hits the build at many stages, and
    // every third request is for the other zone.
    for (int frames = 0; frames < 50; ++frames) {
        Generator().RequestNewTrackMidGame({.destination = frames % 3 == 0 ? 1 : 0});
        RunFrames(frames / 2);
        EventDispatch::GenerateEvent("ResetTrackState");
        ASSERT_TRUE(FinishBuild());
    }
    RunFrames(3);
    EXPECT_GT(PropCount(), 50);
    Generator().Database().KillAllWorldPieces();
    // A prop lost on the way would still be counted as used here.
    for (const Ref<ProceduralMesh_Pool>& pool : Scene::FindAll<ProceduralMesh_Pool>())
        EXPECT_EQ(pool->UsedObjects(), 0);
}

}
