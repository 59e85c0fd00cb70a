/*
 * Plays timed events through the game and checks their progress, pay and end: token hunts,
 * character cards and daily collectibles. A test turns a plan of messages into an event with
 * Begin, then collects by flying or through a helper, and moves the clock with Pass. Restore
 * brings the same plan back after a restart, so what a test reads afterwards comes from saved
 * progress. Rewards get distinct star ring quantities, so one number tells which event or day is
 * current. Menu pages matter too, because a completed day is paid on the way home and not where it
 * was completed.
 */
#include "common/localisation/StringTable.h"
#include "core/systems/SystemRef.h"
#include "menus/liveevents/effects/EventEffectDailyCollectible.h"
#include "menus/news/NewsfeedDailyCollectibleVisual.h"
#include "menus/rewards/DialogContent_PlayerReward.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/collectables/DailyCollectibleProgression.h"
#include "progress/collectables/DailyCollectibleReward.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "progress/liveevents/EffectsTest.h"
#include "progress/store/StoreContent.h"
#include "progress/wallets/RingStorage.h"
#include "run/collectables/EventEffectTrackCollection.h"
#include "run/hud/inventory/PermanentInventoryController.h"
#include "services/platform/notifications/LocalNotificationManager.h"
#include "support/AllocationCounter.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Equal minimum and maximum distances leave no random range, so the spacing of tokens does not
// vary between runs.
Messages::EventEffectTrackCollection Tokens(int count) {
    return {.numToCollect = count, .minDistance = 100, .maxDistance = 100};
}

// Makes a daily event. Its first day pays `first` star rings, and each later day one more.
Messages::EventEffectDailyCollectible Days(int count, int first = 1) {
    // With a count of 0 the reward list stays empty, for a test that fills in its own days.
    Messages::EventEffectDailyCollectible message{
        .fallbackRewardShopID = "", .cheaterRewardShopID = "", .cheatingThresholdDays = -1};
    // Days(3, 10) gives the quantities 10, 11 and 12, so TodaysReward also tells which day it is.
    for (int day = 0; day < count; ++day) message.dailyRewards.push_back({{"Single Star Reward", first + day}});
    return message;
}

class RunEffectsTest : public EffectsTest {
protected:
    // Gives collected and wanted tokens as one text, such as "2/3", so a single comparison checks
    // both.
    static std::string Count(Ref<Event> event) { return EffectOf<EventEffectTrackCollection>(event).ProgressString(); }
    int TokensOnTheNewTrack() {
        // The new track needs time to be laid out before its tokens can be counted.
        RunSeconds(2);
        return int(Scene::FindAll<EventCollectable>().size());
    }

    static DailyCollectibleSystem& Daily() { return *SystemRef<DailyCollectibleSystem>(); }
    // No current reward reads as 0, which no test here uses as a quantity, so a missing reward
    // fails a comparison instead of crashing.
    static int TodaysReward() { return Daily().GetReward() ? Daily().GetReward()->GetQuantity() : 0; }
    // Marks the item in the progression itself, so no flight is needed. A daily event must be
    // running, because its effect is looked up at each call.
    static void CollectItem(int index) {
        DailyCollectibleData data;
        EventManager::GetEffectOfType<EventEffectDailyCollectible>()->FillData(data);
        data.progression->SetCollected(index);
    }
    static void CompleteDay() {
        // The test bundle has two items for a day, so these two indices complete it.
        for (const int index : {0, 1}) CollectItem(index);
    }
};

