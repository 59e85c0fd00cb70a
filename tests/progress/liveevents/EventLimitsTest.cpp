#include "common/saves/PropertyStore.h"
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

// A player who never closes the game, and looks in twice a week.
TEST_F(EventLimitsTest, AYearOfTheCalendarLeavesNothingBehind) {
    struct Census {
        std::size_t save, assets, heap;
        int objects, listeners;
    };
    ASSERT_TRUE(Boot({"--set", "home-events=true"}));
    m_events.reset();
    std::set<std::string> seen;
    const auto afterWeeks = [&](int weeks) {
        for (int visit = 0; visit < weeks * 2; ++visit) {
            Pass(3.5 * day);
            LogIn();
            while (RunUntil(&DialogStack::IsDialogShown, 0.5)) DialogStack::HideDialog();
            for (const auto& event : EventManager::GetEvents()) seen.insert(event->EventId());
            BackgroundWriter::Finish(); // it keeps room for as many files as ever waited for a slow disk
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
    EXPECT_LE(late.save, early.save + 20); // some counts have more digits
    EXPECT_LE(late.assets, early.assets + 5);
    // The track behind the menu is another one each time.
    EXPECT_LE(late.objects, early.objects * 1.03);
    EXPECT_LE(late.listeners, early.listeners + 10);
    // The engine keeps a bit for every object ever made, and that table takes a step of 400 kB in this time.
    EXPECT_LE(late.heap, early.heap + 900'000);
}

}
