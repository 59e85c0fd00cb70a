/*
 * Tests the life of live events: how they arrive from the server, follow the clock, keep their
 * progress in the save, and share asset bundles. A test usually sets the server's list, boots or
 * logs in so that the game receives it, and compares the events as text, such as "hunt Ongoing
 * 7/20". Two stores matter throughout: the save holds the progress, while a cache file holds the
 * server's messages, and an event needs both to continue offline. Errors are captured where a test
 * provokes them, so that their number can be checked too.
 */
#include "common/bundles/AssetManager.h"
#include "common/bundles/FileDownloader.h"
#include "common/bundles/Hosts.h"
#include "common/localisation/StringTable.h"
#include "common/messages/schema/MenuEffectMessages.h"
#include "common/saves/PropertyStore.h"
#include "core/json/JSONRecord.h"
#include "engine/io/BackgroundWriter.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/ui/Text.h"
#include "progress/liveevents/EventStorage.h"
#include "progress/liveevents/LiveEventsTest.h"
#include "progress/liveevents/effects/store/EventEffectStoreItemModifier.h"
#include "progress/tutorial/FTUEManager.h"

namespace {

using testing::Contains, testing::Each, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::Not;
using ZoltVrisk::Server::EventStorage;

// An effect that can keep its event in one status, and that can throw.
struct Gate : EventEffect {
    // With `holds` empty, the comparison is true for every status, so the gate is open.
    bool CanEventProgressToNextState(EventStatus current, EventStatus) const override { return current != holds; }
    void OnParentEventAction(Event&, Event::EventActions) override {
        if (fails) throw std::logic_error("a failing effect");
    }

    std::optional<EventStatus> holds;
    bool fails = false;
};

// An effect that reports news whenever it is asked.
struct Restless : EventEffect {
    bool CanEventProgressToNextState(EventStatus, EventStatus) const override {
        // The method is const, hence the cast. The news arrives while the manager is still asking,
        // so without a limit on the manager's side this could go on forever.
        const_cast<Restless*>(this)->NotifyEffectUpdate();
        return false;
    }
};

struct FailingListener : Tracked {
    void Fail(const Event&, Event::EventActions) { throw std::logic_error("a failing listener"); }
};

class EventManagerTest : public LiveEventsTest {
protected:
    static std::string Saved() { return PropertyStore::GetActiveProperties().GetString(EventStorage::property); }
    // Leaves a running hunt with 7 of 20 tokens, the starting point of the tests about kept
    // progress.
    void StartHunt() {
        List({Hunt()});
        BootToEvents();
        Collect(7);
        RunSeconds(0.2);
    }

