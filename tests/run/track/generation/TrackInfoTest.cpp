/*
 * Fills the register of things on the track and queries it by distance, kind and lane. It also
 * covers removal behind a given distance, the test for a single concrete kind, and the difference
 * between listing an entity and meeting it.
 */
#include "run/track/entities/TrackInfo.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "run/track/entities/TrackObject.h"
#include "support/WorldTest.h"

using Kind = TrackEntity::Kind;
using Lane = Track::Lane;
using TrackInfoTest = WorldTest;

TEST_F(TrackInfoTest, FindsByRangeKindAndLaneAndForgetsWhatLiesBehind) {
    TrackInfo info;
    // Even rows are mines and odd ones rings, while the lane repeats every three rows.
    for (int row = 0; row < 100; ++row)
        info.RegisterEntity(std::make_shared<TrackEntity>(row % 2 ? Kind::Ring : Kind::Mine, Lane(row % 3)),
                            float(row));
    TrackInfo::Entities found;
    info.EntitiesInRange(10, 20, found);
    // Both ends count: rows 10 to 20 are eleven.
    EXPECT_EQ(found.size(), 11u);
    info.EntitiesInRange(10, 22, TrackEntity::AllHazards, Lane::Middle, found);
    // Rows 10, 16 and 22 are the mines in the middle lane. The eleven found before must be gone
    // from the list, or there would be 14.
    EXPECT_EQ(found.size(), 3u);

    info.RemoveAllEntitiesBeforeTrackDistance(50);
    // Row 50 is itself a mine, so nothing may be reported at the limit either. The next check then
    // has ring 51 to find.
    EXPECT_FALSE(info.IsEntityInRange(Kind::Mine | Kind::Ring, 0, 50));
    EXPECT_TRUE(info.IsEntityAroundDistance(Kind::Ring, 50, 1));
    EXPECT_EQ(TrackEntity::ToString(TrackEntity::AttackableEnemy), "[MultiLanePatrolEnemy|GapEnemy]");
}

TEST_F(TrackInfoTest, AConcreteKindIsOneOfTheChoices) {
    // Two kinds combined are not concrete, even if both are hazards, whereas Invalid passes.
    const std::tuple<Kind, Kind, bool> cases[] = {
        {Kind::Mine, TrackEntity::InanimateHazards, true},
        {Kind::Mine | Kind::ShortWall, TrackEntity::InanimateHazards, false},
        {Kind::Ring, TrackEntity::InanimateHazards, false},
        {Kind::Invalid, TrackEntity::InanimateHazards, true},
    };
    for (const auto& [kind, choices, concrete] : cases)
        EXPECT_EQ(TrackEntity::IsConcreteOfType(kind, choices), concrete) << TrackEntity::ToString(kind);
}

TEST_F(TrackInfoTest, WhatNoLongerShowsIsListedButNotMet) {
    TrackInfo info;
    MeshRenderer& mine = Make<MeshRenderer>();
    info.RegisterEntity(std::make_shared<TrackObject>(Kind::Mine, Lane::Left, mine.GetObject()), 5);
    EXPECT_TRUE(info.IsEntityInRange(Kind::Mine, 0, 10, Lane::Left));

    // Switching off the renderer leaves the entity registered, so only the query for a meeting
    // changes its answer.
    mine.SetEnabled(false);
    TrackInfo::Entities found;
    info.EntitiesInRange(Kind::Mine, 0, 10, found);
    EXPECT_EQ(found.size(), 1u);
    EXPECT_FALSE(info.IsEntityInRange(Kind::Mine, 0, 10));
}
