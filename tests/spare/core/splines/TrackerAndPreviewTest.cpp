/*
 * Tests a tracker that moves over neighbouring ribbons and the preview meshes of ribbons and
 * splines, then a count of inactive surfaces. The tracker test is one journey, so each step starts
 * from where the last one left off. The preview tests hold on to one mesh, change the knots or
 * widths and measure the mesh again, first while the surface is editable and then after it has
 * been baked.
 */
#include "core/splines/preview/EditorDefinitions.h"
#include "engine/device/Device.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "spare/core/splines/preview/SurfaceSetupProfiler.h"
#include "spare/core/splines/preview/SurfaceVisualisation.h"
#include "spare/core/splines/tracking/Tracker2D.h"
#include "support/CoreTest.h"
#include "support/IsNear.h"
#include "support/TestSurfaces.h"

using namespace Quovell;
using namespace TestSurfaces;
using TrackerAndPreviewTest = CoreTest;

TEST_F(TrackerAndPreviewTest, ATrackerLandsOnARibbonCrossesToTheNextAndStopsAtTheEnd) {
    const Ref<const ISurface> first = MakeRibbon(Straight(2, 5), 2).GetRibbon();
    Ribbon& next = MakeRibbon(Straight(2, 5), 2);
    next.GetObject().SetPosition({0, 0, 10});
    const Ref<const ISurface> second = next.GetRibbon();
    Tracker2D tracker(std::make_unique<CollisionResolver2D>());
    // The neighbours are given in both directions, because the tracker crosses to the second
    // ribbon and later back to the first.
    tracker.SetWorldInformation({first, second}, {{first, {second}}, {second, {first}}});
    int changes = 0;
    tracker.OnTrackableSurfaceChange().Add(next, [&](const SurfaceLocation&, const SurfaceLocation&) { ++changes; });

    // Coming from below is refused even within reach. From a height of 6, a reach of 5 stops one
    // unit above the ribbon; from 3 it lands.
    EXPECT_FALSE(tracker.TeleportIfHit({{1, -3, 8}, Direction::up}, 5));
    EXPECT_FALSE(tracker.TeleportIfHit({{1, 6, 8}, Direction::down}, 5));
    ASSERT_TRUE(tracker.TeleportIfHit({{1, 3, 8}, Direction::down}, 5));
    tracker.MoveLocal({0, 0, 5});
    EXPECT_THAT(tracker.Location().m_worldPosition, IsNear(Vector3(1, 0, 13), 0.1f));
    // The landing counts as one change and the crossing at z 10 as another.
    EXPECT_EQ(changes, 2);
    EXPECT_FALSE(tracker.CheckIfPointIsOnNeighbourBounds({0, 0, 11}, 1));
    EXPECT_TRUE(tracker.CheckIfPointIsOnNeighbourBounds({0, 0, 11}, 3));
    // From z 13 this would lead to 22, beyond the second ribbon, so the tracker stops at the end
    // edge.
    tracker.MoveLocal({0, 0, 9});
    EXPECT_TRUE(tracker.Location().m_positionBoundsInfo.AtEndEdge);
    tracker.MoveWorld({-9, 0, -12});
    // The move starts from the end at z 20, and 20 - 12 = 8 lies on the first ribbon again.
    // Sideways 1 - 9 = -8 is held at the edge, -2.
    EXPECT_THAT(tracker.Location().m_worldPosition, IsNear(Vector3(-2, 0, 8), 0.2f));
    EXPECT_EQ(tracker.Location().m_surface, first);
    tracker.Teleport({0, 0, 100}, 5);
    // The third change was the way back; a teleport far from both ribbons adds none.
    EXPECT_EQ(changes, 3);
}

TEST_F(TrackerAndPreviewTest, APreviewFollowsTheKnotsUntilTheRibbonIsBaked) {
    Ribbon& holder = MakeRibbon(Straight(2, 6), 1);
    auto& preview = holder.GetObject().Add<RibbonVisualisation>();
    preview.OnRibbonTypeChanged(*holder.GetRibbon());
    // The reference is kept through the whole test, so the preview has to refill this mesh, not
    // replace it.
    const Mesh& mesh = *preview.MeshVisualisation()->Get<MeshRenderer>().GetMesh();
    EXPECT_EQ(mesh.Data().vertices.front().normal, Direction::up);
    EXPECT_NEAR(mesh.Data().vertices.back().uv.x, -1 / 6.0f, 1e-4f);
    EXPECT_NEAR(mesh.Data().vertices.back().uv.y, 2, 1e-4f);

    auto& editable = *holder.GetRibbon().As<EditableRibbon>();
    // A width applies to one side, so it equals the half size that extents gives. KnotsUpdated is
    // what passes the new widths on.
    const auto widenTo = [&](float width) {
        editable.SetWidths(width, width);
        editable.KnotsUpdated();
        return mesh.GetBounds().extents.x;
    };
    EXPECT_FLOAT_EQ(widenTo(3), 3);
    holder.SetRibbon(Bake<InertRibbon>(editable));
    EXPECT_TRUE(holder.GetRibbon().As<InertRibbon>());
    // The editable ribbon still changes, but the baked one has taken its place and the mesh keeps
    // the old width.
    EXPECT_FLOAT_EQ(widenTo(5), 3);
}

TEST_F(TrackerAndPreviewTest, ASplinesPreviewIsAStripThatAlsoFollowsUntilItIsBaked) {
    Spline& holder = MakeSpline(Straight(2, 6));
    auto& preview = holder.GetObject().Add<SplineVisualisation>();
    preview.OnSplineTypeChanged(*holder.GetSpline());
    const Mesh& mesh = *preview.MeshVisualisation()->Get<MeshRenderer>().GetMesh();
    EXPECT_NEAR(mesh.GetBounds().extents.x, SplineEditorDefinition::Default().GeneratedMeshWidth(), 1e-4f);

    auto& editable = *holder.GetSpline().As<EditableSpline>();
    const auto endAt = [&](float distance) {
        // Moves the last knot, so the far end of the strip shows whether the preview followed.
        editable.Knots().back()->GetObject().SetLocalPosition({0, 0, distance});
        editable.KnotsUpdated();
        return mesh.GetBounds().Max().z;
    };
    EXPECT_NEAR(endAt(20), 20, 1e-4f);
    holder.SetSpline(Bake<InertSpline>(editable));
    EXPECT_TRUE(holder.GetSpline().As<InertSpline>());
    EXPECT_NEAR(endAt(30), 20, 1e-4f);
}

TEST_F(TrackerAndPreviewTest, TheProfilerCountsInactiveSurfaces) {
    Scene::Open("Level").Wake();
    MakeSpline(Straight(1, 5));
    MakeRibbon(Straight(1, 5), 1).GetObject().SetActive(false);
    const ExpectedErrors log;
    SurfaceSetupProfiler::CheckForHiddenAndInactiveSurfaces(
        SurfaceSetupProfiler::FindObjectsOfTypeInActiveScene<ISurface>(/*includeInactive=*/true),
        /*logSurfaceName=*/false);
    Device::developmentBuild.Set(true);
    Make<StandaloneAutoProfiler>();
    RunFrames(1);
    EXPECT_THAT(log.OtherLines(), testing::Each("[SurfaceSetupProfiler] Total inactive ISurface: 1."));
    // One line comes from the direct call and one from the automatic profiler. The active spline
    // is in neither count.
    EXPECT_THAT(log.OtherLines(), testing::SizeIs(2));
}