    // Replaces the bundles on the content network. Each has one asset, of the given class.
    void Publish(const std::map<std::string, std::string>& bundles) {
        AssetBundleCatalogue::SerializableAssetBundleCatalogue catalogue;
        std::map<std::string, std::string> files;
        for (const auto& [name, type] : bundles) {
            files[name] =
                EncodeBundle({name, {{BundleEntry::Kind::Asset, name, name, type, EncodeAuthored(Authored::Map({}))}}});
            catalogue.m_bundleInfo.push_back({.name = name,
                                              .filename = name,
                                              .hash = Crypto::Md5Hex(files[name]),
                                              .assetList = {{name, name}},
                                              .m_bundleType = AssetBundleInfo::AssetBundleType::External});
        }
        // The catalogue is served like a bundle, under its own name, so it has to be written after
        // the loop has filled it.
        files["external_catalogue"] = JSONRecord::Write(catalogue);
        // The handler has its own copy of the files, since it is called after this method has
        // returned. It finds a file by the part of the address behind the last slash.
        AnswerLocally(FileDownloader::GetCdnExternalAssetBundlesURL(), [files](const LocalRequest& request) {
            return HttpResponse{.code = 200, .body = files.at(request.address.substr(request.address.rfind('/') + 1))};
        });
    }
    static EventPlan WithBundle(std::string id, std::string bundle) {
        return {.id = id, .effects = {GameServerAPI::EventEffectContentSet{""}}, .bundle = bundle};
    }
    static bool IsLoaded(std::string_view bundle) { return AssetManager::Instance()->IsBundleLoaded(bundle); }
};

TEST_F(EventManagerTest, ANewPlayerSeesNoEventBeforeHisFirstRuns) {
    List({Plain("sale")});
    Launch({"--set", "skip-tutorial=false"});
    Connect(/*online=*/true);
    RunSeconds(20);
    // Proves that the server's list has arrived. Otherwise, an empty list of events would also
    // pass if the login had failed.
    ASSERT_TRUE(EventManager::Instance()->ReceivedNetworkData());
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(EventManagerTest, AnEventFollowsItsSchedule) {
    EventPlan later = Hunt("later");
    later.startsIn = 8 * day;
    later.endsIn = 9 * day;
    List({Hunt(), later});
    BootToEvents();
    std::vector<double> times;
    for (const EventLog::Entry& entry : m_events->Entries())
        if (entry.name == "EventAction") times.push_back(entry.time);
    ASSERT_EQ(times.size(), 4u); // both events are initialised, and `hunt` changes its status twice
    EXPECT_THAT(times, Each(times[0]));

    // From here on, the clock alone must drive the schedule. `later` runs from day 8 to day 9, so
    // it still waits after 7 days, starts after 8 and is gone after 9, while `hunt` ends within
    // the first 7.
    Connect(/*online=*/false);
    Collect(7);
    EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 7/20", "later Scheduled 7/20"));
    Pass(7 * day);
    EXPECT_THAT(Events(), ElementsAre("later Scheduled 7/20"));
    Pass(day);
    EXPECT_THAT(Events(), ElementsAre("later Ongoing 7/20"));
    Pass(day);
    EXPECT_THAT(Events(), IsEmpty());
    EXPECT_EQ(Saved(), R"({"m_serialisedEvents":[]})");
}

TEST_F(EventManagerTest, AHeldEventIsAskedAgainAndDoesNotSaveMeanwhile) {
    BootToEvents();
    HandMadeEvent made({.id = "held", .endsIn = hour});
    Gate& gate = made.AddEffect<Gate>();
    gate.holds = EventStatus::Ongoing;
    const Ref<Event> event = made.Start();
    RunSeconds(0.2);
    // The event ends in an hour, but its next sync is due after half of that.
    EXPECT_NEAR((event->NextSyncTime() - DateTime::UtcNow()).TotalMinutes(), 30, 0.1);

    // The event is now due to end, but the gate keeps it Ongoing. The log is cleared after the
    // jump, so that only save requests from the waiting time count.
    Pass(hour);
    m_events->Clear();
    RunSeconds(5);
    EXPECT_FALSE(m_events->Has("OnGameDataSaveRequest"));
    // Holding Ongoing first shows that the event stays. Holding Ended then lets it take one step
    // and stop there. Each wait is a little over a second, which must be enough for the manager to
    // ask the effect again.
    for (const auto status : {EventStatus::Ongoing, EventStatus::Ended}) {
        gate.holds = status;
        RunSeconds(1.2);
        EXPECT_EQ(event->Status(), status);
    }
    gate.holds = {};
    RunSeconds(1.3);
    // The reference turns false once the event is destroyed.
    EXPECT_FALSE(event);
}

TEST_F(EventManagerTest, OneThatMustBeOnlineWaitsForATrustedClock) {
    BootToEvents();
    // Without trust in the clock, only the event that has to be online for its start is held back.
    // The other one starts by the same clock.
    TimeValidation::SetTrustedTime(false);
    GameServerAPI::Event message = Plain("online").Message();
    message.onlineMode = GameServerAPI::EventOnlineMode::OnlineToStart;
    ListEvents({message, Plain("offline").Message()});
    RunSeconds(2);
    EXPECT_THAT(Events(), ElementsAre("online Scheduled", "offline Ongoing"));
    TimeValidation::SetTrustedTime(true);
    // The short wait shows that the event reacts to the return of trust at once, and not at some
    // later sync.
    RunSeconds(0.15);
    EXPECT_THAT(Events(), Contains("online Ongoing"));
}

TEST_F(EventManagerTest, OfTwoEffectsTheFirstCountsAndTheOtherIsReported) {
    BootToEvents();
    for (const char* id : {"first", "second"}) StartEvent(Plain(id));
    using Modifier = ZoltVrisk::Server::EventEffectStoreItemModifier;
    const ExpectedErrors errors;
    // The same lookup runs twice. Both calls return the effect of the event that was started
    // first, but only the second, with the default options, reports that there is another.
    EXPECT_EQ(EventManager::GetEffectOfType<Modifier>({.errorIfMoreThanOne = false})->EventID(), "first");
    EXPECT_THAT(errors.Texts(), IsEmpty());
    EXPECT_EQ(EventManager::GetEffectOfType<Modifier>()->EventID(), "first");
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("type ZoltVrisk.Server.EventEffectStoreItemModifier found.")));
}

