/*
 * Checks the calendar of live events that comes with the game, first as data and then in play. The
 * data tests walk through its days, gather the effects of one round and look up the texts, store
 * entries and heroes that these name. The others start the game at a chosen day, where day 0 is 4
 * January 2027, and go through menus, shop and runs as a player would. Visit links both sides: it
 * boots at such a day, closes the dialogs and compares the game's events with those the calendar
 * lists.
 */
#include "common/VersionIdentifiers.h"
#include "common/localisation/StringTable.h"
#include "common/messages/MessageType.h"
#include "common/messages/schema/MenuEffectMessages.h"
#include "common/messages/schema/RunEffectMessages.h"
#include "common/messages/schema/StoreEffectMessages.h"
#include "common/saves/PropertyStore.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/ui/Text.h"
#include "play/PlayedGameTest.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/EventEffectTrackCards.h"
#include "progress/liveevents/effects/store/EventEffectStorePromotionX2.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreContent.h"
#include "progress/wallets/RingStorage.h"
#include "progress/zones/SelectedZone.h"
#include "run/collectables/EventCollectable.h"
#include "run/collectables/EventEffectTrackCollection.h"
#include "run/content/ContentRequirements.h"
#include "run/track/generation/TrackGenerator.h"
#include "services/server/home/EventCalendar.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "support/LocalServer.h"
#include <fmt/ranges.h>
#include <numeric>
#include <thread>

namespace {

namespace Api = GameServerAPI;

// Must agree with the length of the calendar's round. If it were shorter, AllEffects would miss
// the events that start in the last days.
constexpr int daysOfARound = 56;

// Test fixture for the calendar of live events that comes with the game. It repeats every 56 days.
class HomeCalendarTest : public PlayedGameTest {
protected:
    // Day 0 is 4 January 2027, so day 14 is 18 January. Negative days lead to the time before.
    static DateTime Midnight(int day) {
        return ParseDate("2027-01-04", DateForms::yearFirst).value().AddSeconds(day * 86400.0);
    }

    // Returns the effects of all events in one round of the calendar.
    static std::vector<AnyMessage> AllEffects() {
        std::vector<AnyMessage> effects;
        // An event is listed on several days, before its start and while it runs. It is taken only
        // on the day whose midnight is its start, so it is counted once per round. This needs
        // events that start at midnight.
        for (int day = 0; day < daysOfARound; ++day)
            for (const Api::Event& event : EventCalendar::EventsAt(Midnight(day)))
                if (event.schedule->eventStart == Midnight(day).UnixSeconds())
                    for (const auto& effect : event.effects) effects.push_back(effect->effectMessage);
        return effects;
    }
    // Returns copies, because the list that is searched lives only as long as the loop.
    template <class Kind> static std::vector<Kind> All() {
        std::vector<Kind> found;
        for (const AnyMessage& effect : AllEffects())
            if (const Kind* wanted = effect.As<Kind>()) found.push_back(*wanted);
        return found;
    }

