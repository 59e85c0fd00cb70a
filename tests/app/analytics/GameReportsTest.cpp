/*
 * Plays the game in a test world and compares the analytics that it sends with the expected
 * reports. Some tests direct the events to m_receiver and look at the requests and JSON texts that
 * arrive there; the others read the lists from Reports and SdkReports. Events come either from
 * play or from direct calls of the collector, and Line, Keys and ValuesOf turn them into text for
 * comparison. Each test first installs or launches a game, then waits for the state that its steps
 * need, since saves, store and menu are not ready at once.
 */
#include "common/VersionIdentifiers.h"
#include "common/bundles/AssetManager.h"
#include "common/messages/TrackZone.h"
#include "common/messages/schema/EconomyMessages.h"
#include "common/messages/schema/FeatureMessages.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "engine/io/Files.h"
#include "engine/scene/NamedMember.h"
#include "menus/store/videos/FreeRingsButtonContent.h"
#include "menus/triggers/MenuTriggers.h"
#include "play/PlayedGameTest.h"
#include "play/SpringToBoss.h"
#include "progress/analytics/AdOpportunityEventTrigger.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/characters/CharacterState.h"
#include "progress/missions/MissionSystem.h"
#include "progress/missions/MissionSystemDataSO.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "progress/store/StoreUtils.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/enemies/Enemy.h"
#include "run/score/ScoreTracker.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/Receiver.h"
#include "services/analytics/Sessions.h"
#include "services/analytics/events/EventTable.h"
#include "services/consent/VriskLegalPlugin.h"
#include "shell/stacks/KanvuRoot.h"
#include "support/AllocationCounter.h"
#include "support/Reports.h"
#include "support/ServerTuning.h"

namespace {

using Collector = GameAnalyticsCollector;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
namespace Api = GameServerAPI;

// Writes the fields as "key=value key=value".
std::string Line(const Report::Fields& fields) {
    std::string line;
    for (const auto& [key, value] : fields) line += fmt::format("{}{}={}", line.empty() ? "" : " ", key, value);
    return line;
}

// Gives the names in their order without the values, for parts such as the session whose values
// change from run to run.
std::string Keys(const Report::Fields& fields) {
    std::string keys;
    for (const auto& field : fields) keys += (keys.empty() ? "" : " ") + field.first;
    return keys;
}

// With no reports the index wraps around to a huge number, and at() throws, so the test fails
// instead of reading beyond the list.
Report Last(const std::vector<Report>& reports) { return reports.at(reports.size() - 1); }

// Adds a receiver to the played game. Tests that don't call InstallWithReceiver leave it unopened
// and read their reports elsewhere.
class GameReportsTest : public PlayedGameTest {
protected:
    void InstallWithReceiver() {
        LaunchNew(1, receiverSettings);
        m_receiver.Open();
    }
    // Decodes the texts anew on each call and keeps their order of arrival, so at(0) is the oldest
    // report. Without a name it returns the reports of all events.
    std::vector<Report> Received(std::string_view name = {}) const {
        std::vector<Report> reports;
        for (const std::string& json : m_receiver.received)
            if (Report report(*JSONSerializer::DecodeObject(json)); name.empty() || report.name == name)
                reports.push_back(std::move(report));
        return reports;
    }
    // Opens a category for one hour from now: 3'600'000 milliseconds. The clock must be trusted
    // first, because both ends are computed from it. A failed ASSERT leaves only this helper, and
    // the calling test goes on.
    void OpenWindow(Api::AnalyticsCategory category) {
        ASSERT_TRUE(RunUntil([] { return TimeValidation::TrustedTime(); }));
        const std::int64_t now = TimeValidation::GetCurrentTimeUtc().UnixMilliseconds();
        TuneFromServer({Api::GameDataAnalytics{category, now, now + 3'600'000}});
    }