TEST_F(EventManagerTest, FailingEffectsAndListenersStopNobody) {
    BootToEvents();
    FailingListener listener;
    // With the highest priority, this listener throws before the others get their turn, so they
    // are reached only if the dispatcher carries on after an exception.
    EventDispatch::RegisterInterest("EventAction", &listener, &FailingListener::Fail, EventDispatch::Priority::Highest);
    const ExpectedErrors errors;
    HandMadeEvent made({.id = "failing", .endsIn = hour});
    made.AddEffect<Gate>().fails = true;
    made.Start();
    StartEvent(Hunt());
    Collect(1);
    Pass(hour);
    // The failing event has ended on time, and the hunt has counted and saved its token, although
    // an effect and a listener threw along the way.
    EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 1/20"));
    EXPECT_THAT(Saved(), HasSubstr("hunt"));
    EXPECT_THAT(errors.Texts(), Each(HasSubstr("a failing")));

    HandMadeEvent restless({.id = "restless", .endsIn = 1});
    restless.AddEffect<Restless>();
    restless.Start();
    // The event is due to end after one second. Only then is its effect asked, and its news asks
    // again, until the manager stops at its limit of 5 and logs an error.
    RunSeconds(2.5);
    EXPECT_THAT(errors.Texts(), Contains(HasSubstr("limit (5)")));
}

TEST_F(EventManagerTest, ProgressSurvivesAKillAndDaysWithoutANetwork) {
    StartHunt();
    Kill();
    BootToEvents(/*online=*/false);
    EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 7/20"));
    Collect(2);
    Pass(3 * day);

    // Without its cached message, the event can't run, but its progress is kept.
    Quit();
    // An opening brace alone is not valid JSON, so the cached message can't be read.
    Files::Write(Folders::Data() + "/VriskEvents_NetworkData.txt", "{").value();
    BootToEvents(/*online=*/false);
    EXPECT_THAT(Events(), IsEmpty());
    // Saves while the hunt is not running. This must carry its unused progress along instead of
    // writing an empty list, or the login below would start the hunt at 0.
    PropertyStore::SaveImmediate();
    Connect(/*online=*/true);
    LogIn();
    EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 9/20"));
}

TEST_F(EventManagerTest, ACacheThatCannotBeWrittenIsTriedAgain) {
    StartHunt();
    const std::string cache = Paths::Join(Folders::Data(), EventStorage::fileName);
    Files::Delete(cache).value();
    // A folder with the name of the cache file makes each attempt to write the file fail.
    Files::CreateFolder(cache).value();
    List({Hunt(), Plain("sale")});
    LogIn();
    // The failing write must be over before the folder goes. If it were still queued, it could
    // succeed at the first attempt, and the test would show nothing.
    BackgroundWriter::Finish();
    Files::DeleteFolder(cache).value();
    PropertyStore::SaveImmediate();
    EXPECT_THAT(Files::ReadText(cache).value_or(""), HasSubstr("sale"));
}

