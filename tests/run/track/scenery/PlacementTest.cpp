/*
 * Dresses small ribbons and splines with pooled props and compares what the pools have handed out
 * with what the camera should see. A test makes a pool, attaches a placement that draws from it,
 * and then moves the camera, which is what makes props come and go. Because the state is kept from
 * one look to the next, the order of the looks matters in most tests. Layout, reach, fading, load
 * balancing and faulty setups are each checked through the pool's count or the places of its
 * props.
 */
#include "run/track/scenery/PlacementTest.h"
#include "run/track/scenery/ProceduralMesh_PlacementOnSpline.h"

namespace {

using namespace TestSurfaces;

// A pool that disables every place with z below 10, as soon as it has spawned a prop there.
class ChoosyPool : public ProceduralMesh_Pool {
public:
    // Asks for the callback below, which is how the pool gets to judge each place.
    ChoosyPool() { SetSpawnDespawnCallbackEnabled(true); }

private:
    // Only reports places that are to be disabled, so the others keep their props without an
    // answer.
    void Spawned(const PooledPrefab<ProceduralMesh>& prop, Quovell::UpdateSpawnedObjectCallback tell) override {
        if (prop.instance->GetObject().Position().z < 10) tell(Quovell::ObjectUpdateType::Disable);
    }