TEST_F(RunEffectsTest, TokensComeWithOneNewTrackAndStopAtTheGoal) {
    // Forgets earlier events, so that the count below holds just the track reset that the new hunt
    // causes.
    m_events->Clear();
    Begin({"hunt", {Tokens(3)}});
    EXPECT_EQ(m_events->Count("ResetTrackState"), 1);
    EXPECT_GT(TokensOnTheNewTrack(), 1);
    CollectTokens(2);
    // Restoring at two of three leaves the hunt one token short, so the next pick-up in flight
    // must complete it.
    const Ref<Event> event = Restore({"hunt", {Tokens(3)}});
    EXPECT_EQ(Count(event), "2/3");

    ASSERT_TRUE(StartUnharmed() && FlyUntilEvent("EventCollectibleCollected"));
    const EventEffectTrackCollection& hunt = EffectOf<EventEffectTrackCollection>(event);
    EXPECT_TRUE(hunt.IsCompleted() && hunt.EffectActiveDuringLastRace());
    // The session counts this run alone: the total is 3, but two of those tokens came before the
    // restart.
    EXPECT_EQ(hunt.RaceSessionProgress(), 1);
    // The track after the spring is laid out with the goal already reached, so it must hold no
    // tokens and the section count starts again at 0.
    ASSERT_TRUE(FlyUntilEvent("OnSpringEnd"));
    EXPECT_EQ(TokensOnTheNewTrack(), 0);
    EXPECT_EQ(hunt.CurrentSpringSectionProgress(), 0);
}

TEST_F(RunEffectsTest, ATokenIsCountedWithoutTheHeapAndItsCounterGoesWithItsEvent) {
    Begin({"daily", {Days(3)}}); // this event also has an article in the newsfeed
    // A goal of 50 stays out of reach here, so completion cannot be what hides the counter later.
    const Ref<Event> event = Begin({"hunt", {Tokens(50)}, {}, -hour, hour});
    ASSERT_TRUE(StartUnharmed() && FlyUntilEvent("EventCollectibleCollected"));
    RunSeconds(0.5);
    const auto counterShows = [] {
        return PermanentInventoryController::Instance()->IsInventoryTypeActive(InventoryType::EventTokens);
    };
    ASSERT_TRUE(counterShows());

    // The template serves as the event's argument, so no token has to be made for the measurement.
    EventCollectable& token = Template("track_token")->Get<EventCollectable>();
    // The recorder goes before the counting starts, since noting the event could itself allocate.
    m_events.reset();
    const AllocationCounter allocations;
    EventDispatch::GenerateEvent("EventCollectibleCollected", token);
    EXPECT_EQ(allocations.Count(), 0u);

    // The hunt ends after one hour, so two hours later its reference must be empty and its counter
    // hidden.
    Pass(2 * hour);
    EXPECT_FALSE(event || counterShows()) << "its icon has gone with the bundle";
}

// Measures only the frames after the pick-up. In the frame of the pick-up, the game is saved, which allocates memory.
TEST_F(RunEffectsTest, ACardPopsUpWithoutTheHeap) {
    // One weighted character and equal spreads make both the card and its distance predictable.
    Begin({"cards",
           {Messages::EventEffectTrackCards{.uniqueId = "",
                                            .minRandomSpawnSpread = 150,
                                            .maxRandomSpawnSpread = 150,
                                            .characterDropWeightOverride = {{{{"Lottle", 1}}}},
                                            .localisationIdentifier = ""}}});
    RunSeconds(2);
    ASSERT_TRUE(StartUnharmed() && FlyUntilEvent("CardCollectibleCollected"));
    // The condition never holds, so this is a plain flight of 3 seconds and false is the expected
    // result. The first card's pop-up and its one-time work are then past.
    EXPECT_FALSE(FlyUntil([] { return false; }, 3));
    // The first pick-up must be forgotten, or it could be taken for the second one awaited here.
    m_events->Clear();
    ASSERT_TRUE(FlyUntilEvent("CardCollectibleCollected"));

    m_events.reset();
    const AllocationCounter allocations;
    RunFrames(5);
    EXPECT_EQ(allocations.Count(), 0u);
}

TEST_F(RunEffectsTest, ATokenCountsForEveryHunt) {
    // The second hunt starts in two hours, yet the three tokens count for it as well: the first
    // passes its goal of 2 while the second shows 3/5.
    const Ref<Event> now = Begin({"now", {Tokens(2)}, {}, -hour, hour}),
                     next = Begin({"next", {Tokens(5)}, {}, 2 * hour});
    CollectTokens(3);
    EXPECT_TRUE(EffectOf<EventEffectTrackCollection>(now).IsCompleted());
    EXPECT_EQ(Count(next), "3/5");

    // Beginning the same event again with a goal of 3 keeps the three tokens already counted, so
    // the old reference now reads as completed.
    Begin({"next", {Tokens(3)}});
    EXPECT_TRUE(EffectOf<EventEffectTrackCollection>(next).IsCompleted()) << "the server has lowered the goal";
}

