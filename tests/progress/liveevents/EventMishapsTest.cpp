/*
 * Puts live events through mishaps: a wrong clock, logins with unusable lists, lost files, a
 * damaged download and kills in the middle of play. The tests mostly make some progress, disturb
 * the clock, the files or the server's answers, start the game again and compare what is left.
 * Events() describes an event by its id, status and progress, as in "hunt Ongoing 7/20". What one
 * start leaves on disk is the input of the next, so the order of saving, stopping, deleting and
 * starting matters.
 */
#include "common/bundles/FileDownloader.h"
#include "common/saves/PropertyStore.h"
#include "core/routines/QVCoroutine.h"
#include "engine/io/BackgroundWriter.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "progress/characters/CharacterState.h"
#include "progress/collectables/DailyCollectibleProgression.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "progress/liveevents/EventStorage.h"
#include "progress/liveevents/LiveEventsTest.h"
#include "progress/liveevents/effects/store/EventEffectStoreItemModifier.h"
#include "progress/wallets/GemStorage.h"
#include "run/collectables/EventEffectTrackCollection.h"
#include <random>

namespace {

using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::Not, testing::StartsWith;
using ZoltVrisk::Server::EventStorage;

// Test fixture with the built-in server's hunt for Lottle, which asks for 60 tokens from 7 to 10 January.
class EventMishapsTest : public LiveEventsTest {
protected:
    // The id ends with the day on which the hunt starts, as the calendar names its events. The
    // time lies one day after that.
    static constexpr std::string_view huntId = "LILIES-2027-01-07", duringTheHunt = "2027-01-08T09:00Z";

