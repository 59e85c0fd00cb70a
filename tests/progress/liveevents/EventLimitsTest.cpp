#include "common/saves/PropertyStore.h"
#include "common/saves/SaveText.h"
#include "progress/liveevents/LiveEventsTest.h"
#include "support/AllocationCounter.h"
#include <malloc.h>

namespace {

using EventLimitsTest = LiveEventsTest;

TEST_F(EventLimitsTest, TickingAllocatesNothing) {
    EventPlan coming = Hunt("coming");
    coming.startsIn = hour;
    List({Hunt("first"), Plain("second"), Plain("sale"), coming});
    BootToEvents();
    RunSeconds(10);
    m_events.reset();
    const AllocationCounter allocations;
    for (int minutes = 0; minutes < 50; ++minutes) {
        TimeValidation::SetTrustedTime(TimeValidation::GetCurrentTimeUtc().AddMinutes(1));
        RunFrames(7);
    }
    EXPECT_EQ(allocations.Count(), 0u);
}

TEST_F(EventLimitsTest, AListWithoutEndIsCutShort) {
    std::vector<EventPlan> plans;
    for (int i = 0; i < 101; ++i) plans.push_back(Plain(fmt::format("event {}", i)));
    List(plans);
    const ExpectedErrors errors;
    BootToEvents();
    EXPECT_EQ(Events().size(), 100u);
    EXPECT_THAT(errors.Texts(), testing::ElementsAre(testing::HasSubstr("lists 101 events")));
}

// The server's answers have 0.9 MB, although each id and each list in them is within its limit.
TEST_F(EventLimitsTest, NoAnswerKeepsTheGameFromBeingSaved) {
    std::string quotes;
    for (int i = 0; i < 125; ++i) quotes += R"(\")";
    const struct {
        const char* name;
        int events, effects;
        std::string id;
    } cases[] = {
        {"control characters", 100, 23, std::string(250, '\x01')},
        {"quotes", 100, 23, quotes},
        {"many small hunts", 26, 256, "h"},
    };
    int collected = 0;
    for (const auto& [name, events, effects, id] : cases) {
        SCOPED_TRACE(name);
        std::vector<EventPlan> plans;
        for (int i = 0; i < events; ++i) {
            plans.push_back(Hunt(fmt::format("{} {}", name, i)));
            plans.back().effects.resize(effects, plans.back().effects[0]);
        }
        List(plans);
        for (std::string& event : m_listed) event = ReplaceAll(event, "EventEffectTrackCollection", id);
        std::vector<std::string> answer = std::exchange(m_listed, {});
        List({Hunt()});
        BootToEvents();
        m_listed.insert(m_listed.end(), answer.begin(), answer.end());

        const ExpectedErrors errors; // some events are refused, and more than one hunt is running
        LogIn();
        Collect(5);
        collected += 5;
        PropertyStore::Store("Diary", name);
        RunSeconds(0.3);
        BackgroundWriter::Finish();
        Kill();
        BootToEvents();
        EXPECT_THAT(Events(), testing::Contains(fmt::format("hunt Ongoing {}/20", collected)));
        EXPECT_EQ(PropertyStore::GetActiveProperties().GetString("Diary"), name);
        EXPECT_LT(PropertyStore::GetSaveContentsString().size(), 1'000'000u);
    }
}

TEST_F(EventLimitsTest, EventsGiveWayToTheRestOfTheSave) {
    std::vector<EventPlan> plans{Hunt()};
    for (int i = 0; i < 99; ++i) plans.push_back(Plain(fmt::format("event {:0200}", i)));
    List(plans);
    BootToEvents();
    Collect(5);
    PropertyStore::Store("Diary", std::string(SaveText::largestSize - 46'000, 'd'));
    PropertyStore::SaveImmediate();
    BackgroundWriter::Finish();
    Kill();
    BootToEvents();
    EXPECT_EQ(Events().size(), 100u);
    EXPECT_EQ(Events()[0], "hunt Ongoing 5/20");
    EXPECT_TRUE(PropertyStore::GetActiveProperties().DoesPropertyExist("Diary"));
}

// Simulates a player who never closes the game, and returns to it twice a week.
TEST_F(EventLimitsTest, AYearOfTheCalendarLeavesNothingBehind) {
    struct Census {
        std::size_t save, assets, heap;
        int objects, listeners;
    };
    ASSERT_TRUE(Boot({"--set", "home-events=true", "--set", "track-seed=1"})); // always the same track behind the menu
    m_events.reset();
    std::set<std::string> seen;
    const auto afterWeeks = [&](int weeks) {
        for (int visit = 0; visit < weeks * 2; ++visit) {
            Pass(3.5 * day);
            LogIn();
            while (RunUntil(&DialogStack::IsDialogShown, 0.5)) DialogStack::HideDialog();
            for (const auto& event : EventManager::GetEvents()) seen.insert(event->EventId());
            // Empties the writer's queue. On a slow disk, the queue could grow, which would change the measured memory.
            BackgroundWriter::Finish();
        }
        PropertyStore::SaveImmediate();
        BackgroundWriter::Finish();
        Census census{PropertyStore::GetSaveContentsString().size(), Asset::All().size(), mallinfo2().uordblks, 0,
                      EventDispatch::RegistrationCount()};
        Scene::WalkAll(Include::Inactive, [&](Object&) { return ++census.objects; });
        return census;
    };
    const Census early = afterWeeks(12), late = afterWeeks(40);
    EXPECT_GE(seen.size(), 8u);
    EXPECT_LE(late.save, early.save + 20); // some numbers have more digits by then
    EXPECT_LE(late.assets, early.assets + 5);
    // There were 80 logins in between. The enemies on the track behind the menu differ.
    EXPECT_LT(late.objects, early.objects + 80);
    EXPECT_LE(late.listeners, early.listeners + 10);
    // Leaves room for the engine's table with one bit for each object ever made, which grows by 400 kB in this time.
    EXPECT_LE(late.heap, early.heap + 900'000);
}

}