TEST_F(RunEffectsTest, AHuntEndsWhenItsPrizeComesAnotherWay) {
    // The result is dereferenced at once, so the stock must contain this character.
    const StoreEntry* prize = *std::ranges::find_if(StoreContent::StockList(), [](StoreEntry* entry) {
        return entry->m_type == StoreEntryType::Character && entry->m_character == "Ottel";
    });
    auto tokens = Tokens(20);
    tokens.disableIfRewardsAlreadyOwned = true;
    const std::vector<AnyMessage> hunt{tokens, Messages::EventEffectCompletedEventRewards{prize->m_identifier, 1}};
    const EventEffect& first = EffectOf<EventEffectTrackCollection>(Begin({"first", hunt}));
    // A reward other than the prize must leave the hunt open.
    StorePurchases::RequestReward("Single Star Reward", 1, RewardReason::None, StorePurchases::ShowDialog::No, "Test");
    // No pack of rings is large enough, so this purchase fails. That is ordinary, and must log no error.
    StorePurchases::BuyBestVirtualCurrencyBundle(StoreContent::GetStoreEntry("Head Start"), INT32_MAX, "Test");
    EXPECT_FALSE(first.IsCompleted());
    StorePurchases::RequestReward(prize->m_identifier, 1, RewardReason::None, StorePurchases::ShowDialog::No, "Test");
    EXPECT_TRUE(first.IsCompleted());
    // When the prize is owned before the hunt begins, the hunt is complete from the start, without
    // a token.
    EXPECT_TRUE(EffectOf<EventEffectTrackCollection>(Begin({"again", hunt})).IsCompleted());

    const EventEffect& next = EffectOf<EventEffectTrackCollection>(
        Begin({"next", {tokens, Messages::EventEffectCompletedEventRewards{"Lottle", 1}}}));
    CharacterCardSystem& cards = CharacterCardSystem::Instance();
    // Owning enough cards is not owning the character. The hunt completes at the unlocking, not
    // when the cards arrive.
    cards.AddCardsToPlayerInventory("Lottle", 100, "Test", /*suppressSave=*/false);
    EXPECT_FALSE(next.IsCompleted());
    EXPECT_TRUE(cards.UnlockWithCards("Lottle") && next.IsCompleted());
}

TEST_F(RunEffectsTest, AHuntRemindsOfItsStartAndThenOfItsEndUntilItIsWon) {
    // Keeps the planned notifications of this hunt alone and turns each into its type and text, so
    // one match checks number, order and content.
    const auto reminders = [] {
        std::vector<std::string> lines;
        for (const auto& planned : SystemRef<LocalNotificationManager>()->ActiveNotifications())
            if (planned.m_externalNotificationID == "hunt")
                lines.push_back(
                    fmt::format("{} {}", NameOf(planned.NotificationType()), planned.m_formatStringOverride));
        return lines;
    };
    const std::string title = StringTable::GetString("LILIES_EVENT_TITLE"_text);
    // The start is one day away and the end five, so at first just the start reminder is planned.
    Begin({"hunt", {Tokens(1), Messages::EventEffectClassicAnnouncement{"LILIES"}}, {}, day, 5 * day});
    EXPECT_THAT(reminders(), ElementsAre("CharacterEventStarted " + title));
    // At the start, the reminder of the end takes the place of the one that has come due.
    Pass(day);
    CloseDialogs();
    EXPECT_THAT(reminders(), ElementsAre("CharacterEventEndsSoon " + title));
    // One token wins this hunt, and a won hunt has no end to remind of.
    CollectTokens(1);
    EXPECT_THAT(reminders(), ElementsAre());
}