// The JSON of a login can't contain an article's content, so that must come from the cache file.
TEST_F(EventManagerTest, AnArticlesContentComesThroughTheCacheFile) {
    BootToEvents();
    const GameServerAPI::EventEffectNewsfeedArticle article{
        .articleType = GameServerAPI::NewsfeedArticle::GenericAnnouncement,
        .genericAnnouncement = {{"NEW_CONTENT_TITLE", "XP_TOOLTIP_DESC_01"}}};
    ListEvents({EventPlan{"news", {article}}.Message()});
    RunSeconds(2);
    Quit();

    // Offline, the server can't send the article again, so the page depends on what the last
    // session has stored.
    BootToEvents(/*online=*/false);
    ASSERT_TRUE(Tap("NewsButton") && ReachPage(MenuEnums::menu_newsfeed));
    // The article carries the key of a text, and the page must show the localised text behind it.
    const std::string_view body = StringTable::GetString("XP_TOOLTIP_DESC_01"_text);
    EXPECT_TRUE(std::ranges::any_of(Scene::FindAll<Text>(), [&](Ref<Text> text) { return text->GetText() == body; }));
}

TEST_F(EventManagerTest, ProgressSurvivesAClockThatJumps) {
    StartHunt();
    const std::vector<std::string> untrusted{"--set", "time-host="};
    for (const double days : {400, -400}) {
        SCOPED_TRACE(days);
        // Sets the clock to the given number of days from the day after the first start. The game
        // has to be closed first, so that the next boot begins with the new time. The parameter
        // hides the `days` of the loop, so `setClock(0)` undoes the jump.
        const auto setClock = [&](double days) {
            Quit();
            SettingBase::SetByName("now", ToText(FirstStart().AddDays(1 + days), {"yyyy-MM-ddTHH:mm'Z'"})).value();
        };
        setClock(days);
        BootToEvents(/*online=*/false, untrusted);
        // 400 days ahead, the hunt is long over, so it is not running. 400 days back, it stays. In
        // both cases its progress must still be there when the clock is right again.
        EXPECT_EQ(Events().size(), days < 0 ? 1u : 0u);
        setClock(0);
        BootToEvents(/*online=*/true, untrusted);
        EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 7/20"));
    }
}

TEST_F(EventManagerTest, OnlyWhatNoLoginListsIsPurged) {
    EventPlan endless = Hunt();
    // Without an end, the hunt outlasts the 68 days that pass in this test.
    endless.endsIn = {};
    List({endless, Plain("forgotten")});
    BootToEvents();
    Collect(7);
    Pass(61 * day);
    // Takes `forgotten`, which was listed last, off the server's list. The hunt stays listed, and
    // so keeps its progress.
    m_listed.pop_back();
    BootToEvents();
    EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 7/20"));
    Pass(7 * day); // the save keeps a closed event for another week, in case the server lists it again
    LogIn();
    EXPECT_THAT(Saved(), Not(HasSubstr("forgotten")));
}

