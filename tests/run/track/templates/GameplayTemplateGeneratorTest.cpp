/*
 * Checks how templates are chosen and what they become on the track. Some tests ask the generator
 * for a choice directly, some build one named template on the empty first piece, and others lay
 * whole tracks and read back the entities that stand on them. One test plays a run over a gap. The
 * level, the seed and the start zone are shared state of the booted game, so a test sets what it
 * depends on before it chooses or lays anything.
 */
#include "LaidTrackTest.h"
#include "common/AppModes.h"
#include "engine/graphics/assets/Material.h"
#include "engine/ui/text/SceneText.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/rings/TrackRing.h"
#include "run/track/entities/TrackObject.h"
#include "run/track/generation/ExcludedTemplates.h"
#include "run/track/objects/Spring.h"
#include "run/track/templates/GameplayTemplateParameters.h"
#include "run/track/zones/ZoneInfo.h"
#include "support/AllZones.h"

using Group = GameplayTemplate::Group;
using testing::Each, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

namespace {

class GameplayTemplateGeneratorTest : public LaidTrackTest {
protected:
    // The name must exist, because the result of the search is used without a check.
    static Ref<GameplayTemplate> Named(std::string_view name) {
        const auto all = GameplayTemplateDatabase::Instance()->Templates();
        return *std::ranges::find(all, name, [](const Ref<GameplayTemplate>& each) { return each->Name(); });
    }
    // Builds a template at the start of the first track piece, which is 64 long and empty.
    static void LayOnStart(std::string_view name, Kind excluded = Kind::Invalid) {
        // RunToEnd carries out all steps of the building at once, so the entities can be looked up
        // right after this call.
        Templates().CreateInstantiator(Named(name))->AddGameplayTo(Pieces().front(), excluded).RunToEnd();
    }
    static Object& ObjectOf(const TrackInfo::Entity& entity) {
        // The cast to a reference throws if the entity is of another type, so a wrong kind fails
        // the test instead of giving a null object.
        return *dynamic_cast<TrackObject&>(*entity).GetObject();
    }
    static const RingSequence::Ring& RingOf(const TrackInfo::Entity& entity) {
        return dynamic_cast<TrackRing&>(*entity).ID().GetRing();
    }
    // Just short of the 64 units of the first piece, so that lookups leave out what stands on the
    // next one.
    static constexpr float endOfStart = 63;
};

}

TEST_F(GameplayTemplateGeneratorTest, ChoosesNearTheDifficultyWithinTheMaskAndNeverTwiceInARow) {
    const struct {
        int level;
        std::uint32_t excluded;
        bool laneGaps, trackGaps;
    } cases[] = {{1, 0, false, false},
                 {10, 0, true, true},
                 {10, ExcludedTemplates::trackGap, true, false},
                 {10, ExcludedTemplates::gap, false, false}};
    for (const auto& [level, excluded, laneGaps, trackGaps] : cases) {
        SetLevel(level);
        bool metLaneGap = false, metTrackGap = false;
        const GameplayTemplate* last = nullptr;
        for (int i = 0; i < 300; ++i) {
            const GameplayTemplate& chosen =
                Templates().CreateRandomTemplateFromGroup(Group::Standard, excluded)->GetTemplate();
            // Compares with the previous choice and stores the new one in a single step. The first
            // comparison is with null and passes.
            EXPECT_NE(&chosen, std::exchange(last, &chosen));
            // A choice may also fit a neighbouring difficulty: 2 for level 1, and 8 for level 10.
            EXPECT_TRUE(chosen.IsDifficultyMatch(float(level)) || chosen.IsDifficultyMatch(level == 1 ? 2 : 8))
                << chosen.ToString();
            metLaneGap |= chosen.HasLaneGaps();
            metTrackGap |= chosen.HasTrackGaps();
        }
        // Gaps must be absent where they are excluded or too hard, but must also turn up within
        // 300 choices where they are allowed. Otherwise a generator that never chose gaps would
        // pass.
        EXPECT_EQ(std::pair(metLaneGap, metTrackGap), std::pair(laneGaps, trackGaps)) << level << " " << excluded;
    }
}