TEST_F(RunEffectsTest, ABundleThatLacksItsThingsIsOneErrorAndPutsNothingOnTheTrack) {
    // Adds an object that is not a token to the hunt's list, and empties the daily event's list,
    // so each effect fails in its own way.
    m_bundle->effectTrackCollection->objectsToSpawn.push_back(Template("news_article"));
    m_bundle->effectDailyCollectible->trackCollectibleObjects.clear();
    const ExpectedErrors errors;
    Begin({"hunt", {Tokens(3)}});
    // StartEvent leaves this event without bundle data, which gives the second of the three
    // errors.
    StartEvent({"bare", {Tokens(3)}});
    EXPECT_FALSE(Begin({"daily", {Days(3)}})->Initialised());
    EXPECT_FALSE(EventManager::GetEffectOfType<EventEffectTrackCollection>());
    // Three events give exactly three errors, in the order in which they began.
    EXPECT_THAT(errors.Texts(),
                ElementsAre(HasSubstr("failed to set up the track collectibles"),
                            HasSubstr("does not have asset bundle data"), HasSubstr("0 Track Collectibles")));
}

TEST_F(RunEffectsTest, ADaysItemsOutlastLoginsAndRestartsButNotAnotherSetOfItems) {
    const EventPlan plan{"daily", {Days(3)}};
    Begin(plan);
    CollectItem(0);
    // Beginning the plan again stands for another login, and Restore for a restart. The item must
    // survive both.
    Begin(plan);
    Restore(plan);
    EXPECT_TRUE(Daily().HasBeenCollected(0));

    // One item fewer makes a different set, so the stored marks no longer apply and item 0 is open
    // again.
    m_bundle->effectDailyCollectible->trackCollectibleObjects.pop_back();
    Restore(plan);
    EXPECT_FALSE(Daily().HasBeenCollected(0));
    CollectItem(0);
    // With a single item left in the set, collecting it completes the day.
    EXPECT_TRUE(Daily().IsRewardDue());
}

TEST_F(RunEffectsTest, DailyEventsTakeTurns) {
    const Messages::EventEffectTakeoverDialog announcement{"", "", 0, ""};
    // All three events arrive away from the home page, so the announcement has to wait until Back.
    MenuStack::MoveToPage(menu_credits);
    Begin({"first", {Days(1, 10), announcement}, {}, -hour, hour});
    Begin({"second", {Days(1, 20)}});
    Begin({"third", {Days(1, 30)}});
    RunSeconds(0.5);
    Back();
    ASSERT_TRUE(RunUntil(&DialogStack::IsDialogShown));
    CloseDialogs();
    EXPECT_EQ(TodaysReward(), 10);

    // Removing an event that is still waiting must not disturb the current one, which goes on
    // paying 10.
    RemoveEvent("third");
    EXPECT_EQ(TodaysReward(), 10) << "one that only waited takes nothing along";
    // The first event has ended and the third is gone, so the second takes its turn with 20.
    Pass(2 * hour);
    CloseDialogs();
    EXPECT_EQ(TodaysReward(), 20);
}

TEST_F(RunEffectsTest, ADailyEventThatHasWaitedForDaysKeepsWhatItsFirstRunFinds) {
    Begin({"daily", {Days(3)}, {}, 2 * day});
    // The days spent waiting must not count as days of play, or the run below would drop the item
    // along with its day.
    Pass(2 * day);
    CollectItem(0);
    ASSERT_TRUE(StartUnharmed() && GoHome());
    EXPECT_TRUE(Daily().HasBeenCollected(0));
}

TEST_F(RunEffectsTest, WhoQuitsTheRunThatCompletedTheDayIsPaidAtHomeOnTheNextDay) {
    Begin({"daily", {Days(3, 10)}});
    const int wallet = RingStorage::TotalStarRings();
    ASSERT_TRUE(StartUnharmed());
    CompleteDay();
    // Midnight passes between completing the day and coming home, so the payment belongs to the
    // day before.
    Pass(day);
    ASSERT_TRUE(GoHome());
    EXPECT_THAT(CloseDialogs(), ElementsAre(DialogContent_PlayerReward::DialogID));
    // Day one pays 10. The current reward is then day two's 11, and its items are uncollected.
    EXPECT_EQ(RingStorage::TotalStarRings(), wallet + 10);
    EXPECT_EQ(TodaysReward(), 11);
    EXPECT_FALSE(Daily().HasBeenCollected(0));
}

