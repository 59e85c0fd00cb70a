/*
 * Checks how the kind of a spring is chosen, from a fixed cycle or by random shares, and when a
 * boss may come. The last test boots the game and reads the pictures off the signs of generated
 * tracks, so it covers the choice as the player sees it.
 */
#include "run/springs/SpringChooser.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/renderers/Renderer.h"
#include "run/track/templates/GameplayTemplateParameters.h"
#include "support/BootedGameTest.h"
#include "support/FlowText.h"
#include "support/WorldTest.h"

using enum SpringTV::Type;
using testing::ElementsAre;

using SpringChooserTest = WorldTest;

// Each call uses a new chooser, so the cycle starts at its front, and three draws show where it
// wraps round.
TEST_F(SpringChooserTest, TheCycleStepsPastWhatCannotBeHad) {
    const auto next = [](std::vector<SpringTV::Type> cycle, bool boss) {
        SpringChooser chooser;
        std::array<SpringTV::Type, 3> types;
        for (SpringTV::Type& type : types) type = chooser.GetNextSpringTVTypeForCycling(cycle, boss);
        return types;
    };
    EXPECT_THAT(next({SetPiece, Invalid, Boss}, true), ElementsAre(SetPiece, Boss, SetPiece));
    EXPECT_THAT(next({SetPiece, Boss, ZoneChange}, false), ElementsAre(SetPiece, ZoneChange, SetPiece));
    // With nothing usable in the cycle, the chooser falls back to a zone change instead of
    // searching on.
    EXPECT_THAT(next({Boss}, false), testing::Each(ZoneChange));
    EXPECT_THAT(next({}, true), testing::Each(ZoneChange));
}

// The boss gets what the two shares leave: 1 - 0.5 - 0.25 = 0.25. When no boss may come, the
// shares are scaled to fill the whole, so 0.5 / 0.75 gives 67 percent. With both at zero, a zone
// change is certain.
TEST_F(SpringChooserTest, ASurpriseFollowsTheSharesAndIsNoBossUnlessOneMayCome) {
    const struct {
        float zoneChange, setPiece;
        bool boss;
        std::array<int, 3> percent; // how often the spring leads to a zone change, a set piece and a boss
    } cases[] = {{0.5f, 0.25f, true, {50, 25, 25}}, {0.5f, 0.25f, false, {67, 33, 0}}, {0, 0, false, {100, 0, 0}}};
    for (const auto& [zoneChange, setPiece, boss, percent] : cases) {
        const auto& parameters = AddAuthored<GameplayTemplateParameters>(
            Object::Make("Parameters"),
            fmt::format("{{ randomSpringChanceToZoneChange: {}, randomSpringChanceToSetPiece: {} }}", zoneChange,
                        setPiece));
        std::map<SpringTV::Type, int> counts;
        for (int i = 0; i < 10000; ++i) ++counts[parameters.GetSpringTVTypeByRandomChance(boss)];
        // 10000 draws divided by 100 give percent, with two points allowed for chance.
        EXPECT_NEAR(counts[ZoneChange] / 100.0, percent[0], 2);
        EXPECT_NEAR(counts[SetPiece] / 100.0, percent[1], 2);
        EXPECT_EQ(counts[Boss] > 0, percent[2] > 0);
    }
}

// The second spring reaches the minimum. The count has to go back on a reset, or one spring of the
// next run would be enough.
TEST_F(SpringChooserTest, TheSpringsOfTheLastRunBringNoBossIntoTheNext) {
    Make<GameplayTemplateParameters>();
    EventDispatch::GenerateEvent("OnSpringStart", ZoneChange);
    EXPECT_FALSE(GameplayTemplateParameters::HasMinSpringCountForBossBattle());
    EventDispatch::GenerateEvent("OnSpringStart", ZoneChange);
    EXPECT_TRUE(GameplayTemplateParameters::HasMinSpringCountForBossBattle());
    EventDispatch::GenerateEvent("ResetTrackState");
    EXPECT_FALSE(GameplayTemplateParameters::HasMinSpringCountForBossBattle());
}

using SpringSignsTest = BootedGameTest;

TEST_F(SpringSignsTest, TheThreeSignsOfARowDifferAndNewContentRevealsTheSurprise) {
    const auto tiles = [] {
        std::set<std::pair<int, int>> shown; // column and row on the sheet of pictures
        for (const Ref<SpringTV>& sign : Scene::FindAll<SpringTV>()) {
            Renderer& picture = sign->GetObject().FindChild("Frame/Picture")->Get<Renderer>();
            const Vector2 offset = picture.OwnMaterial().TextureOffset(mainTextureProperty);
            // The offset is a fraction of the sheet, so multiplying by the number of columns or
            // rows gives the whole index. Rounding takes away float error.
            shown.emplace(RoundToInt(offset.x * SpringTV::sheetColumns), RoundToInt(offset.y * SpringTV::sheetRows));
        }
        return shown;
    };
    const std::pair questionMark(3, 2);
    for (const char* level : {"3", "20"}) {
        ASSERT_TRUE(Boot({"--set", fmt::format("start-level={}", level)}));
        for (int seed = 0; seed < 12; ++seed) {
            // The seed must be set before the reset, which starts the new track.
            ASSERT_TRUE(SettingBase::SetByName("track-seed", std::to_string(seed)));
            EventDispatch::GenerateEvent("ResetTrackState");
            ASSERT_TRUE(RunUntilEvent("OnTrackGenerationComplete"));
            SCOPED_TRACE(fmt::format("level {}, seed {}", level, seed));
            // The set merges equal pictures, so a size of three shows that the signs differ.
            EXPECT_EQ(tiles().size(), 3u);
            EXPECT_TRUE(tiles().contains(questionMark));
            // The signs already standing change their picture; no new track is built.
            EventDispatch::GenerateEvent("OnContentSetLoaded");
            EXPECT_FALSE(tiles().contains(questionMark));
        }
    }
}