// The game uses the next template instead of the same one twice. The twin would feel like a repetition.
TEST_F(GameplayTemplateGeneratorTest, NoTemplateIsNextToItsMirroredTwin) {
    const auto all = GameplayTemplateDatabase::Instance()->Templates();
    for (std::size_t i = 1; i < all.size(); ++i) EXPECT_NE(all[i]->Name(), all[i - 1]->Name() + "_mirrored");
}

TEST_F(GameplayTemplateGeneratorTest, StandardOnesFollowTheOpeningsAndARemainderIsFilledOnlyIfItIsLong) {
    const auto openings = GameplayTemplateDatabase::Instance()->TemplatesOf(Group::FixedStart);
    const int count = int(openings.size());
    for (int index = 0; index < count; ++index)
        EXPECT_EQ(&Templates().CreateTemplate(Group::FixedStart, index, 0)->GetTemplate(), openings[index].Get());
    // The first index after the last opening already gives a standard template.
    EXPECT_TRUE(Templates().CreateTemplate(Group::FixedStart, count, 0)->GetTemplate().ContainsGroup(Group::Standard));

    SetLevel(7);
    // At this level, no standard template fits into 63, so the result is empty. A length of 100
    // leaves room for those with 32 or 48 rows.
    EXPECT_FALSE(Templates().GetTemplateOfMaxLength(Group::Standard, 63));
    for (int i = 0; i < 20; ++i)
        EXPECT_THAT(Templates().GetTemplateOfMaxLength(Group::Standard, 100)->GetTemplate().RowCount(),
                    testing::AnyOf(32, 48));
}

TEST_F(GameplayTemplateGeneratorTest, ATemplateKnowsWhatItHolds) {
    const struct {
        const char* name;
        bool leapers, onlyEnemies;
    } cases[] = {{"slalom", false, false}, {"leaper", true, false}, {"tutorialattackbegin", false, true}};
    for (const auto& [name, leapers, onlyEnemies] : cases) {
        EXPECT_EQ(Named(name)->HasFishLanes(), leapers) << name;
        EXPECT_EQ(Named(name)->IsOnlyEnemies(), onlyEnemies) << name;
    }
    for (const int rows : {8, 16, 48, 80}) EXPECT_TRUE(GameplayTemplateParameters::Instance()->IsValidRowCount(rows));
    for (const int rows : {20, 96}) EXPECT_FALSE(GameplayTemplateParameters::Instance()->IsValidRowCount(rows));
}

TEST_F(GameplayTemplateGeneratorTest, AChoiceThatMustNotFailIgnoresTheDifficultyAndSaysSo) {
    GameplayTemplate& end = *Named("end_springs");
    // Raises the minimum difficulty of the springs' template above the current level, so that no
    // template of its group matches any more.
    Loader().LoadFields(end, Authored::Map({Authored::Text("9", "m_minimumDifficultyInc")}));
    EXPECT_FALSE(Templates().CreateRandomTemplateFromGroup(Group::EndTrackSpring, 0,
                                                           GameplayTemplateGenerator::Failure::CanFail));

    // Created only after the choice that can fail, so the single expected text comes from laying
    // the track. There the choice must succeed, and the springs stand in spite of the error.
    const ExpectedErrors errors;
    ASSERT_TRUE(Lay(1));
    EXPECT_THAT(Standing(Kind::Spring, Lane::Left), SizeIs(1));
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("No EndTrackSpring template")));
}

