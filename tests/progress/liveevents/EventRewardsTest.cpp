/*
 * Follows a hunt's prize from the last token to the unlocked hero. The hunts need only two tokens
 * and carry one reward effect for each prize. Collecting the tokens makes the prizes due; they are
 * then given at the end of a run, at the next start or through ProvideAllRewards, with a dialog
 * for each new hero. The tests check that a prize comes once, that its event stays until then, and
 * that whoever waits for the prizes is called back.
 */
#include "engine/io/BackgroundWriter.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/liveevents/EventStorage.h"
#include "progress/liveevents/LiveEventsTest.h"
#include "progress/liveevents/effects/EventEffectCompletedEventRewards.h"
#include "support/Reports.h"

namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;
using ZoltVrisk::Server::EventStorage;

class EventRewardsTest : public LiveEventsTest {
protected:
    static constexpr std::string_view unlockDialog = "s_dialog_character_unlock";

    // The order of the prizes is kept, and the tests rely on it when they expect the dialogs.
    static EventPlan HuntFor(const std::vector<std::string>& prizes) {
        EventPlan plan = Hunt("hunt", 2);
        for (const std::string& prize : prizes)
            plan.effects.push_back(GameServerAPI::EventEffectCompletedEventRewards{prize});
        return plan;
    }
    // The callback only counts, so a test can tell whether the caller has been released and how
    // often.
    void Provide() {
        EventEffectCompletedEventRewards::ProvideAllRewards(MenuEnums::none, Bind<&Waiter::End>(&m_waiter));
    }

    // A member of the fixture, so it is still there when the callback comes long after Provide has
    // returned.
    struct Waiter : Tracked {
        void End() { ++ends; }
        int ends = 0;
    } m_waiter;
};

TEST_F(EventRewardsTest, TheRunThatEarnsThePrizeEndsWithItsDialog) {
    List({HuntFor({"Ottel"})});
    BootToEvents();
    ASSERT_TRUE(PressPlay());
    Collect(2);
    ASSERT_TRUE(Die());
    ASSERT_TRUE(RunUntil([] { return DialogStack::GetDialogShown() == unlockDialog; }, 20));
    // Leaves the dialog open for a while, to show that the run waits for the player and not for a
    // timer.
    RunSeconds(2);
    EXPECT_FALSE(m_events->Has("OnGameFinished"));
    DialogStack::HideDialog();
    RunSeconds(1);
    EXPECT_TRUE(m_events->Has("OnGameFinished"));
    EXPECT_EQ(Carousel::FrontCharacterID(), "Ottel");
    EXPECT_EQ(Reports("event_entered").size(), 1u);
    EXPECT_EQ(Reports("effect_complete").size(), 2u); // one for the goal and one for the prize
    const Report race = Reports("effect_progress").at(0);
    // The report holds its values as text, so the number is compared by value and not by its
    // spelling.
    EXPECT_EQ(std::stod(race["progress"]), 2);
    EXPECT_EQ(race["step"], "1");

    // After a new start no prize is left to give. The caller must be called back at once, and the
    // hero must still be there.
    BootToEvents();
    Provide();
    EXPECT_EQ(m_waiter.ends, 1);
    EXPECT_TRUE(CharacterState::CharacterUnlocked("Ottel"));
}

TEST_F(EventRewardsTest, PrizesComeOneAtATimeAndHoldTheirEvent) {
    List({HuntFor({"Ottel", "Nubbs", "Gekka"})});
    BootToEvents();
    CharacterState::UnlockCharacter("Nubbs", "Cards");
    // One token of two: nothing is due yet, so the caller is released without a dialog.
    Collect(1);
    Provide();
    EXPECT_EQ(m_waiter.ends, 1);

    Collect(1);
    List({});
    // Neither the empty list nor the eight days may remove the event, because its prizes haven't
    // been given.
    Pass(8 * day);
    EXPECT_THAT(Events(), ElementsAre("hunt Ended 2/2"));

    // The next start gives the prizes before it shows the menu.
    Launch();
    Connect(/*online=*/true);
    ProvideTokens();
    ASSERT_TRUE(RunUntil(&DialogStack::IsDialogShown, 30));
    for (const char* prize : {"Ottel", "Gekka"}) { // the player has Nubbs already
        RunSeconds(1);
        EXPECT_EQ(Carousel::FrontCharacterID(), prize);
        // Only the dialog on show is in the queue; the next prize has to wait until this one is
        // closed.
        EXPECT_EQ(DialogStack::QueueSize(), 1);
        EXPECT_FALSE(m_events->Has("MainMenuActive"));
        DialogStack::HideDialog();
    }
    ASSERT_TRUE(ReachMenu());
    RunSeconds(0.3);
    // With its last prize given, the event has no reason to stay.
    EXPECT_THAT(Events(), IsEmpty());
    EXPECT_EQ(Reports("event_complete").size(), 1u);
}

