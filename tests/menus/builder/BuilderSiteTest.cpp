/*
 * Plays the builder menu in a running game and checks that sites can be built, saved, restored,
 * counted, rewarded and swapped. The tests start with Begin, act through pins, zone resets or
 * stored properties, let frames or seconds pass, and only then compare, because scenes load and
 * views change over several frames. Look is the main yardstick, since two moments count as the
 * same when the lists of visible model paths are equal. Saved state goes through PropertyStore,
 * which is either read back as text or fed a whole save string, as a cloud load would do.
 */
#include "common/bundles/AssetManager.h"
#include "common/saves/PropertyStore.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "menus/builder/BuilderTest.h"
#include "menus/builder/animals/AnimalFriendCheeringAtStart.h"
#include "menus/triggers/MenuTriggers.h"
#include "progress/animals/AnimalFriend.h"
#include "progress/wallets/RingStorage.h"
#include "run/player/Zolt.h"
#include "services/platform/ServiceSettings.h"
#include "support/AllZones.h"

using testing::ElementsAre;
using testing::HasSubstr;
using enum TrackZone;

namespace {

constexpr std::string_view record = "BuilderSaveData_Saltmere";

class BuilderSiteTest : public BuilderTest {
protected:
    // Returns the paths of all visible models.
    static std::vector<std::string> Look() {
        std::vector<std::string> paths;
        // The order of the search is kept, so two looks are equal only if the same models turn up
        // in the same order.
        for (const Ref<MeshRenderer>& model : Site().GetObject().FindAllBelow<MeshRenderer>())
            paths.push_back(model->GetObject().Path());
        return paths;
    }
    static std::vector<std::string> LoadedSites() {
        std::vector<std::string> names;
        // The prefix leaves out the scenes that do not belong to a builder site, so an empty
        // result means that no site is loaded.
        for (const Ref<Scene>& scene : Scene::All())
            if (scene->Name().starts_with("s_builder_")) names.push_back(scene->Name());
        return names;
    }
    static std::string Save() {
        PropertyStore::SaveImmediate();
        return PropertyStore::GetSaveContentsString();
    }
    // Loads the current save with one property changed, as if it came from the cloud.
    void LoadWith(std::string_view name, std::string_view value) {
        // The change goes into the active properties first, so that the whole save built from them
        // carries it through the normal loading path. The half second gives the game time to react
        // to the loaded values. A failed assertion leaves only this helper, not the test that
        // called it.
        PropertyStore::Store(name, value);
        ASSERT_TRUE(PropertyStore::ProcessSaveString(PropertyStore::GetSaveContentsString()));
        RunSeconds(0.5);
    }
    void QuitRun() {
        MenuTriggers::Instance()->Trigger_QuitMidGame();
        ASSERT_TRUE(ReachMenu());
        RunSeconds(1);
    }
    static std::string Saved(std::string_view name) { return PropertyStore::GetActiveProperties().GetString(name); }
};

}

TEST_F(BuilderSiteTest, EverySiteCanBeBuiltToFullHappiness) {
    Begin();
    OpenAllZones();
    for (int i = 0; i < zoneCount; ++i) {
        const auto zone = TrackZone(i);
        SCOPED_TRACE(NameOf(zone));
        // The reset only asks for the new site, so nothing may touch Site() until the spawner
        // reports that it is ready.
        ResetTo(zone);
        ASSERT_TRUE(RunUntil(&BuilderSceneSpawner::IsReady));
        ASSERT_EQ(Site().Zone(), zone);
        int built = 0;
        // The loop relies on each build taking its pin off the offer, and goes on through the pins
        // that earlier builds have opened up.
        for (; !Site().ActivePins().empty(); ++built) {
            const std::vector<std::string> before = Look();
            // This refers to the pin itself and not to the list entry, because building changes
            // the list while the pin is still needed below.
            BuilderPin& pin = *Site().ActivePins().back();
            // Picks the last variant, for example index 2 of three.
            pin.Build(pin.VariantCount() - 1);
            RunSeconds(1);
            EXPECT_NE(Look(), before);
            EXPECT_TRUE(pin.GetObject().FindBelow<AnimalFriend>());
        }
        // As many builds as pins means that none was left unreachable behind the others.
        EXPECT_EQ(built, std::ssize(Site().Pins()));
        EXPECT_GE(built, 5);
        EXPECT_EQ(Happiness().GetHappiness(), Happiness().GetMaxHappiness());
        RunSeconds(10); // until the animals have shown all their animations
    }
    // One event for each zone shows that full happiness is announced once per site and not again
    // while the animals play.
    EXPECT_EQ(m_events->Count("OnHappinessMaxed"), zoneCount);
}