TEST_F(GameplayTemplateGeneratorTest, RingsThatChangeLanesStandBetweenThemInOneStreak) {
    LayOnStart("switch_rings");
    // The map is ordered by distance, so its values give the path of the rings along the track,
    // whichever lane each ring is listed under.
    std::map<float, float> sideways;
    for (const Lane lane : lanes) {
        for (const auto& [distance, ring] : Standing(Kind::Ring, lane, 0, endOfStart)) {
            sideways[distance] = RingOf(ring).position.x - Pieces().front()->GetObject().Position().x;
            EXPECT_EQ(RingOf(ring).substreaks, 1u);
        }
    }
    std::vector<int> places;
    for (const float x : sideways | std::views::values) places.push_back(RoundToInt(x));
    // Five rings on the left lane, two on the way across at -1 and 1, and five on the right lane.
    EXPECT_THAT(places, ElementsAre(-2, -2, -2, -2, -2, -1, 1, 2, 2, 2, 2, 2));
    EXPECT_NEAR(sideways.begin()->first, 4, 0.01f);
}

TEST_F(GameplayTemplateGeneratorTest, ThreeEqualWallsAreOneAndWhatIsExcludedIsLeftOut) {
    LayOnStart("jump_all", Kind::Ring);
    std::vector<const Object*> walls;
    for (const Lane lane : lanes)
        for (const auto& [distance, wall] : Standing(~Kind::Invalid, lane, 0, endOfStart))
            walls.push_back(&ObjectOf(wall));
    // Each lane has its own entry in the index, but all three entries lead to the same wide wall.
    ASSERT_THAT(walls, SizeIs(3));
    EXPECT_THAT(walls, Each(walls[0]));
    EXPECT_THAT(walls[0]->Name(), HasSubstr("short_wall_wide"));
}

TEST_F(GameplayTemplateGeneratorTest, WhatCouldNotBeMadeIsNotInTheIndex) {
    // With this component off, the springs cannot be made. That gives one error for each of the
    // three lanes, and no entry in the index may remain.
    Scene::FindByName("MiscGenerator")->Components()[0]->SetEnabled(false);
    const ExpectedErrors errors;
    LayOnStart("end_springs");
    for (const Lane lane : lanes) EXPECT_THAT(Standing(Kind::Spring, lane, 0, endOfStart), IsEmpty());
    EXPECT_THAT(errors.Texts(), SizeIs(3));
}

TEST_F(GameplayTemplateGeneratorTest, PowerupsKeepTheirDistanceButAMagnetAlwaysComes) {
    ASSERT_TRUE(Templates().RollForPowerup(Kind::MagnetPowerup));
    for (int round = 0; round < 20; ++round) {
        int rows = 0;
        // Counts the rows on which the roll fails before the next powerup comes. The limit of 100
        // ends the loop if none ever comes, and the check below then fails.
        for (Templates().EndRow(); !Templates().RollForPowerup(Kind::RandomPowerup) && rows < 100; ++rows)
            Templates().EndRow();
        EXPECT_THAT(rows, testing::AllOf(testing::Ge(60), testing::Lt(100)));
    }
    // The last round ended with a powerup, so a random one would now have to wait at least 60
    // rows. The magnet comes after a single one.
    Templates().EndRow();
    EXPECT_TRUE(Templates().RollForPowerup(Kind::MagnetPowerup));
}

TEST_F(GameplayTemplateGeneratorTest, TheFirstTrackHasOneDistanceScreenAndIsLaidForTheStartSpeed) {
    RunSeconds(20); // the time of the run advances in the menu too, but the first track must not depend on it
    ASSERT_TRUE(Lay(3));
    const auto screens = Standing(Kind::DistanceTV, Lane::Middle, 0, 999);
    ASSERT_THAT(screens, SizeIs(1));
    EXPECT_NEAR(screens[0].first, 500, 0.01f);
    EXPECT_EQ(ObjectOf(screens[0].second).FindBelow<SceneText>()->GetText(), "500 m");

    const auto maker = Templates().CreateInstantiator(Named("leap"));
    // All kinds are excluded, so nothing is put on the piece while the maker advances to the gap
    // of the template. The loop relies on the template having a piece of empty air. The stretch is
    // then read for that gap.
    while (maker->NextTrackType() != TrackPieceSequence::GenericPieceType::EmptyAir)
        maker->AddGameplayTo(Pieces().front(), ~Kind::Invalid).RunToEnd();
    EXPECT_NEAR(maker->GetStretchMultiplier(), 10.5f, 0.001f);
}