    // These settings turn off the analytics file and give the game the receiver's address. The
    // second launch in the first test needs the same ones, so they are kept here.
    const std::vector<std::string> receiverSettings{"--set", "analytics-to-file=false", "--set",
                                                    std::string("analytics=") + Receiver::address};
    Receiver m_receiver;
};

TEST_F(GameReportsTest, ASessionReachesTheReceiverFromItsLoginToItsEnd) {
    InstallWithReceiver();
    ASSERT_TRUE(RunUntilEvent("VriskServerConnectionAttempt", 30));
    // Until the connection attempt, events have to wait: not one request may have arrived.
    EXPECT_THAT(m_receiver.requests, IsEmpty());
    ASSERT_TRUE(ReachMenu() && PressPlay());
    RunSeconds(1);
    // A request is noted as the names of its events with spaces between them, so two spaces mean a
    // batch of three. An ftue event may also travel alone.
    for (const std::string& request : m_receiver.requests)
        EXPECT_TRUE(request == "ftue" || std::ranges::count(request, ' ') == 2) << request;

    const Report login = Received("player_login").at(0);
    EXPECT_THAT(m_receiver.requests, Contains(testing::StartsWith("player_login ")));
    // This looks at the raw text because a decoded Report holds these parts in separate members,
    // which no longer show their order.
    EXPECT_THAT(m_receiver.received[0], testing::ContainsRegex("^..eventName.*eventDetail.*session.*deviceInfo"));
    EXPECT_THAT(Line(login.fields),
                testing::MatchesRegex("session_number=1 os_version=.+ age=18 device_memory_size=.+"));
    EXPECT_EQ(Keys(login.session), "account_id vrisk_server_account_id session_id evtm date client_time gid "
                                   "client_version event_idx environment experiment_group_name experiment_group_id "
                                   "install_date boost_event_id boost_event_title");
    EXPECT_THAT(Line(login.deviceInfo), testing::StartsWith("platform=Android region=gb language="));
    EXPECT_EQ(login["event_idx"], "0");
    // The date has to be the same moment as client_time, only written as text. Deriving it from
    // the report's own number avoids a comparison with a clock that has moved on.
    EXPECT_EQ(login["date"], ToText(DateTime::FromUnixMilliseconds(std::stoll(login["client_time"])).value()));
    EXPECT_NE(login["install_date"], "0");
    EXPECT_THAT(Received("new_player"), SizeIs(1));

    // Start again after the window was closed in the middle of a run.
    std::vector<std::string> arguments = receiverSettings;
    // The same data folder makes this a second start by the same player, not a new installation.
    arguments.insert(arguments.end(), {"--data", DataFolder()});
    Launch(arguments);
    m_receiver.Open();
    ASSERT_TRUE(ReachMenu());
    RunSeconds(1);
    // The receiver still holds what came before the restart, so these lists cover both launches.
    // The interrupted run gets its one run_end, the first session is closed under its old id, and
    // the logins count 1 and 2. The player is still new only once.
    EXPECT_THAT(Received("run_end"), SizeIs(1));
    EXPECT_THAT(ValuesOf(Received("session_ended"), "session_id"), ElementsAre(login["session_id"]));
    EXPECT_THAT(ValuesOf(Received("player_login"), "session_number"), ElementsAre("1", "2"));
    EXPECT_THAT(Received("new_player"), SizeIs(1));
}

TEST_F(GameReportsTest, ByDefaultAReceiverInsideTheProgramTakesAllEvents) {
    // Unlike receiverSettings, this gives no address for the analytics. The missing log of failed
    // events is then the sign that the events were taken.
    ASSERT_TRUE(Install(1, {"--set", "analytics-to-file=false"}));
    RunSeconds(1);
    EXPECT_FALSE(Files::Exists(DataFolder() + "/failed_events.log"));
}

TEST_F(GameReportsTest, AReturnFromTheBackgroundIsANewSessionUnlessAnAdvertWasTheCause) {
    ASSERT_TRUE(Install(1));
    const auto leaveAndReturn = [] {
        World::SetPaused(true);
        World::SetPaused(false);
    };
    const std::string first = Sessions::SessionID();
    leaveAndReturn();
    // The event itself doesn't matter here: it provides a fresh report that carries the current
    // session's id and index.
    Collector::NewPlayerEvent();
    const std::string second = Last(Reports("new_player"))["session_id"];
    EXPECT_NE(second, first);
    // The index starts again with the session, so this early event has 0 or 1 instead of
    // continuing the first session's count.
    EXPECT_LT(std::stoi(Last(Reports("new_player"))["event_idx"]), 2);
    // The number counts launches, not returns from the background, so it stays at 1 although the
    // id has changed.
    EXPECT_EQ(Sessions::SessionNumber(), 1);

    // Pretends that an interstitial is on the screen. The next return must then keep the session's
    // id, as the player left only for the advert.
    QVAdvertisement::Instance().GetAdCallback().FireOnShown(AdProviderType::Stub, AdFormatType::Interstitial);
    leaveAndReturn();
    EXPECT_EQ(Sessions::SessionID(), second);

    const Report state = SdkReports("Attribution.zq_player_state").at(0);
    EXPECT_GT(std::stoi(state["loadingTime"]), 0);
    // The attribution SDK hears of one login, that of the first session; the return that began the
    // second adds none.
    EXPECT_THAT(ValuesOf(SdkReports("Attribution.af_login"), "sessionID"), ElementsAre(first));
}

TEST_F(GameReportsTest, ARunIsToldUnderOneIdFromItsStartToItsEnd) {
    ASSERT_TRUE(Install(1) && PressPlay());
    // Nothing may end the run before the boss has been met, since every report below has to belong
    // to the same run.
    Zolt::Tracker()->SetInvulnerable(true);
    ASSERT_TRUE(FlyUntilEvent("OnSpringStart"));
    RunFrames(5);
    EXPECT_THAT(Reports("run_spring"), IsEmpty()); // sent only after the player's swipes on the spring
    ASSERT_TRUE(FlyUntilEvent("OnSpringEnd"));
    EXPECT_THAT(Reports("run_spring"), SizeIs(1));
    SpringToBoss();
    ASSERT_TRUE(FlyUntilEvent("OnBossBattleStart"));
    // The boss system has to be gone and the jump finished, so that the death below happens in
    // ordinary flight.
    ASSERT_TRUE(FlyUntil([] { return !BossBattleSystem::Instance() && !Zolt::Tracker()->IsSpringJumping(); }, 120));
    // From here on the player must be able to die, which Die() depends on.
    Zolt::Tracker()->SetInvulnerable(false);
    // Raises the statistic directly, so that grizmek_defeated is reported for a known enemy
    // without having to find one on the track.
    PlayerStats::IncreaseEnemyDefeatedStat(int(Enemy::Name::Kreblo), 1);
    ASSERT_TRUE(Die() && Tap("DeclineButton") && RunUntil([] { return !Reports("run_end").empty(); }));

    const std::string id = Reports("run_start").at(0)["race_id"];
    EXPECT_THAT(id, SizeIs(36));
    // Each() also accepts an empty list, so the test asks separately that every one of these
    // events was sent.
    for (const char* name : {"run_spring", "run_boss", "run_death", "run_revive_screen", "grizmek_defeated", "run_end"})
        EXPECT_THAT(ValuesOf(Reports(name), "race_id"), testing::AllOf(testing::Not(IsEmpty()), Each(id))) << name;
    EXPECT_THAT(ValuesOf(Reports("grizmek_defeated"), "enemy"), Contains("Kreblo"));
    const Report end = Reports("run_end").at(0);
    EXPECT_EQ(end["track_section"], "4");
    EXPECT_EQ(end["score"], ToText(ScoreTracker::CurrentScore()));
    // Joining the two fields checks them in one comparison: the last step must have code 350 and
    // belong to this run.
    EXPECT_EQ(Last(Reports("ftue"))["ftue_code"] + Last(Reports("ftue"))["race_id"], "350" + id);
    // The attribution SDK gets the reason in lower case, so it is converted for the comparison
    // below.
    const std::string death = ToLower(Last(Reports("run_death"))["reason"]);

    // Give up the next run.
    ASSERT_TRUE(PassTheAnimals() && Tap("HomeButton") && ReachMenu());
    GemStorage::Instance()->AwardGems(1, "", "", /*sendAnalytics=*/true);
    // Gems given in the menu belong to no run, so the id of the finished run must not linger in
    // this report.
    EXPECT_EQ(Last(Reports("resource_given"))["race_id"], "");
    ASSERT_TRUE(PressPlay());
    MenuTriggers::Instance()->Trigger_QuitMidGame();
    // The second run is given up without a call of Die(), and its end state is still expected to
    // be the first run's reason.
    EXPECT_THAT(ValuesOf(SdkReports("Attribution.zq_pve_runend"), "endState"), ElementsAre(death, death));
    EXPECT_THAT(ValuesOf(Reports("run_end"), "race_id"), ElementsAre(id, testing::Ne(id)));
    // The first run of a new player sets the record, and the run that was given up right after its
    // start doesn't beat it.
    EXPECT_THAT(ValuesOf(Reports("run_end"), "best_score"), ElementsAre("true", "false"));
}

TEST_F(GameReportsTest, AFirstTimeStepIsSentOnceInAPlayersLife) {
    // Counts by code and not by name: the calls below use different names, yet with code 999 they
    // are the same step.
    const auto sent = [] { return std::ranges::count(ValuesOf(Reports("ftue"), "ftue_code"), "999"); };
    LaunchNew(1, {});
    ASSERT_TRUE(RunUntil([] { return Analytics::GetAnalyticsSettings(); }, 30));
    // The first two calls must come before the save is loaded. A step sent that early has to be
    // remembered too, both against an immediate repeat and once the save has arrived.
    ASSERT_FALSE(PropertyStore::IsSaveGameLoaded());
    Collector::FtueEvent("Early", "999", "");
    Collector::FtueEvent("Again", "999", "");
    ASSERT_TRUE(ReachMenu());
    Collector::FtueEvent("Late", "999", "");
    EXPECT_EQ(sent(), 1);

    // Restarts with the same player, so that the memory of the sent step has to come from the
    // save.
    ASSERT_TRUE(ComeBack());
    Collector::FtueEvent("Next day", "999", "");
    EXPECT_EQ(sent(), 1);
}

TEST_F(GameReportsTest, PressesAndOffersAreKeptOnlyInTheirWindowAndGoAtTheNextMode) {
    InstallWithReceiver();
    ASSERT_TRUE(ReachMenu());
    // No window is open for buttons yet, so this press must be dropped. If it were kept, it would
    // stand before press 0 in the list below.
    Collector::ButtonPressedEvent("BeforeTheWindow", true);
    OpenWindow(Api::AnalyticsCategory::UIButton);
    // The names are the numbers 0 to 19, which shows later that no press was lost and that their
    // order was kept.
    for (int i = 0; i < 20; ++i) Collector::ButtonPressedEvent(ToText(i), true);
    OpenWindow(Api::AnalyticsCategory::AdOpportunity);
    // Visiting the store page with both windows open produces the offer that is checked at the
    // end.
    MenuStack::MoveToPage(MenuEnums::menu_store_rings);
    RunSeconds(2);
    MenuStack::MoveToPage(MenuEnums::menu_main);
    RunSeconds(1);
    // Changing pages is not a change of mode, so the presses are still held back.
    EXPECT_THAT(Received("button_pressed"), IsEmpty());

    ASSERT_TRUE(PressPlay());
    RunSeconds(1);
    const std::vector<std::string> presses = ValuesOf(Received("button_pressed"), "name");
    // There may be further presses after these twenty, but with fewer the loop below would read
    // beyond the list, so this has to be an ASSERT.
    ASSERT_GE(presses.size(), 20u);
    for (int i = 0; i < 20; ++i) EXPECT_EQ(presses[i], ToText(i));
    // Sent in threes, twenty presses would fill several requests that begin with this name. A
    // single one shows that they went out together.
    EXPECT_EQ(
        std::ranges::count_if(m_receiver.requests, [](auto& names) { return names.starts_with("button_pressed"); }), 1);
    // This event needs no window of the UIButton category, but it leaves out the presses made
    // above through ButtonPressedEvent.
    EXPECT_THAT(ValuesOf(Received("low_frequency_button_pressed"), "name"), ElementsAre("PlayButton"));

    std::vector<std::string> offers;
    // Other pages may report offers too, so only those of the visited store page are compared.
    for (const Report& offer : Received("ad_opportunity"))
        if (offer["menu"] == "menu_store_rings") offers.push_back(offer["ad_type"] + ": " + offer["reward"]);
    EXPECT_THAT(offers,
                ElementsAre("Rewarded Video: " + StoreContent::FormatIdentifier("Free Rings With Rewarded Video")));
}

TEST_F(GameReportsTest, NoHiddenScreenReportsAnOffer) {
    ASSERT_TRUE(Install(1));
    // The search includes inactive objects, so triggers on closed screens are examined as well.
    // The check after it keeps the test from passing when there are none.
    const auto triggers = Scene::FindAll<AdOpportunityEventTrigger>(Include::Inactive);
    ASSERT_FALSE(triggers.empty());
    for (const Ref<AdOpportunityEventTrigger>& trigger : triggers) {
        const Ref<KanvuRoot> screen = trigger->GetObject().FindAbove<KanvuRoot>();
        // An active trigger needs a KanvuRoot above it that isn't hidden. One without such a root
        // fails too, because nothing could tell whether it is on view.
        EXPECT_FALSE(trigger->Active() && (!screen || screen->IsHidden())) << trigger->Name();
    }
}

TEST_F(GameReportsTest, NothingIsSentBetweenAnOptOutAndANewConsent) {
    InstallWithReceiver();
    ASSERT_TRUE(ReachMenu());
    RunSeconds(1);
    // Requests sent before the opt-out are allowed, so they are removed and the checks below see
    // only what comes after it.
    m_receiver.requests.clear();
    VriskLegalPlugin::Instance()->OnAccessRevoked(/*dueToOptOut=*/true);
    // Nine events would fill three batches of three, enough to be sent at once if access had not
    // been revoked.
    for (int day = 1; day <= 9; ++day) Collector::CalendarCollectEvent("", day);
    // Looks before each frame and stops as soon as access is granted, or after 60 frames. The
    // receiver must stay empty for as long as consent is missing.
    for (int frame = 0; frame < 60 && !VriskLegalPlugin::AccessGranted(); ++frame) {
        EXPECT_THAT(m_receiver.requests, IsEmpty());
        RunFrames(1);
    }

    VriskLegalPlugin::Instance()->OnAccessGranted(/*restrictedAdsMode=*/true);
    RunFrames(5);
    // What was held back goes out in one request, not in batches of three.
    EXPECT_THAT(m_receiver.requests, SizeIs(1));
    std::vector<std::string> days = ValuesOf(Received("calendar_collect"), "day");
    // With fewer than seven days, resize() fills up with empty texts, so a lost event still makes
    // the comparison fail.
    days.resize(7); // ignore later days, whose events may still wait for a full batch
    EXPECT_THAT(days, ElementsAre("1", "2", "3", "4", "5", "6", "7"));
}

TEST_F(GameReportsTest, AWatchedVideoIsToldToBothSdks) {
    // The store takes no requests right after the start, and the reward of the video is paid as a
    // purchase.
    ASSERT_TRUE(Install(1) && RunUntil(&StorePurchases::TakesRequests));
    MenuStack::MoveToPage(MenuEnums::menu_store_rings);
    RunSeconds(1);
    Scene::FindFirst<FreeRingsButtonContent>()->Action_PressWatchAdButton();
    ASSERT_TRUE(RunUntilEvent("OnStorePurchaseCompleted"));

    const std::vector<Report> views = SdkReports("Attribution.af_content_view");
    // The list has to hold exactly one view before its first element is read below.
    ASSERT_THAT(views, SizeIs(1));
    EXPECT_EQ(Line(views[0].fields),
              "adProvider=stub adType=rewardedvideo adLocation=store sessionViewCount=0 af_success=True");

    std::vector<std::string> steps;
    // The SDK's events cover other positions as well, so only the steps of this video are picked.
    for (const Report& event : SdkReports("PublisherEvent"))
        if (event["position"] == "VideoAdForFreeGoldRings") steps.push_back(event["id"]);
    // Two pages offer this video, so each step is reported twice.
    steps.erase(std::ranges::unique(steps).begin(), steps.end());
    // After neighbours are merged, 142 142 144 144 143 143 145 145 becomes these four. They stand
    // in the order in which they happen, which is not that of their numbers.
    EXPECT_THAT(steps, ElementsAre("142", "144", "143", "145"));
    // Doubled braces in the format stand for single ones. With 50 banked rings and 3 star rings
    // the text is [{"id":1,"num":50},{"id":2,"num":3}].
    EXPECT_EQ(Last(SdkReports("PublisherEvent"))["balance"],
              fmt::format(R"([{{"id":1,"num":{}}},{{"id":2,"num":{}}}])", RingStorage::TotalBankedRings(),
                          RingStorage::TotalStarRings()));
}

TEST_F(GameReportsTest, AGiftBeyondTheTuningIsPaidButMarked) {
    ASSERT_TRUE(Install(1));
    const Api::GameDataResourceConstraint atMost100{
        .fieldToCheck = Api::ResourceChangedField::Quantity, .useMaximum = true, .maximumValue = 100};
    // The limit applies to one resource in one event: the quantity of gems in resource_given.
    TuneFromServer({Api::GameDataResourceConstraints{
        Api::ResourceChangedEventName::ResourceGiven,
        std::vector{std::optional(Api::ResourceWithConstraint{ResourceName::Gems, atMost100})}}});
    const int before = GemStorage::TotalCount();
    // Tries both sides of the limit: 101 is above it, while 100 still counts as valid because the
    // maximum itself is allowed.
    for (const auto& [gems, valid] : {std::pair(101, "false"), {100, "true"}}) {
        GemStorage::Instance()->AwardGems(gems, "Gift", "", /*sendAnalytics=*/true);
        EXPECT_EQ(Last(Reports("resource_given"))["is_valid"], valid);
    }
    // Both gifts arrive in full, 101 + 100 = 201. The tuning changes the mark in the report and
    // not the payment.
    EXPECT_EQ(GemStorage::TotalCount(), before + 201);
}

TEST_F(GameReportsTest, AnUpgradeIsReportedWithThePriceThatWasPaid) {
    ASSERT_TRUE(Install(1) && RunUntil(&StorePurchases::TakesRequests));
    const auto stock = StoreContent::StockList();
    const StoreEntry& upgrade = **std::ranges::find_if(stock, [](const StoreEntry* entry) {
        return entry->m_type == StoreEntryType::Upgrade && entry->m_character == "Zolt";
    });
    // The price has to be read before the purchase, because the upgrade raises the level and with
    // it the cost of the next one.
    const int price = StoreUtils::GetItemCost(upgrade);
    // Gives the player at least the price, so that the purchase can't fail for lack of rings.
    RingStorage::AwardRings(price, "", "", /*sendAnalytics=*/false);
    StorePurchases::RequestPurchase(upgrade.m_identifier, StorePurchases::LowCurrencyResponse::Fail, "");
    // If the cost had stayed the same, the checks below couldn't tell the paid price from the new
    // one.
    ASSERT_NE(StoreUtils::GetItemCost(upgrade), price);
    EXPECT_THAT(ValuesOf(Reports("purchase_complete"), "price"), ElementsAre(ToText(price)));
    EXPECT_THAT(ValuesOf(SdkReports("Attribution.af_spent_credits"), "af_price"), ElementsAre(ToText(price)));
}

TEST_F(GameReportsTest, AReportThatFailsCostsOnlyItself) {
    ASSERT_TRUE(Install(1));
    ScoreTracker::Instance()->GetObject().Destroy();
    // Destroy() takes effect with the next frame, unlike DestroyNow() further down, so a frame has
    // to pass before the collector is called.
    RunFrames(1);
    const ExpectedErrors errors;
    // Without the score tracker this report fails with one error. The next call must still send
    // its own report, which the last line of the test confirms.
    Collector::RunEndEvent();
    Collector::RunDeathEvent("Fall");
    EXPECT_THAT(errors.Texts(), SizeIs(1));
    CharacterState::Instance()->GetObject().DestroyNow();
    // Another collector loses an object that it needs. It adds a second error and doesn't stop the
    // test.
    AppsFlyerAnalyticsCollector::ZqPveRunEndEvent("completed", "");
    EXPECT_THAT(errors.Texts(), SizeIs(2));
    EXPECT_THAT(Reports("run_end"), IsEmpty());
    EXPECT_THAT(Reports("run_death"), SizeIs(1));
}

TEST_F(GameReportsTest, ARunStartsAndEndsWithOnlyOneMissionSlot) {
    LaunchNew(1, {});
    // Waits for the missions' bundle and no longer: the number of slots has to change before the
    // menu and the run make use of it.
    ASSERT_TRUE(RunUntil([] {
        return AssetManager::NotNull() && AssetManager::Instance()->IsBundleLoaded(MissionSystem::MissionBundleName);
    }));
    const auto missions = AssetManager::Instance()->LoadAsset<MissionSystemDataSO>("MissionSystemDataSO");
    // Writes the member by its name. A renamed member makes this step fail instead of leaving the
    // test to run with two slots.
    ASSERT_TRUE(NamedMember(*missions, "slotCount").Write(1));

    const ExpectedErrors errors;
    ASSERT_TRUE(ReachMenu() && PressPlay());
    MenuTriggers::Instance()->Trigger_QuitMidGame();
    // The first mission is reported as usual, and the missing second one has empty texts and index
    // 0, so the receiver still gets all the keys.
    EXPECT_THAT(Line(Reports("run_start").at(0).fields),
                HasSubstr("mission_1_index=1 mission_2_id= mission_2_set= mission_2_list= mission_2_index=0"));
    EXPECT_THAT(ValuesOf(Reports("run_end"), "mission_2_complete"), ElementsAre("false"));
    // Each of the two events logs one error about the missing slot but is sent all the same.
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("RunStartEvent()"), HasSubstr("RunEndEvent()")));
}