TEST_F(BuilderSiteTest, ASecondPinOfAPlaceWaitsForTheFirst) {
    Begin();
    OpenAllZones();
    ResetTo(Temple);
    ASSERT_TRUE(RunUntil(&BuilderSceneSpawner::IsReady));
    // Guards the premise of the test: pins 1 and 4 stand on the same place.
    ASSERT_EQ(Pin(1).GetBuilderLocation(), Pin(4).GetBuilderLocation());
    Pin(0).Build(0);
    Pin(2).Build(0);
    // Pin 4 is passed over for pin 5, because pin 1 still occupies their common place.
    EXPECT_THAT(Offered(), ElementsAre(1, 3, 5));
    Pin(1).Clear();
    // Clearing pin 1 frees the place, and pin 4 joins at the end. The offer is therefore not
    // sorted by index.
    EXPECT_THAT(Offered(), ElementsAre(3, 5, 4));
}

TEST_F(BuilderSiteTest, ARestartAndASaveFromTheCloudShowTheirOwnLookAlone) {
    Begin();
    const std::string emptySave = Save();
    const std::vector<std::string> emptyLook = Look();
    BuilderLocation& place = *Pin(0).GetBuilderLocation();
    // Building the state that the place already has must not change what is seen.
    place.BuildItem(*place.InitialBuildState());
    RunSeconds(1);
    EXPECT_EQ(Look(), emptyLook);

    Pin(0).Build(0);
    Pin(3).Build(2);
    RunSeconds(1);
    const std::vector<std::string> builtLook = Look();
    // The text is matched as it is written, so a renamed or reordered field breaks old saves and
    // this check alike.
    EXPECT_THAT(Saved(record), HasSubstr(R"("m_completePinIndices":[0,3])"));
    EXPECT_THAT(Saved(record), HasSubstr(R"({"m_pinIndex":3,"m_chosenVariantIndex":2,"m_purchasedVariants":[2]})"));

    ASSERT_TRUE(ComeBack() && RunUntil(&BuilderSceneSpawner::IsReady));
    RunFrames(1);
    EXPECT_EQ(Look(), builtLook);
    // With 0 and 3 built, the offer after the restart is the three lowest pins that remain.
    EXPECT_THAT(Offered(), ElementsAre(1, 2, 4));
    EXPECT_EQ(Happiness().GetHappiness(), 400);

    // The preview is left open on purpose, so that loading the empty save has to remove an unbuilt
    // variant as well as the finished buildings.
    Pin(2).PreviewVariant(0);
    ASSERT_TRUE(PropertyStore::ProcessSaveString(emptySave));
    RunSeconds(1);
    EXPECT_EQ(Look(), emptyLook);
    EXPECT_THAT(Offered(), ElementsAre(0, 1, 2));
    EXPECT_EQ(Happiness().GetHappiness(), 0);
}

TEST_F(BuilderSiteTest, TheMenusCountPinsByAnimalsGemsAndVideos) {
    Begin();
    Save();
    // The first number counts pins whose terms allow building, the second only those that the
    // player can also pay for.
    const auto counts = [] {
        return std::pair(SiteProgress::GetBuildablePinCountForZone(Saltmere, /*affordableOnly=*/false),
                         SiteProgress::GetBuildablePinCountForZone(Saltmere, /*affordableOnly=*/true));
    };
    EXPECT_EQ(counts(), std::pair(0, 0));
    // The animals that pin 1 asks for are enough for two of the three pins on offer, but neither
    // can be paid for yet.
    Give(Pin(1).Terms().AnimalCount, 0);
    EXPECT_EQ(counts(), std::pair(2, 0));
    EXPECT_EQ(SiteProgress::GetBuildablePinCount(/*affordableOnly=*/true), 0);
    Give(100, 0);
    // Three buildings are on offer; the player can only afford the mill, which costs a video.
    EXPECT_EQ(counts(), std::pair(3, 1));
    // Without a video that is ready, the mill can no longer be paid for, and the second count
    // falls from 1 to 0.
    ServiceSettings::rewardedReady.Set(false);
    EXPECT_EQ(counts(), std::pair(3, 0));
    EXPECT_FALSE(Pin(0).Terms().IsAffordable());
    // Gems can pay in place of the missing video, so pin 0 is affordable again and a second pin
    // comes with it.
    Give(0, 10);
    EXPECT_TRUE(Pin(0).Terms().IsAffordable());
    EXPECT_EQ(counts(), std::pair(3, 2));
    EXPECT_EQ(SiteProgress::GetBuildablePinCount(/*affordableOnly=*/true), 2);
    // Temple has not been opened in this test, so its pins do not count, whatever the player owns.
    EXPECT_EQ(SiteProgress::GetBuildablePinCountForZone(Temple, /*affordableOnly=*/false), 0);
}