// The game is killed before it gives the hero to the player, and the event is gone at the next start.
TEST_F(EventRewardsTest, AWonHeroComesOnceWithoutHisEvent) {
    // The rows differ in whether the cached events are lost, whether the next start is online and
    // how much later it comes.
    const struct {
        std::string hero;
        bool losesTheCache, isOnline;
        std::string nextStart;
    } cases[] = {
        {"Ottel", true, true, "2027-01-20T09:00Z"}, // a new device, after the event's end
        {"Nubbs", true, false, "2027-01-04T10:00Z"},
        {"Gekka", false, false, "2027-03-06T09:00Z"},
    };
    for (const auto& [hero, losesTheCache, isOnline, nextStart] : cases) {
        SCOPED_TRACE(hero);
        EventPlan hunt = HuntFor({hero});
        // Gives each hunt an id of its own, so the three cases can't be mistaken for one event.
        hunt.id = "for " + hero;
        List({hunt});
        BootToEvents(/*online=*/true, {"--set", "now=2027-01-04T09:00Z"});
        Collect(2);
        RunSeconds(0.3);
        // The case only makes sense if the kill comes between winning the hero and receiving him.
        ASSERT_FALSE(CharacterState::CharacterUnlocked(hero));
        // The win itself must be on disk before the kill, or the next start couldn't know of it.
        BackgroundWriter::Finish();
        Kill();
        if (losesTheCache) Files::Delete(Paths::Join(Folders::Data(), EventStorage::fileName)).value();

        List({});
        // The number is also the expected count of rewards: the first start gives the hero, the
        // second must not give him again.
        for (const int heroes : {1, 0}) {
            Launch({"--set", "now=" + nextStart});
            Connect(isOnline);
            ProvideTokens();
            if (heroes > 0) {
                ASSERT_TRUE(RunUntil([] { return DialogStack::GetDialogShown() == unlockDialog; }, 30));
                DialogStack::HideDialog();
            }
            ASSERT_TRUE(ReachMenu());
            EXPECT_EQ(m_events->Count("OnPlayerRewarded"), heroes);
            EXPECT_TRUE(CharacterState::CharacterUnlocked(hero));
        }

        // The server lists the event again. In the case of Nubbs, the event has not ended yet.
        const ExpectedErrors errors; // in the other cases: "already finished"
        List({hunt});
        Connect(/*online=*/true);
        ProvideTokens();
        LogIn();
        RunSeconds(1);
        // Asks for the rewards directly too, so that neither the login nor this call brings back
        // the dialog.
        Provide();
        RunSeconds(1);
        EXPECT_FALSE(DialogStack::IsDialogShown()) << "the hero once more";
    }
}

TEST_F(EventRewardsTest, NothingKeepsTheCallerWaiting) {
    List({HuntFor({"Nobody", "Head Start", "Ottel", "Gekka"})});
    BootToEvents();
    Collect(2);
    const ExpectedErrors errors;
    Provide();
    // The first two prizes can't be given. Each logs an error and is passed over, so the two
    // heroes behind them still get their turn.
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("No store entry"), HasSubstr("Only characters")));
    // Two dialogs are still to be closed, so the caller has to wait.
    EXPECT_EQ(m_waiter.ends, 0);
    // Takes the event away in the middle of the giving. Both heroes must be unlocked already, and
    // the dialogs must still lead to the single callback.
    RemoveEvent("hunt");
    for (const char* prize : {"Ottel", "Gekka"}) {
        EXPECT_TRUE(CharacterState::CharacterUnlocked(prize));
        DialogStack::HideDialog();
        RunFrames(1);
    }
    EXPECT_EQ(m_waiter.ends, 1);
}

}