    // Returns without waiting for the menu, so a test can still change the server's answers or
    // stop the game during the boot.
    void LaunchAt(std::string_view time) {
        Launch({"--set", fmt::format("now={}", time), "--set", "home-events=true"});
    }
    // Closes dialogs until no new one appears in time. A failed assertion in here only leaves this
    // helper; the calling test goes on.
    void VisitAt(std::string_view time) {
        LaunchAt(time);
        ASSERT_TRUE(ReachMenu());
        while (RunUntil(&DialogStack::IsDialogShown, 1)) DialogStack::HideDialog();
    }
    // Tests delete this file to start without the cached events.
    static std::string CacheFile() { return Paths::Join(Folders::Data(), EventStorage::fileName); }
    // Null until the hunt is known. Completed and inactive effects are included, so the goal can
    // still be found after its last token.
    static const EventEffectTrackCollection* Goal() {
        if (!EventManager::GetEvent(huntId)) return nullptr;
        return EventManager::GetEffectOfType<EventEffectTrackCollection>(
            {.eventUniqueId = huntId, .includeInactive = true, .includeCompleted = true});
    }
};

// The built-in server trusts the device's clock, so it lists the events of the wrong day.
TEST_F(EventMishapsTest, AHuntGoesOnAfterAStartWithAWrongClock) {
    VisitAt(duringTheHunt);
    Collect(7);
    // The clock is wrong in both directions: shortly after the hunt, years after it and decades
    // before it.
    for (const char* wrong : {"2027-01-12T09:00Z", "2031-05-01T09:00Z", "2000-01-01T00:00Z"}) {
        SCOPED_TRACE(wrong);
        // Starts twice, so that the second start has to work with what the first one left behind.
        for (int starts = 0; starts < 2; ++starts) VisitAt(wrong);
        // With the wrong clock the hunt is out of sight, but the 7 tokens must be back as soon as
        // the clock is right again.
        EXPECT_THAT(Events(), Not(Contains(StartsWith(std::string(huntId)))));
        VisitAt(duringTheHunt);
        EXPECT_THAT(Events(), Contains(fmt::format("{} Ongoing 7/45", huntId)));
        EXPECT_THAT(Events(), Contains("SPRINGS-2027-01-11 Scheduled"));
        // The hunt must also be shown to the player again, not only be kept in the list.
        const auto* banner = EventManager::GetEffectOfType<IEventBannerProvider>({.eventUniqueId = huntId});
        EXPECT_TRUE(banner && banner->ShouldShowMainMenuEventBanner());
    }
}

// After the clock was set back, two events of the same kind can run until the next login ends one. That must not log an
// error.
TEST_F(EventMishapsTest, AnEventThatAClockSetBackLeavesInForceIsNoSecondOne) {
    BootToEvents();
    StartEvent(Plain("later"));
    // The time passed is negative, so the second event is started with the clock two hours behind
    // that of the first.
    Pass(-2 * hour);
    StartEvent(Plain("earlier"));
    EXPECT_TRUE(EventManager::GetEffectOfType<ZoltVrisk::Server::EventEffectStoreItemModifier>());
}

// A login without a list of events, or with an incomplete list, must not end a hunt.
TEST_F(EventMishapsTest, OnlyAListEndsAHunt) {
    List({Hunt()});
    BootToEvents();
    Collect(7);
    // Kept aside because the calls of List below replace what m_listed holds.
    const std::string hunt = m_listed[0];
    std::string others;
    for (int i = 0; i < 100; ++i) {
        List({Plain(fmt::format("other {}", i))});
        // Each piece ends with a comma, so the hunt can be put directly behind the 100 others.
        others += m_listed[0] + ",";
    }
    // The text of a row takes the place of the events field in the login's answer.
    const struct {
        const char* name;
        std::string field;
    } cases[] = {
        {"no field", ""},
        {"null", R"("Events":null,)"},
        {"no list", R"("Events":{"UniqueId":"other"},)"},
        {"something unreadable", R"("Events":[7],)"},
        {"100 others first", fmt::format(R"("Events":[{}{}],)", others, hunt)},
    };
    // Brings back the proper list, which the server gives again once m_field is reset.
    m_listed = {hunt};
    for (const auto& [name, field] : cases) {
        SCOPED_TRACE(name);
        // Collects the errors that an unusable list may log in this round.
        const ExpectedErrors errors;
        m_field = field;
        LogIn();
        EXPECT_THAT(Events(), Contains("hunt Ongoing 7/20"));
        Quit();
        // Holds for the last row only. Without the cache file, the next start can't take the hunt
        // from there, while the list still has it behind 100 others.
        if (field.contains("hunt")) Files::Delete(CacheFile()).value();
        BootToEvents();
        // The unusable answer is still in place during this start, so the progress must last
        // through a restart as well as through a login.
        EXPECT_THAT(Events(), Contains("hunt Ongoing 7/20"));
        m_field.reset();
        LogIn();
        // After a proper list, the 100 others must be gone and the hunt must stand alone.
        EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 7/20"));
    }
    // The counterpart to the rows above: a list that is present but empty does end the hunt.
    List({});
    LogIn();
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(EventMishapsTest, EveryEventGoesToTheNextDevice) {
    List({Plain("sale"), Hunt()});
    BootToEvents();
    Collect(7);
    // Progress isn't stored in the very frame of the last token, so some time has to pass before
    // the save is sent.
    RunSeconds(0.2);
    const Ref<Running> sync = QVCoroutine::Start(ProcessManager::GetSystem<VriskServer>()->SyncCloudSave());
    // The reference turns false when the routine has ended. Only then has the upload had its
    // chance to finish.
    ASSERT_TRUE(RunUntil([&] { return !sync; }));
    Quit();
    Files::Delete(CacheFile()).value();
    // Without its saves and the cache, the device is like a new one, and the 7 tokens can only
    // come back from the cloud save.
    for (const std::string& save : Files::List(Folders::Data(), "save*").value()) Files::Delete(save).value();

    Launch();
    Connect(/*online=*/true);
    ASSERT_TRUE(
        RunUntil([] { return PropertyStore::GetActiveProperties().DoesPropertyExist(EventStorage::property); }, 30));
    // Both events must be in the fetched save itself, before the game goes on to show them.
    EXPECT_THAT(PropertyStore::GetSaveContentsString(), testing::AllOf(HasSubstr("hunt"), HasSubstr("sale")));
    ReachEvents();
    EXPECT_THAT(Events(), ElementsAre("sale Ongoing", "hunt Ongoing 7/20"));
}

TEST_F(EventMishapsTest, ADamagedDownloadIsFetchedAgain) {
    // Only launches, because the answer below must be in place before the bundle is asked for.
    LaunchAt(duringTheHunt);
    const std::string address = FileDownloader::GetCdnExternalAssetBundlesURL() + "android/event_lilies";
    int downloads = 0;
    // The capture takes the present answer before the new one replaces it, so the new one can pass
    // requests on to it.
    AnswerLocally(address, [&, network = FindLocalAnswer(address)](const LocalRequest& request) {
        HttpResponse response = network(request).value();
        // Flips one bit of the last byte in the first answer. The length stays right, so only a
        // look at the content can find the damage.
        if (++downloads == 1) response.body.back() ^= 1;
        return response;
    });
    const ExpectedErrors errors;
    ASSERT_TRUE(RunUntil([] { return Goal(); }, 120));
    EXPECT_EQ(downloads, 2);
    // One bad download logs three errors in this order; the second download must add none.
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("checksum is wrong"), HasSubstr("Failed to load AssetBundle"),
                                            HasSubstr("has given no event bundle")));
}