TEST_F(GameplayTemplateGeneratorTest, SpringsShowWhereTheyLeadButForOneSurpriseInAChangingLane) {
    UnlockAllZones();
    const glm::ivec2 surprise(3, 2), setPiece(4, 1);
    std::set<Lane> surpriseLanes;
    std::set<int> offeredZones;
    int setPieces = 0;
    for (int seed = 0; seed < 60; ++seed) {
        ASSERT_TRUE(Lay(seed));
        for (const Lane lane : lanes) {
            const Object& object = ObjectOf(Standing(Kind::Spring, lane).at(0).second);
            const Spring& spring = object.Get<Spring>();
            const Renderer& picture =
                object.FindBelow<SpringTV>()->GetObject().FindChild("Frame/Picture")->Get<Renderer>();
            // The picture shows one tile of a texture with 5 by 3 tiles. An offset of (0.6, 0.667)
            // gives tile (3, 2), and rounding removes the small error of the fractions.
            const glm::ivec2 tile =
                glm::round(picture.SharedMaterial()->TextureOffset(mainTextureProperty) * Vector2(5, 3));
            const TrackDatabase::ZoneInfo& zone = Generator().Database().Zones()[spring.GetDestination()];
            // Tested before the type of the spring, because the surprise hides where the spring
            // leads. Its destination is therefore not counted as offered.
            if (tile == surprise) {
                surpriseLanes.insert(lane);
            } else if (spring.GetSpringTVType() == SpringTV::Type::SetPiece) {
                EXPECT_EQ(tile, setPiece);
                ++setPieces;
            } else {
                EXPECT_EQ(tile, glm::ivec2(zone.tvOffsetU, zone.tvOffsetV));
                offeredZones.insert(spring.GetDestination());
            }
        }
    }
    EXPECT_THAT(surpriseLanes, SizeIs(3));
    EXPECT_GT(setPieces, 0);
    // Springs offer every zone except the current one, which is zone 0.
    EXPECT_TRUE(std::ranges::equal(offeredZones, std::views::iota(1, zoneCount)))
        << testing::PrintToString(offeredZones);
}

TEST_F(GameplayTemplateGeneratorTest, TheRunnerCrossesAGapFromEnemyToEnemy) {
    // Look for a track that has a gap with three enemies right after its harmless start.
    const auto snapfins = [] { return Standing(Kind::GapEnemy, Lane::Middle, 0, 260); };
    // The lambda reads the current track anew each time, so the search stops at the first seed
    // that fits. After 1000 seeds the test fails instead of searching on.
    for (int seed = 0; snapfins().size() < 3; ++seed) ASSERT_TRUE(seed < 1000 && Lay(seed, 0, 9));
    const float lastEnemy = snapfins().back().first;
    const float edge = (*std::ranges::find(Pieces(), TrackDatabase::PieceType::EmptyAir, [](const auto& piece) {
                           return piece->PieceType();
                       }))->TrackPosition();

    AppModes::RequestMode(AppMode::Game);
    ASSERT_TRUE(RunUntil([] { return Zolt::Tracker() && Zolt::Tracker()->TrackPosition() > 1; }));
    EventDispatch::GenerateEvent("OnNewGameHudShown");
    ZoltSplineTracker& runner = *Zolt::Tracker();
    // Waits until the runner is 6 units before the edge, so that the jump starts on firm ground.
    ASSERT_TRUE(RunUntil([&] { return runner.TrackPosition() > edge - 6; }, 20));
    runner.Jump();
    for (int tap = 0; tap < 30 && runner.TrackPosition() < lastEnemy + 30; ++tap) {
        RunSeconds(0.2);
        // Taps only count while the runner is in the air. One every 0.2 seconds, at most 30, gives
        // 6 seconds to attack all enemies and get 30 units past the last one.
        if (runner.HasJumpCurve()) runner.Tap({});
    }
    EXPECT_FALSE(runner.IsDead());
    EXPECT_EQ(m_events->Count("OnEnemyKilled"), 3);
}