TEST_F(RunEffectsTest, TheLastDayIsPaidThoughTheGameWasClosedUntilItsEventWasOver) {
    EventPlan plan{"daily", {Days(1, 10)}, {}, -day, hour};
    Begin(plan);
    const int wallet = RingStorage::TotalStarRings();
    // Leaving the home page first keeps the completed day from being paid before the restart.
    MenuStack::MoveToPage(menu_credits);
    CompleteDay();
    // Moves the end one hour into the past, as a player finds it who returns too late.
    plan.endsIn = -hour;
    const Ref<Event> event = Restore(plan);
    RunSeconds(2);
    // The event is over but still exists, because its last reward is unpaid. After the payment its
    // reference must become empty.
    EXPECT_EQ(event->Status(), Ended);

    Back();
    EXPECT_THAT(CloseDialogs(), ElementsAre(DialogContent_PlayerReward::DialogID));
    EXPECT_EQ(RingStorage::TotalStarRings(), wallet + 10);
    EXPECT_TRUE(RunUntil([&] { return !event; }, 2));
}

TEST_F(RunEffectsTest, ADayThatIsCompletedAsItsEventClosesIsPaidAndTheNextEventFollows) {
    // A weak pointer watches the bundle without keeping it loaded, so the last line can tell when
    // it is released.
    const std::weak_ptr bundle = Begin({"first", {Days(1, 10)}, {}, -hour, hour})->GetAllEffects()[0]->BundleHold();
    // Starts in the very hour in which the first event ends, so both changes fall into the same
    // run.
    Begin({"second", {Days(1, 20)}, {}, hour});
    ASSERT_TRUE(StartUnharmed() && FlyUntil([] { return Daily().CurrentDayComplete(); }, 200));
    // The run began unharmed, and without this the runner could not die below.
    Zolt::Tracker()->SetInvulnerable(false);
    Pass(hour);
    EXPECT_EQ(EventManager::GetEvent("first")->Status(), Ended);

    ASSERT_TRUE(Die() && ReachPage(menu_daily_challenge, 20));
    // Although its event has ended, the first reward stays current until it is collected. Then the
    // second event's 20 follows.
    EXPECT_EQ(TodaysReward(), 10);
    RunSeconds(2);
    ASSERT_TRUE(Tap("CollectButton") && RunUntilEvent("OnGameFinished"));
    EXPECT_EQ(TodaysReward(), 20);
    EXPECT_TRUE(RunUntil([&] { return bundle.expired(); }, 2));
}

TEST_F(RunEffectsTest, TheArticleListsTheEventsDaysOrOneRoundOfRewards) {
    // Rows are whole days left: 7 days give 7 and an hour gives 0. Without an end, or with one
    // 9000 days off, the article lists the three rewards once.
    const struct {
        std::optional<double> endsIn;
        std::size_t rows;
    } cases[] = {{7 * day, 7}, {hour, 0}, {400 * day, 400}, {{}, 3}, {9000 * day, 3}};
    for (const auto& [endsIn, rows] : cases) {
        auto& daily = EffectOf<EventEffectDailyCollectible>(Begin({"daily", {Days(3)}, {}, 0, endsIn}));
        EXPECT_EQ(daily.GenerateArticlePrefab()->FindAllBelow<NewsfeedDailyCollectibleVisual>().size(), rows);
    }
    // Without trusted time the days left cannot be told, so no article is made.
    TimeValidation::SetTrustedTime(false);
    EXPECT_FALSE(EventManager::GetEffectOfType<EventEffectDailyCollectible>()->GenerateArticlePrefab());
}

TEST_F(RunEffectsTest, CardsAreADaysRewardOnlyWhereThereIsAFallback) {
    auto message = Days(0);
    // The first day offers cards for a character, and the second names a reward that does not
    // exist.
    message.dailyRewards = {{{"Single Star Reward", 4, true, "Ottel"}}, {{"No Such Thing", 1}}};
    Begin({"daily", {message}});
    EXPECT_FALSE(Daily().AwardsCardsForCharacter("Ottel"));

    message.fallbackRewardShopID = "Single Star Reward";
    message.fallbackRewardQuantity = 7;
    Begin({"daily", {message}});
    EXPECT_TRUE(Daily().AwardsCardsForCharacter("Ottel"));
    // The unknown reward of day two is replaced by the fallback, with the fallback's quantity of
    // 7.
    EXPECT_EQ(Daily().GetAllRewards()[1]->GetQuantity(), 7);
}

}