    // Starts the game on this day and closes the dialogs that come before the Run button. Returns their names.
    std::vector<std::string> Visit(int day) {
        const std::string now = fmt::format("now={}T09:00Z", ToText(Midnight(day), DateForms::yearFirst));
        // Gifts are skipped unless told otherwise, and their dialogs belong to what the player has
        // to close.
        EXPECT_TRUE(Boot({"--set", now, "--set", "home-events=true", "--set", "skip-gifts=false"}));
        std::vector<std::string> dialogs;
        // Ends when no dialog appears in time. The limit of five keeps a dialog that comes back
        // again and again from holding up the test.
        while (dialogs.size() < 5 && RunUntil(&DialogStack::IsDialogShown, 2)) {
            dialogs.push_back(DialogStack::GetDialogShown());
            DialogStack::HideDialog();
        }
        // The calendar is asked for midnight, but the game runs at 09:00. The comparison holds as
        // long as no event begins or ends in between.
        for (const Api::Event& listed : EventCalendar::EventsAt(Midnight(day))) {
            const Event* event = EventManager::GetEvent(*listed.uniqueId);
            // What has begun by midnight must be running in the game, and the rest of the list
            // must be known there as scheduled.
            const bool hasBegun = listed.schedule->eventStart <= Midnight(day).UnixSeconds();
            EXPECT_TRUE(event && event->Status() == (hasBegun ? EventStatus::Ongoing : EventStatus::Scheduled))
                << *listed.uniqueId << " on day " << day;
        }
        return dialogs;
    }
};

TEST_F(HomeCalendarTest, SomethingAlwaysRunsAndComesAndEveryKindOfEffectHasItsTurn) {
    Launch();
    // Covers more than seven rounds of 56 days on either side of day 0, so the seams between
    // rounds and the time before the first one are included.
    for (int day = -400; day < 400; ++day) {
        const std::vector<Api::Event> events = EventCalendar::EventsAt(Midnight(day));
        const auto running = std::ranges::count_if(
            events, [&](const Api::Event& event) { return event.schedule->eventStart <= Midnight(day).UnixSeconds(); });
        // Some events must have begun, but not all that are listed: the remainder is what the
        // player can look forward to.
        ASSERT_TRUE(running > 0 && running < std::ssize(events)) << "day " << day;
    }
    // The set holds views of the type names and not copies. The names belong to the types, so they
    // outlast the effects they are read from.
    std::set<std::string_view> kinds;
    for (const AnyMessage& effect : AllEffects()) kinds.insert(effect.GetType()->Name());
    EXPECT_EQ(kinds.size(), 17u) << "all but the newsfeed's article, which a login cannot fill";
}

TEST_F(HomeCalendarTest, AllThatItNamesExistsAndEveryRareHeroGetsCards) {
    // The names are looked up in the store, the texts and the characters of a booted game.
    ASSERT_TRUE(Boot());
    std::vector<std::string> entries, texts;
    std::set<std::string> heroesWithCards;
    // A dialog's texts share a prefix: for a prefix X these are X_EVENT_TITLE, X_EVENT_INTRO_TEXT
    // and three more.
    const auto addDialogTexts = [&](const std::string& prefix) {
        for (const char* text : {"TITLE", "MAIN_MENU_EVENT_BUTTON", "INTRO_TEXT", "SUCCESS_TEXT", "FAILED_TEXT"})
            texts.push_back(fmt::format("{}_EVENT_{}", prefix, text));
    };
    for (const auto& it : All<Api::EventEffectClassicAnnouncement>()) addDialogTexts(*it.localisationIdentifier);
    for (const auto& it : All<Api::EventEffectTakeoverDialog>()) addDialogTexts(*it.eventLocalisationIdentifier);
    for (const auto& it : All<Api::EventEffectTrackCards>())
        texts.push_back(*it.localisationIdentifier + "_EVENT_TITLE");
    for (const auto& it : All<Api::EventEffectNewsfeedAnnouncement>()) texts.push_back(*it.announcementLocID);
    for (const auto& it : All<Api::EventEffectCompletedEventRewards>()) entries.push_back(*it.mainReward);
    for (const auto& it : All<Api::EventEffectStoreItemModifier>()) entries.push_back(*it.storeId);
    for (const auto& daily : All<Api::EventEffectDailyCollectible>()) {
        texts.insert(texts.end(), {*daily.newsfeedTitleLocID, *daily.newsfeedHintLocID});
        entries.insert(entries.end(), {*daily.fallbackRewardShopID, *daily.cheaterRewardShopID});
        // A daily reward is either a hero's cards or an entry of the store, and only the field
        // that belongs to its kind is read.
        for (const auto& reward : daily.dailyRewards)
            if (reward->characterCardReward) heroesWithCards.insert(*reward->cardCharacter);
            else entries.push_back(*reward->rewardShopID);
    }

    // Names are gathered first and checked here, so one run reports each name that is missing
    // instead of stopping at the first.
    for (const std::string& id : entries) EXPECT_TRUE(StoreContent::GetStoreEntryNoAsserts(id)) << id;
    for (const std::string& id : texts) EXPECT_NE(StringTable::GetString(TextId(id)), "") << id;
    for (const auto& it : All<Api::EventEffectStoreCards>()) EXPECT_TRUE(Characters::Find(*it.characterCard));
    for (const auto& it : All<Api::EventEffectContentSet>())
        EXPECT_TRUE(ContentRequirements::Instance()->TryGetContentSet(*it.contentSetID));
    // Works in both directions: a hero who isn't common must get cards somewhere in the round, and
    // a common one must not.
    for (const std::string& hero : Characters::Tuning().CharacterIDs())
        EXPECT_EQ(heroesWithCards.contains(hero),
                  CharacterCardSystem::Instance().GetCharacterRarity(hero) != CharacterCardRarity::Common)
            << hero;
}

TEST_F(HomeCalendarTest, ANetworkOfOnesOwnServesTheBundlesToo) {
    // Keeps requests to the local address from going through a proxy that the machine may have set
    // up.
    setenv("no_proxy", "127.0.0.1", /*overwrite=*/true);
    LocalServer network;
    // The handler below reads this through a reference, because the folder is only filled in after
    // the launch.
    std::string release;
    network.Handle("", [&](const LocalServer::Request& request) -> LocalServer::Answer {
        const std::string root = fmt::format("/releases/releases_{}", VersionIdentifiers::Version);
        // Cuts the root off the path and reads the rest below the release folder. The smaller of
        // the two lengths is used because substr throws if it starts behind the end: with a root
        // of 20 characters, a path of 5 is cut at 5 and leaves nothing.
        const auto bytes = Files::Read(release + request.path.substr(std::min(root.size(), request.path.size())));
        // A file that can't be read is answered with 404, as by a server that doesn't have it.
        return bytes ? LocalServer::Answer{.body = *bytes} : LocalServer::Answer{.code = 404};
    });
    Launch({"--set", "content-network=" + network.Address("/"), "--set", "now=2027-01-14T09:00Z", "--set",
            "home-events=true"});
    release = Folders::Package() + "-release";
    const auto hasBundles = [] {
        // Give the network time: the game's clock runs faster than a real one.
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        // One event is enough, but its bundle must be loaded and not merely asked for.
        return std::ranges::any_of(EventManager::GetEvents(), [](const auto& event) {
            return event->Initialised() && event->AssetBundleIsLoaded();
        });
    };
    EXPECT_TRUE(RunUntil(hasBundles, 120));
    // Shows that the game really asked this server, since bundles from elsewhere would pass the
    // check above.
    EXPECT_FALSE(network.Requests().empty());
}

// The player finishes no hunt, so each hunt ends with a dialog. After 20 runs, the starter pack is offered too.
TEST_F(HomeCalendarTest, AtMostTwoDialogsComeBeforeTheRunButton) {
    ASSERT_TRUE(Boot({"--set", "now=2027-01-09T20:00Z"}));
    PlayerStats::SetStat(PlayerStats::StatNames::NumberOfRuns_Total, 20);
    // The visits below boot the game anew, so the number of runs has to be on disk before the
    // first of them.
    PropertyStore::SaveImmediate();

    // The days only go up, so the clock never runs backwards from one visit to the next, and
    // events end and begin between visits as they would for a player.
    std::vector<int> days(28);                         // the same events follow each other every four weeks
    std::iota(days.begin(), days.end(), 6);            // begins with the last day of a hunt
    days.insert(days.end(), {38, 45, 52, 56, 59, 72}); // then only some days, between which events end and begin
    std::size_t total = 0;
    for (const int day : days) {
        const std::vector<std::string> dialogs = Visit(day);
        // A failure prints the day and the names of the dialogs, which tells which events met
        // there.
        EXPECT_LE(dialogs.size(), 2u) << fmt::format("day {}: {}", day, dialogs);
        total += dialogs.size();
    }
    // Without this, a game that shows no dialogs at all would meet the limit of two on each of the
    // 34 days.
    EXPECT_GT(total, 10u);
}

TEST_F(HomeCalendarTest, InTheSaleAnUpgradeCostsWhatItsButtonSays) {
    // Day 14 is 18 January, which lies in the sale.
    Visit(14);
    RingStorage::AwardRings(1000, "Test");
    // Read after the gift of 1000 rings, so the difference at the end is the price alone.
    const int rings = RingStorage::TotalBankedRings();
    ASSERT_TRUE(Tap("HeroesButton") && ReachPage(MenuEnums::menu_character_screen));
    RunSeconds(1);
    // The same 375 is expected on the button here and in the purse below. If only one of the two
    // places took the sale into account, one of the checks would fail.
    EXPECT_EQ(Scene::FindByName("MagnetBar")->FindChild("Buy")->FindBelow<Text>()->GetText(), "375");
    ASSERT_TRUE(Tap("MagnetBar/Buy"));
    RunSeconds(1);
    EXPECT_EQ(RingStorage::TotalBankedRings(), rings - 375);
}

// The player hasn't opened the shop, so the Market Days go on until the next login.
TEST_F(HomeCalendarTest, TheCardsOfTheMarketDaysMakeRoomForTheLilies) {
    // One minute before midnight, so the game itself passes into 4 February while it runs, without
    // a login.
    ASSERT_TRUE(Boot({"--set", "now=2027-02-03T23:59Z", "--set", "home-events=true"}));
    EXPECT_TRUE(RunUntil([] { return EventManager::GetEffectOfType<EventEffectTrackCards>(); }));
    // Is called again and again while waiting and closes any dialog on the way, so that an open
    // one can't hold up the change of events.
    const auto hasHuntBegun = [] {
        if (DialogStack::IsDialogShown()) DialogStack::HideDialog();
        return EventManager::GetEffectOfType<EventEffectTrackCollection>();
    };
    EXPECT_TRUE(RunUntil(hasHuntBegun, 120));
    // The promotion is still there, so the Market Days haven't ended; only their cards have given
    // way to the tokens of the hunt.
    EXPECT_TRUE(EventManager::GetEffectOfType<EventEffectStorePromotionX2>());
    EXPECT_FALSE(EventManager::GetEffectOfType<EventEffectTrackCards>());
}

// The arrows of the builder page don't lead there.
TEST_F(HomeCalendarTest, TheMainMenuOfGlowcapNightsLeadsToTheSiteOfFungmoor) {
    // Day 17 is 21 January, a day of the hunt that is played in Fungmoor.
    Visit(17);
    // The tap is repeated until it succeeds, because the button may not be ready yet when the last
    // dialog closes.
    ASSERT_TRUE(RunUntil([this] { return Tap("VillageButton"); }) && ReachPage(MenuEnums::menu_builder));
    EXPECT_EQ(SelectedZone::ID(), TrackZone::Fungmoor);
    EXPECT_TRUE(TrackGenerator::Instance()->IsBuilderOnly()); // the track would stand between the buildings
    ASSERT_TRUE(RunUntil([this] { return Tap("NextZone"); }) && RunUntilEvent("ZoneChangeCompleted"));
    // From Fungmoor the arrow leads to the next zone, Saltmere, so the player can leave the
    // event's zone here.
    EXPECT_EQ(SelectedZone::ID(), TrackZone::Saltmere);
    ASSERT_TRUE(RunUntil([this] { return Tap("BuilderBackButton"); }) && ReachPage(MenuEnums::menu_main));
    // Looking at another zone on the builder page must not stick: back in the main menu, the zone
    // of the event is selected again.
    EXPECT_EQ(SelectedZone::ID(), TrackZone::Fungmoor);
}

TEST_F(HomeCalendarTest, EachHuntCanBePlayedToItsPrize) {
    // Days 3, 17 and 24 are 7, 21 and 28 January. A row also tells in which zone the run must take
    // place and what else there is to pick up.
    const struct {
        int day;
        const char* hero;
        TrackZone zone;
        // Name of the event that is raised when the runner picks up an object of this hunt that is not a token.
        const char* pickUp;
    } hunts[] = {{3, "Lottle", TrackZone::Saltmere, "DailyCollectibleTrackItemCollected"},
                 {17, "Yurra", TrackZone::Fungmoor, "DailyCollectibleTrackItemCollected"},
                 {24, "Brinza", TrackZone::Saltmere, "OnPowerpillCollected"}};
    for (const auto& [day, hero, zone, pickUp] : hunts) {
        SCOPED_TRACE(hero);
        Visit(day);
        ASSERT_TRUE(PressPlay());
        // The run must take place in the zone that the hunt asks for, without the player choosing
        // it.
        EXPECT_EQ(TrackGenerator::Instance()->CurrentZoneIndex(), int(zone));
        // Two tokens and one other object have to be picked up in flight, which shows that both
        // really stand on the track and can be reached.
        ASSERT_TRUE(
            FlyUntil([&] { return m_events->Count("EventCollectibleCollected") >= 2 && m_events->Has(pickUp); }, 90));

        // Collect the remaining tokens at once, instead of in further runs.
        ASSERT_TRUE(FlyUntil([] { return bool(Scene::FindFirst<EventCollectable>()); }, 30));
        EventCollectable& token = *Scene::FindFirst<EventCollectable>();
        // Raises the event of a collected token with the same object until the goal is met. The
        // loop ends because a plain search doesn't return completed effects, so the number of
        // tokens needn't be known here.
        while (EventManager::GetEffectOfType<EventEffectTrackCollection>())
            EventDispatch::GenerateEvent("EventCollectibleCollected", token);
        ASSERT_TRUE(Die());
        // The flight may also have completed the collectibles of the day. Their reward page then
        // comes first, and the hero's dialog appears only after it has been dealt with.
        if (ProcessManager::GetSystem<DailyCollectibleSystem>()->IsRewardDue()) {
            ASSERT_TRUE(ReachPage(MenuEnums::menu_daily_challenge, 20));
            RunSeconds(2);
            ASSERT_TRUE(Tap("CollectButton"));
        }
        ASSERT_TRUE(RunUntil([] { return DialogStack::GetDialogShown() == "s_dialog_character_unlock"; }, 20));
        EXPECT_TRUE(CharacterState::CharacterUnlocked(hero));
    }
}

}