TEST_F(EventMishapsTest, ACompletedDayIsPaidOnceWithoutItsEvent) {
    VisitAt("2027-01-04T09:00Z");
    ASSERT_TRUE(PressPlay());
    const auto day = ProcessManager::GetSystem<DailyCollectibleSystem>()->Items()->progression;
    // Marks the whole day as collected without playing for it. The run is never finished, so the
    // reward is still due when the game is killed.
    for (int item = 0; item < std::ssize(day->CollectedCollectibles()); ++item) day->SetCollected(item);
    RunFrames(2);
    const int gems = GemStorage::TotalCount();
    // Waits for the pending writes. Otherwise the kill could lose the collected day, and there
    // would be nothing to pay.
    BackgroundWriter::Finish();
    Kill();
    Files::Delete(CacheFile()).value();
    // Both visits expect the same sum: the first one pays the 10 gems, and the second one must not
    // pay them again.
    for (const int visits : {1, 2}) {
        SCOPED_TRACE(visits);
        VisitAt("2027-01-11T09:00Z");
        EXPECT_EQ(GemStorage::TotalCount(), gems + 10);
    }
}

// Kills the game at random moments: in the boot, under a dialog, between two tokens, or while it gives the prize.
TEST_F(EventMishapsTest, AKillInAnyFrameCostsAtMostTheLastTick) {
    // Progress that is more than this many frames old must outlast a kill.
    constexpr int framesOfATick = 7;
    // The fixed seed gives the same sequence of random numbers in each run of the test.
    std::mt19937 chance(1);
    int safe = 0, seen = 0, prizes = 0, lives = 0;
    // Goes on until two lives have begun with the hero already owned, so a second prize after the
    // first would be noticed. The limit of 60 lives keeps a hunt without progress from looping for
    // ever.
    for (int livesAsOwner = 0; livesAsOwner < 2; ++lives) {
        ASSERT_LT(lives, 60);
        LaunchAt(duringTheHunt);
        // Every fourth life doesn't wait for the hunt, so its kill can fall into the boot.
        const bool diesEarly = lives % 4 == 3;
        ASSERT_TRUE(diesEarly || RunUntil([] { return Goal(); }, 30));
        std::deque<int> latest; // the hunt's progress after each of the last frames
        bool ownedAtTheStart = false;
        for (int frames = int(chance() % 300); frames > 0; --frames) {
            RunFrames(1);
            if (chance() % 20 == 0 && DialogStack::IsDialogShown()) DialogStack::HideDialog();
            if (!Goal()) continue;
            // Empty only in the first frame in which this life knows its hunt. What was loaded
            // must lie between the progress that had to be saved and the last progress seen before
            // the kill.
            if (latest.empty()) {
                ASSERT_GE(Goal()->Progress(), safe) << "life " << lives;
                ASSERT_LE(Goal()->Progress(), seen) << "life " << lives;
                ownedAtTheStart = CharacterState::CharacterUnlocked("Lottle");
            }
            if (chance() % 10 == 0 && !Goal()->IsCompleted()) Collect(1);
            latest.push_back(seen = int(Goal()->Progress()));
            if (std::ssize(latest) <= framesOfATick) continue;
            // With 3 3 3 4 4 4 4 5 in the last eight frames, safe becomes 3 and seen is 5, so
            // after a kill the next life may begin with 3, 4 or 5.
            safe = latest.front();
            latest.pop_front();
        }
        // Counted before the kill and added up over the lives, since the prize may fall into any
        // of them.
        prizes += m_events->Count("OnPlayerRewarded");
        livesAsOwner += ownedAtTheStart;
        Kill();
    }
    // The hunt has reached its goal of 45 and, over all lives together, has given its prize once.
    EXPECT_EQ(safe, 45);
    EXPECT_EQ(prizes, 1);
}

}