// The receiver relies on these keys and their order. All values differ, so that the test notices swapped values.
TEST_F(GameReportsTest, EveryEventHasItsKeysAndEachValueItsPlace) {
    ASSERT_TRUE(Install(1) && PressPlay());
    const StoreEntry& entry = *StoreContent::GetStoreEntry("Head Start");
    // These pieces are regular expressions shared by several events. Values that depend on the
    // flight, such as the distance, are given as patterns, and the others as exact text.
    const std::string run = "race_id=.{36} character=Zolt current_distance=[0-9.]+ current_duration=0 "
                            "current_difficulty=IncreasePerLevel ";
    const std::string scored = run + "score=[0-9]+ ", end = " track_section=1 rarity=Common";
    const std::string place = "menu=[a-z_]* dialog= overlay=[A-Za-z_]+(, [A-Za-z_]+)+";
    const std::string item = "item=" + entry.m_identifier + " item_type=PowerUp " + place;
    const std::string mission = "mission_id=a mission_set=b mission_list=c mission_index=1";
    const std::string effect = "event_name=a event_id=b effect=c effect_id=d";
    const std::string advert = "ad_type=Banner ad_provider=a " + place + " reward_type=b reward=c";
    const std::string enemies = "spikes_defeated=0 crabs_defeated=0 snapfins_defeated=0 ";

    std::set<std::string> seen;
    // Takes the event's name from the text before the first colon, so "run_boss: ..." is compared
    // with the latest run_boss report. The expression has to match the whole line, so an extra,
    // missing or moved key fails too. The names are kept in seen for the check of the event table.
    const auto is = [&](const std::string& expected) {
        const Report report = Last(Reports(expected.substr(0, expected.find(':'))));
        seen.insert(report.name);
        EXPECT_THAT(report.name + ": " + Line(report.fields), testing::MatchesRegex(expected));
    };
    // clang-format off: keep each call and its expected report together
    Collector::RunStartEvent();
    is("run_start: race_id=.{36} character=Zolt base_multiplier=1 booster_slot_1=None booster_slot_2=None "
       "booster_slot_3=None upgrade_x2_multiplier=0 upgrade_shield=0 upgrade_vrisk_boost=0 upgrade_magnet=0 "
       "upgrade_head_start=0 mission_1_id=.+ mission_1_set=Beginner mission_1_list=A mission_1_index=1 "
       "mission_2_id=.+ mission_2_set=Beginner mission_2_list=B mission_2_index=1 zone=[A-Za-z]+ rarity=Common");
    Collector::RunHeadStartEvent();
    is("run_head_start: " + scored + "head_start_quantity_used=0 head_start_quantity_total=[0-9] type= rarity=Common");
    Collector::PowerUpCollectedEvent("a");
    is("power_up_collected: " + scored + "power_up_type=a" + end);
    Collector::RunSpringEvent("a", "b");
    is("run_spring: " + scored + "spring_type=a new_zone=b rings_banked=0 banking_multiplier=[01] " + enemies +
       "event_collectibles_collected=0" + end + " vrisk_active=false vrisk_bar_percent=0 mana_collected=0 "
       "incremental_mana_collected=0 dance_moves_attempted=0 dance_moves_completed=0");
    Collector::RunBossEvent("a");
    is("run_boss: " + scored + "boss_name= boss_step=a" + end);
    Collector::RunDeathEvent("a");
    is("run_death: " + scored + "reason=a zone=[A-Za-z]+" + end);
    Collector::RunReviveScreenEvent(true, "a", 7);
    is("run_revive_screen: " + scored + "revive_used=0 revive_type_used=a revive_cost=7 zone=[A-Za-z]+ "
       "ad_button_shown=true" + end);
    Collector::RunEndEvent();
    is("run_end: " + run + "base_multiplier=1 " + enemies + "score=[0-9]+ revive_used=0 max_multiplier=[01] "
       "best_score=true gold_rings_banked=0 prismor_rings_collected=0 gold_rings_collected=0 vriskes_used=0 "
       "power_ups_collected=0 zone=[A-Za-z]+ mission_1_complete=false mission_2_complete=false "
       "leaderboard_position=[0-9]+ zones_travelled=[12]" + end);
    Collector::AnimalCollectedEvent("a", 1, 2);
    is("animal_collected: race_id=.{36} animal=a count=1 total=2" + end);
    Collector::GrizmekDefeatedEvent("a", 1);
    is("grizmek_defeated: race_id=.{36} enemy=a count=1");

    // A positive change becomes resource_given. The total comes before the change in the call, so
    // 1 is total_quantity and 2 is quantity.
    Collector::ResourceChanged(ResourceName::Card, "a", "b", "c", 1, 2, "d", "e");
    is("resource_given: resource=e resource_type=a quantity=2 reason=b store_id=c total_quantity=1 " + place +
       " rarity=d race_id=.{36} is_valid=true");
    // A negative change becomes resource_used, and the sign is dropped: -2 is reported as
    // quantity=2.
    Collector::ResourceChanged(ResourceName::Prismors, "a", "b", "c", 1, -2);
    is("resource_used: resource=Prismor Rings resource_type=a quantity=2 reason=b store_id=c total_quantity=1 " +
       place + " rarity= race_id=.{36} is_valid=true");
    Collector::PurchaseCompleteEvent(entry.m_identifier, entry.TypeName(), "a", 1, true);
    is("purchase_complete: " + item + " auto_iap=true currency=a price=1");
    Collector::PurchaseFailedEvent(entry.m_identifier, entry.TypeName(), "a", StoreUtils::GetItemCost(entry), "b", false);
    is("purchase_failed: " + item + " auto_iap=false currency=a price=" + ToText(StoreUtils::GetItemCost(entry)) + " reason=b");
    Collector::BundleReceivedEvent("a", "b");
    is("bundle_received: bundle_id=a reason=b");
    Collector::WheelSpinEvent(entry.m_identifier, 1, "a");
    is("wheel_spin: prize_won=" + entry.m_identifier + " spins_total=0 currency=a price=1");
    Collector::CalendarCollectEvent("a", 1);
    is("calendar_collect: day=1 prize_won=a");

    Collector::NewMissionEvent("a", "b", "c", 1);
    is("new_mission: " + mission);
    Collector::MissionCompleteEvent("a", "b", "c", 1, true);
    is("mission_complete: " + mission + " skipped=true");
    // The arguments don't follow the order of the keys: the 2 after the mission's index is the
    // xp_gain, which the report puts last.
    Collector::MissionCollectEvent("a", "b", "c", 1, 2, "d", 3, "e", 4);
    is("mission_collect: " + mission + " resource=d quantity=3 resource_2=e quantity_2=4 xp_gain=2");
    // The numbers 1 to 6 show where each argument goes: 1 is the price in the currency and comes
    // last, while 2 is the level.
    Collector::UpgradeCharacterEvent("Zolt", "Common", "a", "b", 1, 2, 3, 4, 5, 6);
    is("upgrade_character: character=Zolt upgrade_type=b upgrade_level=2 currency=a xp_gain=3 card_price=4 "
       "korvex_gain=5 gem_gain=6 rarity=Common currency_price=1");
    Collector::UnlockCharacterEvent("Zolt", "Common", "a");
    is("unlock_character: character=Zolt reason=a rarity=Common");
    Collector::CharacterSelectedEvent("a", "Zolt", "Common", true);
    is("character_selected: select_screen=a character=Zolt rarity=Common unlock_status=true");
    Collector::MainMenuCharacterImpressionEvent("Zolt", "Common");
    is("main_menu_character_impression: character=Zolt rarity=Common");
    Collector::BuilderPinCompletedEvent("a", TrackZone::Beach);
    is("builder_pin_completed: builder_pin_id=a zone=Beach");
    Collector::DailyCollectibleCompleteEvent(1, "a", "b", "c", 2, 3, 4, "d");
    is("daily_collectible_complete: reward_schedule_entry=1 store_id=a event_id=b event_name=c collectibles_total=2 "
       "collectibles_event_total=3 times_rewarded=4 reason=d");
    Collector::DailyCollectiblePickedUpEvent("a", "b");
    is("daily_collectible_picked_up: event_id=a collectible_name=b");
    Collector::NewPlayerEvent();
    is("new_player: ");
    // A quote and a line break need escaping in JSON, and have to come back unchanged.
    Collector::UpdateEvent("a\"\n");
    is("update: old_version=a\"\n new_version=" + std::string(VersionIdentifiers::Version));

    Collector::VriskServerLoginEvent("a", "b", true);
    is("server_login: connection_error=b social_account_id= social_account_platform=a different_account_to_stored_local=true");
    Collector::VriskServerGatekeeperConnection("a", "b");
    is("server_gatekeeper: game_server_url=b error=a");
    Collector::VriskServerErrorEvent("a", "b", "c");
    is("server_error: error=b status=a severity=c");
    Collector::NewEventEvent("a", 1);
    is("new_event: event_id=a event_duration=1");
    // This start time doesn't fit in 32 bits, so a narrower type on its way would change the
    // digits.
    Collector::VriskServerEventEntered("a", "b", 63713433600000);
    is("event_entered: event_name=a event_id=b event_start=63713433600000");
    Collector::VriskServerEventEffectComplete("a", "b", "c", "d");
    is("effect_complete: " + effect);
    Collector::VriskServerEventComplete("a", "b");
    is("event_complete: event_name=a event_id=b");
    // The goal is the only fraction here and has to keep its .5. The method "race" is not an
    // argument: it comes from the function that is called.
    Collector::VriskServerEventEffectProgressRace(1.5, 2, 3, 4, "a", "b", "c", "d");
    is("effect_progress: " + effect + " progress=2 new_total=4 goal=1.5 step=3 method=race method_id=.{36}");
    Collector::ServerInterstitialShownEvent("a");
    is("server_interstitial_shown: name=a");

    Collector::LowFrequencyButtonPressedEvent("a", false);
    is("low_frequency_button_pressed: name=a enabled=false " + place);
    Collector::AdWatchedEvent("a", AdFormatType::Banner, "b", "c");
    is("ad_watched: " + advert);
    Collector::AdFailedEvent("a", AdFormatType::Banner, "b", "c", "d", "e");
    is("ad_failed: " + advert + " ad_failed_code=d ad_failed_reason=e");
    Collector::NewsfeedOpenEvent("a", 1, true, false, "b");
    is("newsfeed_open: primary_news=a articles_available=1 alert_state=true ticker_text_state=false ticker_text_dialog=b");
    Collector::FtueEvent("a", "b", "c", 1);
    is("ftue: ftue_phase=c ftue_step=a ftue_code=b race_id= current_distance=[0-9.]+ slowdown_percent=1");
    Collector::NewAgeGateDataEvent("a", 2);
    is("new_age_gate_data: dialog_displayed_times=2 dialog_option=a time_played_total=[0-9]+");
    // The report gives the time in milliseconds, so two seconds after the epoch become 2000.
    Collector::NotificationSentEvent(1, "a", DateTime::UnixEpoch().AddSeconds(2), "b", "c");
    is("notification_sent: priority=1 name=a scheduled_time=2000 group=b type=c");
    Collector::SessionEndedEvent(7);
    is("session_ended: session_number=1 session_length=7");
    Collector::LoadingTimeEvent("a", 1);
    is("loading_time: time=1 type=a");
    // clang-format on

    std::vector<std::string_view> others;
    // Gathers the rows of the table that had no call above. A new event makes the test fail until
    // it is either checked here or added to the list of exceptions.
    for (const EventRow& row : EventTable::Rows())
        if (!seen.contains(std::string(row.name))) others.push_back(row.name);
    EXPECT_THAT(others, ElementsAre("button_pressed", "ad_opportunity", "player_login", "daily_challenge_complete",
                                    "game_event_end"));

    // Alternates between two events 300 times, and each pass has a counter of its own. With three
    // events to a batch, 300 / 3 = 100 passes send one and may allocate. Events left waiting from
    // before shift which passes these are, but not how many.
    int allocating = 0;
    for (int i = 0; i < 300; ++i) {
        const AllocationCounter allocations;
        if (i % 2) Collector::RunBossEvent("TransitionToVulnerable");
        else Collector::ResourceChanged(ResourceName::Prismors, "Currency", "CollectedInRun", "", i, 1);
        allocating += allocations.Count() > 0;
    }
    EXPECT_EQ(allocating, 100) << "only sending a batch of three events may allocate memory";
}

}