TEST_F(EventManagerTest, TheServerMayChangeTheEffectsOfARunningEvent) {
    const auto effects = [] {
        std::vector<std::string> names;
        for (const auto& effect : EventManager::GetEvent("hunt")->GetAllEffects())
            names.push_back(effect->FullClassName());
        return names;
    };
    EventPlan plan = Hunt();
    plan.effects.push_back(GameServerAPI::EventEffectStorePromotionX2{3});
    List({plan});
    BootToEvents();
    Collect(7);

    // Replace an effect while the game is closed. The new effect has the instance id of the old one.
    plan.effects = {GameServerAPI::EventEffectTrackCollection{30, 100, 200}, GameServerAPI::EventEffectContentSet{""}};
    List({plan});
    // An instance id is the name of the type followed by a number, so
    // "EventEffectStorePromotionX20" is PromotionX2 and 0. The search text includes the 0, so that
    // the type itself stays ContentSet and only the id is changed.
    m_listed[0] = ReplaceAll(m_listed[0], "EventEffectContentSet0", "EventEffectStorePromotionX20");
    BootToEvents();
    // The goal is the new one of 30, but the 7 tokens are kept.
    EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 7/30"));
    EXPECT_THAT(effects(), Contains("ZoltVrisk.Server.EventEffectContentSet"));

    // Change the effect back while the game runs.
    plan.effects[1] = GameServerAPI::EventEffectStorePromotionX2{3};
    List({plan});
    // Repeated logins must neither add the effects again nor reset the count. The exact list below
    // would show a duplicate.
    for (int logins = 0; logins < 20; ++logins) LogIn();
    EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 7/30"));
    EXPECT_THAT(effects(), ElementsAre(HasSubstr("TrackCollection"), HasSubstr("PromotionX2")));

    List({});
    LogIn();
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(EventManagerTest, AnotherSaveBringsItsOwnProgress) {
    StartHunt();
    const std::string seven = PropertyStore::GetSaveContentsString();
    // The running hunt is now at 12. Loading the older save must bring back its 7, and not keep
    // the higher count.
    Collect(5);
    RunSeconds(0.2);
    ASSERT_TRUE(PropertyStore::ProcessSaveString(seven));
    RunSeconds(1);
    EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 7/20"));
}

TEST_F(EventManagerTest, ALoginAfterACachedCatalogueSetsAllUpAgain) {
    StartHunt();
    {
        const ExpectedErrors errors;
        Launch();
        Connect(/*online=*/false);
        // Keeps the handler of the content network, to put it back after the boot. While it
        // answers 503, the game has to make do with the catalogue that it has cached.
        const LocalAnswer network = FindLocalAnswer(Hosts::localContentNetwork);
        AnswerLocally(Hosts::localContentNetwork, [](const LocalRequest&) { return HttpResponse{.code = 503}; });
        ReachEvents();
        AnswerLocally(Hosts::localContentNetwork, network);
    }
    Collect(1);
    Connect(/*online=*/true);
    // Clears the log, so that the Destroyed below can only come from this login. The event is
    // taken down and made anew, and still has its 8 tokens.
    m_events->Clear();
    LogIn();
    EXPECT_THAT(m_events->Lines({"EventAction"}), Contains(HasSubstr("Destroyed")));
    EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 8/20"));
}

TEST_F(EventManagerTest, ABrokenEventIsRefusedAloneWithOneError) {
    StartHunt();
    // Empties the catalogue, so that the bundle "lost" can't be found in it.
    Publish({});
    const std::string hunt = m_listed[0];
    List({Plain("broken")});
    const std::string other = m_listed[0];
    const struct {
        std::string json;
        const char* error;
    } cases[] = {
        {ReplaceAll(other, "-1280505568", "5"), "integrity"},
        // This id belongs to a message that is not an effect.
        {ReplaceAll(other, "-1280505568", "-1231504250"), "Unable to instantiate"},
        {ReplaceAll(other, "EventStart", "EventEnd"), "already finished"},
        {ReplaceAll(other, R"("EventId")", R"("AssetBundle":"lost","EventId")"), "no event bundle lost"},
        {ReplaceAll(other, R"("EventId")", R"("AssetBundle":"common","EventId")"), "no event bundle common"},
    };
    for (const auto& [json, error] : cases) {
        const ExpectedErrors errors;
        // The broken event comes first, so the hunt behind it is reached only if the refusal does
        // not end the reading of the list.
        m_listed = {json, hunt};
        LogIn();
        // Leaves more than a minute for another attempt, which must not report the same error
        // again.
        RunSeconds(65);
        EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr(error)));
        EXPECT_THAT(Events(), Contains("hunt Ongoing 7/20"));
        EXPECT_FALSE(EventManager::GetEvent("broken"));
    }

    // A broken update leaves an event as it was, also after a restart.
    const ExpectedErrors errors;
    // Spoils the hunt's own message this time. The event must go on with the message from before,
    // and the boot shows that the broken one has not replaced it in the cache.
    m_listed = {ReplaceAll(hunt, "Schedule", "Other")};
    BootToEvents();
    EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 7/20"));
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("integrity")));
}

TEST_F(EventManagerTest, ASavedEventThatCannotBeRestoredStartsAnew) {
    StartHunt();
    // Both cases start from this copy, because the first one leaves the hunt at 0 in the save.
    const std::string progress = Saved();
    // The first case raises a version number in the saved text from 4.18.0 to 99.0.0, and the
    // second puts a stray quote in place of a key. Either way, there is one error, and the hunt
    // begins again at 0 of 20.
    for (const auto& [sound, broken] : {std::pair("4.18.0", "99.0.0"), {"m_status", "\\\""}}) {
        const ExpectedErrors errors;
        PropertyStore::Store(EventStorage::property, ReplaceAll(progress, sound, broken));
        ASSERT_TRUE(PropertyStore::ProcessSaveString(PropertyStore::GetSaveContentsString()));
        RunSeconds(1);
        EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("Failed to")));
        EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 0/20"));
    }
}