    DESCRIBE(ChoosyPool, ProceduralMesh_Pool)
};
REGISTER_TYPE(ChoosyPool);

TEST_F(PlacementTest, AGridLaysEachRowOnceWhetherFilledByKnotOrAsAWhole) {
    // Both ways of filling must give 15 rows of five. If neighbouring knots both laid the row
    // between them, the count per knot would exceed 75.
    for (const bool perKnot : {true, false}) {
        const ProceduralMesh_Pool& pool = MakePool();
        Grid& grid = OnRibbon<Grid>(Straight(6, 10), 9);
        FieldOf<float>(grid, "strideZ") = FieldOf<float>(grid, "strideX") = 4;
        AddType<ProceduralMesh_TypeGrid>(grid, pool);
        SetProfiles(grid, {{.m_populatePerKnot = perKnot}});
        LookFrom({0, 0, 30});
        EXPECT_EQ(pool.UsedObjects(), 15 * 5);
    }
}

TEST_F(PlacementTest, AScatterIsSharedAmongItsTypesAndKeepsToTheirBands) {
    const ProceduralMesh_Pool &few = MakePool(), &many = MakePool();
    auto& second = AddType<ProceduralMesh_TypeRibbonRandom>(MakeScatter(few), many);
    // With 3 parts against 1, the 64 places are split into 48 and 16.
    second.m_ratio = 3;
    second.m_biasMin = -1.5f;
    second.m_biasMax = 1;
    second.m_biasType = LocationGenerator::BiasType::WorldUnit;
    // Inverted, the band from -1.5 to 1 is the one left free, so props may stand only on either
    // side of it.
    second.m_inverseBias = true;
    LookFrom({});
    EXPECT_EQ(few.UsedObjects(), 16);
    EXPECT_EQ(many.UsedObjects(), 48);
    for (const Vector3& place : Places(many)) EXPECT_TRUE(place.x <= -1.5f || place.x >= 1) << place.x;
}

TEST(SceneryBias, FavoursItsSideByTheWeights) {
    RandomGenerator random(1);
    int inFirstEighth = 0;
    for (int i = 0; i < 4500; ++i)
        inFirstEighth += LocationGenerator::GetTBias(random, 2, 8, LocationGenerator::BiasDensity::Left) < 3;
    // A third of the draws is expected in the favoured part, far more than an even spread would
    // put there. The tolerance is nearly three standard deviations, as the square root of 4500 *
    // 1/3 * 2/3 is about 32.
    EXPECT_NEAR(inFirstEighth, 1500, 90);
}

TEST_F(PlacementTest, SplinesAreDressedToo) {
    const ProceduralMesh_Pool& along = MakePool();
    Quovell::Spline& spline = MakeSpline(Straight(3, 7.5f));
    auto& line = spline.GetObject().Add<ProceduralMesh_PlacementOnSplineRandom>();
    FieldOf<std::vector<Ref<Quovell::Spline>>>(line, "splines") = {spline};
    FieldOf<NumMeshesType>(line, "numMeshesType") = NumMeshesType::PerMetreSquare;
    FieldOf<float>(line, "numMeshes") = 2;
    // Skips two stretches of 7.5, so the first prop can't stand before 15. The one stretch left
    // gets 7.5 * 2 = 15 props.
    FieldOf<int>(line, "startKnot") = 2;
    AddType<ProceduralMesh_TypeRandom>(line, along);
    LookFrom({});

    ASSERT_EQ(along.UsedObjects(), 15);
    EXPECT_GE(Places(along).front().z, 15);
}

TEST_F(PlacementTest, AnOffsetToTheRightIsToTheRightOnEveryHeading) {
    auto& deviations = Asset::Make<ProceduralMesh_SetupTypeGrid>();
    // The range from 2 to 2.1 is checked below as 2.05 with a tolerance of 0.051, which covers
    // both ends.
    FieldOf<Vector3>(deviations, "minPositionDeviation") = {2, 0, 0};
    FieldOf<Vector3>(deviations, "maxPositionDeviation") = {2.1f, 0, 0};
    for (const float heading : {0, 90, 180, 270}) {
        // Rows from earlier headings stay in the scene, so each gets its own pool to keep the
        // counts apart.
        const ProceduralMesh_Pool& pool = MakePool();
        Object& straight = MakeRow(3, pool, deviations).GetObject();
        straight.SetRotation(FromEuler(0, heading, 0));
        LookFrom({});
        ASSERT_EQ(pool.UsedObjects(), 3);
        for (const Vector3& place : Places(pool)) EXPECT_NEAR(straight.ToLocal(place).x, 2.05f, 0.051f) << heading;
    }
}

TEST_F(PlacementTest, APropFadesToItsOwnSizeAndLeavesFromIt) {
    const ProceduralMesh_Pool& pool = MakePool(1, 2);
    auto& deviations = Asset::Make<ProceduralMesh_SetupTypeGrid>();
    FieldOf<float>(deviations, "minScale") = FieldOf<float>(deviations, "maxScale") = 1.4f;
    MakeRow(1, pool, deviations);
    // Each step goes on from the state that the one before has left. A full fade takes 120 frames,
    // so 60 frames reach half of 1.4, which is 0.7. At 40.5 no prop appears, yet at 40.9 an
    // existing one stays, so leaving needs a greater distance than coming. The last step jumps to
    // 34, where the prop has its full size at once.
    const struct {
        float distance;
        int frames;
        std::optional<float> width;
    } steps[] = {{40.5f, 1, {}}, {39, 60, 0.7f},     {39, 70, 1.4f}, {40.9f, 60, 1.4f},
                 {42, 60, 0.7f}, {39.5f, 30, 0.35f}, {50, 1, {}},    {34, 1, 1.4f}};
    for (const auto& [distance, frames, width] : steps) {
        SCOPED_TRACE(distance);
        LookFrom({0, 0, -distance}, frames);
        const Ref<ProceduralMesh> prop = pool.GetObject().FindBelow<ProceduralMesh>();
        ASSERT_EQ(bool(prop), width.has_value());
        // Only width and depth fade, the height is 1.4 from the start.
        if (prop) EXPECT_LT(Distance(prop->GetObject().LocalScale(), Vector3(*width, 1.4f, *width)), 0.03f);
    }
}

TEST_F(PlacementTest, AScaledRibbonIsDressedWhereTheCameraIs) {
    const ProceduralMesh_Pool& pool = MakePool();
    MakeRow(10, pool).GetObject().SetLocalScale(Vector3(2));
    // The scale doubles all distances along the row, and its last prop stands at 195. Comparing
    // the camera with unscaled places would miss it.
    LookFrom({0, 5, 195});
    ASSERT_EQ(pool.UsedObjects(), 6);
    EXPECT_NEAR(Places(pool).back().z, 195, 0.2f);
}

TEST_F(PlacementTest, TheSamePropsComeBackEvenIfTheirPlacesWereForgotten) {
    // With this switch the places aren't kept while the camera is away, so the second visit has to
    // work them out again and arrive at exactly the same ones.
    SwitchOn("resetMeshStorage");
    const ProceduralMesh_Pool& pool = MakePool();
    MakeScatter(pool);
    LookFrom({});
    const std::vector<Vector3> first = Places(pool);
    LookFrom({0, 0, 500});
    EXPECT_EQ(pool.UsedObjects(), 0);
    LookFrom({});
    EXPECT_EQ(Places(pool), first);
}

TEST_F(PlacementTest, ALayoutBelongsToItsPlaceAndNotToTheInstance) {
    const auto layoutAt = [this](float x) {
        const ProceduralMesh_Pool& pool = MakePool();
        Object& scenery = MakeScatter(pool).GetObject();
        scenery.SetPosition({x, 0, 0});
        LookFrom({});
        std::vector<Vector3> places = Places(pool);
        // Takes the shift out again, so that only the arrangement is compared.
        for (Vector3& place : places) place.x -= x;
        // Must go before the next layout is made, so that the second one at 0 really comes from a
        // new instance.
        scenery.Destroy();
        return places;
    };
    const std::vector<Vector3> first = layoutAt(0);
    EXPECT_EQ(layoutAt(0), first);
    EXPECT_THAT(layoutAt(8), testing::Not(first));
}

TEST_F(PlacementTest, TheSwitchesSpreadTheWorkAndSpareWhatIsBehind) {
    SwitchOn("loadBalancePopulate");
    SwitchOn("useCameraFrustum");
    const ProceduralMesh_Pool& pool = MakePool();
    MakeRow(3, pool);
    // The camera stands still, and each look fills one more stretch.
    for (const int filled : {1, 2, 3}) {
        LookFrom({0, 0, -5});
        EXPECT_EQ(pool.UsedObjects(), filled);
    }
    // From here the whole row lies behind the camera, and all of it leaves in one look because
    // only populating is balanced.
    LookFrom({0, 0, 35});
    EXPECT_EQ(pool.UsedObjects(), 0);
}

TEST_F(PlacementTest, StretchesCanLeaveOneByOne) {
    SwitchOn("loadBalanceUnpopulate");
    const ProceduralMesh_Pool& pool = MakePool();
    MakeRow(3, pool);
    LookFrom({});
    // One stretch leaves per look. The third look changes nothing, as the last one is still within
    // reach.
    for (const int left : {2, 1, 1}) {
        LookFrom({0, 0, 69});
        EXPECT_EQ(pool.UsedObjects(), left);
    }
}

TEST_F(PlacementTest, ALocationThatThePoolSwitchedOffStaysEmptyTheNextTime) {
    const ChoosyPool& pool = MakePool<ChoosyPool>();
    SetProfiles(MakeRow(3, pool), {{.m_useRuntimeCallback = true}});
    // The first visit still counts three, since the pool can judge a place only after a prop has
    // been spawned there. After the trip to 500 the place below 10 is remembered as disabled and
    // two come back.
    for (const auto [z, props] : {std::pair(0, 3), {500, 0}, {0, 2}}) {
        LookFrom({0, 0, z});
        EXPECT_EQ(pool.UsedObjects(), props);
    }
}

TEST_F(PlacementTest, ASurfaceThatIsToldOfItsMoveIsDressedWhereItIsNow) {
    const ProceduralMesh_Pool& pool = MakePool();
    Grid& row = MakeRow(1, pool);
    // Keeps the row's own placement out of reach, so that every prop counted below comes from the
    // storage made here.
    LookFrom({0, 0, 500});
    ProceduralMesh_StorageForSurface storage(row, row.GetObject().Get<Quovell::Ribbon>(), row.TotalBounds(), 2, {});
    storage.CheckForSpawnAndDespawn(row, {});
    row.GetObject().SetPosition({20, 0, 0});
    // Gives up what stood at the old position. The check after it then dresses the surface at the
    // new one.
    storage.MovementDetected();
    EXPECT_TRUE(storage.CheckAllUnpopulated());
    storage.CheckForSpawnAndDespawn(row, {});
    ASSERT_EQ(pool.UsedObjects(), 1);
    EXPECT_FLOAT_EQ(Places(pool).front().x, 20);
}

TEST_F(PlacementTest, APoolThatRunsOutSaysSoInTheReport) {
    // The scatter wants more than the ten props that this pool can give.
    MakeScatter(MakePool(10));
    m_pools.SetGUIEnabled(true);
    LookFrom({});
    EXPECT_THAT(m_pools.UsageReport(), testing::ContainsRegex("10/10 - 100%.*\\[Overflowed\\]"));
}

TEST_F(PlacementTest, PooledSceneryIsDressedWhereItIsUsedNext) {
    const ProceduralMesh_Pool& pool = MakePool();
    Object& scenery = MakeRow(1, pool).GetObject();
    LookFrom({});
    // Deactivating must return the prop, and the move happens only after reactivation, so
    // remembered places would be out of date.
    scenery.SetActive(false);
    LookFrom({});
    EXPECT_EQ(pool.UsedObjects(), 0);
    scenery.SetActive(true);
    scenery.SetPosition({20, 0, 0});
    LookFrom({});
    ASSERT_EQ(pool.UsedObjects(), 1);
    EXPECT_FLOAT_EQ(Places(pool).front().x, 20);
}

TEST_F(PlacementTest, OneThatIsFaultyOrHasLostSomethingDoesNotStopTheNext) {
    const ProceduralMesh_Pool &gone = MakePool(10, 1), &pool = MakePool();
    MakeRow(9, gone);
    Object& broken = MakeRow(1, pool).GetObject();
    // Stands between sound rows without ribbon or types, so the work has to get past it to reach
    // the last row.
    Make<Grid>("Bare");
    MakeRow(9, pool);
    const ExpectedErrors errors;
    LookFrom({}, 2);
    // Takes away the pool of one row and the ribbon of another while both are dressed. The next
    // looks must cope with that and still serve the last row.
    gone.GetObject().DestroyNow();
    broken.Get<Quovell::Ribbon>().RemoveNow();
    LookFrom({0, 0, 35}, 3);
    EXPECT_EQ(pool.UsedObjects(), 8);
    // Five frames have passed, so an error repeated in every frame would give more than two.
    ASSERT_EQ(errors.Texts().size(), 2u);
    EXPECT_THAT(errors.Texts()[0], testing::HasSubstr("'/Bare' game object has invalid procedural mesh setup:\n"
                                                      "- 'Bare' has no ribbon assigned\n- 'Bare' has no mesh types"));
}

TEST_F(PlacementTest, ThePerformanceProfileChoosesTheReach) {
    using enum PerformanceProfile::QualityLevel;
    ProceduralMesh_PlacementSetup& setup = SetProfiles(MakeRow(1, MakePool()), {{High, 90}, {Low, 30}, {Medium, 60}});
    // Without a performance system the shortest reach applies, although it is neither the first
    // nor the last in the list.
    EXPECT_EQ(setup.GetSetup().m_spawnDistance, 30);

    auto& feature = Asset::Make<Quovell::ScalableFeature>();
    feature.ID = "ProceduralMeshPlacement";
    auto& performance = Make<ScalablePerformance>();
    // Levels without an entry of their own take the nearest one: VeryHigh gets the 90 of High,
    // VeryLow the 30 of Low.
    for (const auto [level, reach] : {std::pair(Medium, 60), {VeryHigh, 90}, {VeryLow, 30}}) {
        auto& profile = Asset::Make<PerformanceProfile>();
        FieldOf<std::vector<PerformanceProfile::PerformanceAttribute>>(profile, "attributes") = {{feature, level}};
        performance.SetPerformanceProfile(profile);
        EXPECT_EQ(setup.GetSetup().m_spawnDistance, reach);
    }
}

}