TEST_F(BuilderSiteTest, ExactlyFullHappinessPaysTheFinalRewardOnce) {
    Begin();
    const int rings = RingStorage::TotalBankedRings();
    // Stored without a load of its own, since the next line loads the whole save and brings both
    // values in together.
    PropertyStore::Store("HappinessZone0", 1400);
    LoadWith("NextRewardZone0", "17"); // more than there are
    EXPECT_FALSE(Happiness().WaitingForRewardCollection());
    LoadWith("HappinessZone0", "1000");
    EXPECT_FALSE(Happiness().OwnCharacterAward());
    // Claims more often than there is something to claim, so that a repeated payout would show up
    // as a further event below.
    for (int claim = 0; claim < 3; ++claim) Happiness().ClaimReward();
    // Both kinds of reward are listed, so the single line also proves that no ordinary reward was
    // paid along with the character.
    EXPECT_THAT(m_events->Lines({"ReceivingHappinessBarReward", "ReceivingHappinessBarCharacterReward"}),
                ElementsAre("ReceivingHappinessBarCharacterReward"));
    EXPECT_TRUE(Happiness().CurrentZoneCompleted());
    EXPECT_EQ(RingStorage::TotalBankedRings(), rings);
}

TEST_F(BuilderSiteTest, QuickChangesOfZoneLeaveTheLastSiteAlone) {
    Begin();
    OpenAllZones();
    // Waiting 0 to 7 frames between the resets lets each change hit the previous load at a
    // different stage. With 0, all four requests fall into the same frame.
    for (int frames = 0; frames < 8; ++frames) {
        SCOPED_TRACE(frames);
        for (const TrackZone zone : {Temple, Beach, Temple, Saltmere}) {
            ResetTo(zone);
            RunFrames(frames);
        }
        ASSERT_TRUE(RunUntil(&BuilderSceneSpawner::IsReady));
        EXPECT_THAT(LoadedSites(), ElementsAre("s_builder_saltmere"));
        // The scene list alone would not show a bundle that stayed in memory after its site was
        // dropped.
        EXPECT_FALSE(AssetManager::Instance()->IsBundleLoaded("zoneassets_temple"));
        // A load that is overtaken by the next one must still report its finish, or listeners
        // would wait for it forever.
        EXPECT_EQ(m_events->Count("OnBuilderSceneLoadStart"), m_events->Count("OnBuilderSceneLoadFinish"));
    }
}

TEST_F(BuilderSiteTest, TheCrowdAtTheStartGrowsWithHappiness) {
    Begin();
    const auto crowd = [] {
        return std::ranges::count_if(Scene::FindAll<AnimalFriendCheeringAtStart>(), [](const auto& place) {
            // The word template is needed because the type of place depends on the parameter of
            // the generic lambda.
            const Ref<AnimalFriend> animal = place->GetObject().template FindBelow<AnimalFriend>();
            // A spot without an animal gives an empty reference and is not counted. The single
            // child rules out a second animal placed on the same spot.
            return animal && animal->CurrentAnimationType() == AnimalFriendAnimationType::Cheer &&
                   place->GetObject().ChildCount() == 1;
        });
    };
    // The first entry fixes the type of the list, which lets the others be written as plain
    // braces. The crowd is the same at 500 and at 600.
    for (const auto& [happiness, animals] : {std::pair("0", 0), {"500", 3}, {"600", 3}}) {
        LoadWith("HappinessZone0", happiness);
        ASSERT_TRUE(PressPlay());
        RunSeconds(1);
        EXPECT_EQ(crowd(), animals) << happiness;
        QuitRun();
        EXPECT_EQ(crowd(), 0);
    }
}

TEST_F(BuilderSiteTest, TheSiteSleepsBehindTheRunnerGoesAtTheFirstSpringAndIsBackForTheMenu) {
    Begin();
    Pin(0).Build(0);
    RunSeconds(1);
    const std::vector<std::string> look = Look();
    ASSERT_TRUE(PressPlay());
    ASSERT_TRUE(FlyUntil([] { return !Site().GetObject().Active(); }, 10));
    // The site may be switched off only after the runner has left it well behind, here by more
    // than 64 units along the track.
    EXPECT_GT(Zolt::Transform()->Position().z, 64);
    QuitRun();
    EXPECT_TRUE(Site().GetObject().Active());

    ASSERT_TRUE(PressPlay());
    ASSERT_TRUE(FlyUntil([this] { return m_events->Has("RequestNewTrackMidGame"); }, 120));
    RunFrames(5);
    // Here the scene itself is gone, whereas earlier in the run it was only inactive.
    EXPECT_THAT(LoadedSites(), ElementsAre());
    QuitRun();
    EXPECT_THAT(LoadedSites(), ElementsAre("s_builder_saltmere"));
    // The site was loaded anew for the menu, so an equal look means that the building was restored
    // with it.
    EXPECT_EQ(Look(), look);
}