TEST_F(EventManagerTest, EventsThatAnOlderSaveKeepsApartAreReadOnce) {
    StartHunt();
    // Moves the progress to the property in which an older save has it.
    PropertyStore::Store("SeenEvents", Saved());
    PropertyStore::Store(EventStorage::property, "");
    ASSERT_TRUE(PropertyStore::ProcessSaveString(PropertyStore::GetSaveContentsString()));
    RunSeconds(1);
    EXPECT_THAT(Events(), ElementsAre("hunt Ongoing 7/20"));
    // Once read, the old property has to go with the next save. Otherwise, a later start could
    // read the outdated progress again.
    PropertyStore::SaveImmediate();
    EXPECT_FALSE(PropertyStore::GetActiveProperties().DoesPropertyExist("SeenEvents"));
}

TEST_F(EventManagerTest, ABundleIsSharedAndGoesWithItsLastHolder) {
    BootToEvents();
    Publish({{"shared", "EventData"}}); // the game has already fetched a catalogue without this bundle
    List({WithBundle("first", "shared"), WithBundle("second", "shared")});
    LogIn();
    ASSERT_THAT(Events(), ElementsAre("first Ongoing", "second Ongoing"));
    const EventEffect& effect = *EventManager::GetEvent("first")->GetAllEffects()[0];
    // Holds the bundle as an open dialog would, independently of the events. `data` is a plain
    // reference, which does not keep the bundle loaded.
    EventBundleHold dialog = effect.BundleHold();
    const Ref<const EventData> data = effect.AssetBundleData();

    // A new catalogue must not remove a bundle that is in use.
    Publish({{"shared", "EventData"}, {"newer", "EventData"}});
    List({WithBundle("first", "newer"), WithBundle("second", "shared")});
    LogIn();
    LogIn();
    EXPECT_EQ(EventManager::GetEvent("first")->AssetBundleIdentifier(), "newer");
    // Both events go. "newer" has lost its last holder and is unloaded, but "shared" stays, with
    // its data, until `dialog` lets go of it.
    List({});
    LogIn();
    EXPECT_FALSE(IsLoaded("newer"));
    EXPECT_TRUE(data);
    dialog = {};
    EXPECT_FALSE(IsLoaded("shared"));
}

TEST_F(EventManagerTest, NoLoadIsLeftBehindAndALateBundleIsFound) {
    BootToEvents();
    Publish({{"wrong", "TextAsset"}, {"slow", "EventData"}});
    const ExpectedErrors errors;
    // "wrong" has a bundle whose asset is not of the class EventData, and the bundle of "late" is
    // not in the catalogue yet. Each causes one error.
    List({WithBundle("wrong", "wrong"), WithBundle("late", "late")});
    LogIn();
    EXPECT_FALSE(IsLoaded("wrong"));

    StartEvent(WithBundle("short", "slow"));
    RemoveEvent("short");
    // Makes sure that the event was removed in the middle of the load. The bundle then arrives
    // with nobody to hold it, and must not stay.
    ASSERT_TRUE(AssetManager::Instance()->IsBundleLoading("slow"));
    RunSeconds(1);
    EXPECT_FALSE(IsLoaded("slow"));

    Publish({{"wrong", "TextAsset"}, {"late", "EventData"}});
    // No login happens here: the waiting events look for their bundles again by themselves within
    // a minute. "late" finds its bundle and starts, while "wrong" goes on waiting without a third
    // error.
    RunSeconds(60);
    EXPECT_THAT(Events(), ElementsAre("wrong waits", "late Ongoing"));
    EXPECT_EQ(errors.Texts().size(), 2u) << testing::PrintToString(errors.Texts());
}

}
