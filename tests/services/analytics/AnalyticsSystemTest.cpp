/*
 * Drives the analytics system from the push of an event to the request that carries it, with a
 * local receiver in place of the server. Events enter through the static calls of Analytics, leave
 * in batches while frames run, and are recorded by the Receiver as one string of names for each
 * request. Settings reads its switches live, so a test can withdraw consent or collection in the
 * middle of a session. Start() plays a restart, in which events that are still held pass through
 * files in the data folder.
 */
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "services/analytics/Receiver.h"
#include "services/analytics/library/Analytics.h"
#include "support/CoreTest.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Switches {
    std::string address = Receiver::address;
    bool sendData = true, sending = true, collecting = true, quitting = false, keepsIndex = false;
};

// Keeps a reference to the Switches, not a copy, so a change takes effect at the next question
// without a new Initialise. The Switches must outlive the analytics system that owns these
// settings.
struct Settings : IAnalyticsSettings {
    explicit Settings(const Switches& switches) : is(switches) {}
    std::string_view GameID() const override { return "game"; }
    std::string_view Environment() const override { return "test"; }
    std::string_view ServerBaseURL() const override { return is.address; }
    bool SendData() const override { return is.sendData; }
    // Three events fill a batch: of five pushed events, three are sent and two go on waiting.
    int MaxQueueLength() const override { return 3; }
    // Three more attempts follow the first post, so a refused batch is posted four times before it
    // goes into failed_events.log.
    int MaxSendAttempts() const override { return 3; }
    bool PersistentEventIndex() const override { return is.keepsIndex; }
    bool IsAnalyticsEventsSendingAllowed() const override { return is.sending; }
    bool IsAnalyticsEventsCollectionAllowed() const override { return is.collecting; }
    bool IsAnalyticsEventToManualQueueCollectionEnabled(int category) const override { return category != 13; }
    bool IsApplicationQuitting() const override { return is.quitting; }
    const Switches& is;
};

// ReleaseEvent deletes the object itself, so an event has to be made with `new`, as Named does. An
// event without `isReady` is ready at once.
struct NamedEvent final : IAnalyticsEvent {
    bool IsLateDataReady() const override { return !isReady || isReady(); }
    void SetLateData() override {}
    // Doubled braces are literal ones in fmt: the name "a" gives {"eventName":"a"}, the key that
    // the Receiver reads back.
    void CreateData(std::string& json) const override { json += fmt::format(R"({{"eventName":"{}"}})", name); }
    void ReleaseEvent() override { delete this; }
    std::string name;
    std::function<bool()> isReady;
};

AnalyticsEventPtr Named(std::string name, std::function<bool()> isReady = {}) {
    auto* event = new NamedEvent;
    event->name = std::move(name);
    event->isReady = std::move(isReady);
    return AnalyticsEventPtr(event);
}

class AnalyticsSystemTest : public CoreTest {
protected:
    void SetUp() override {
        m_receiver.Open();
        Start();
    }
    // The members of this class are destroyed before those of CoreTest. The world therefore has to
    // end here, while the switches and the receiver, to which the settings and the request handler
    // refer, still exist.
    void TearDown() override { m_world.reset(); }
    // Plays a restart. `quitting` is cleared between the two calls, so the old session shuts down
    // with the flag still set and the new one starts without it. Shutdown has to bear a second
    // call in a row, because one test calls it just before Start().
    void Start() {
        Analytics::Shutdown();
        m_is.quitting = false;
        Analytics::Initialise(std::make_unique<Settings>(m_is));
    }
    // Pushes one event for each letter.
    static void Push(std::string_view letters) {
        for (const char letter : letters) Analytics::PushAnalyticsEventToAutomaticQueue(Named({letter}));
    }
    // Returns the requests since the last call.
    std::vector<std::string> Requests() {
        // Time for several batches and their answers, but well short of the ten seconds after
        // which a silent receiver counts as failed.
        RunFrames(30);
        return std::exchange(m_receiver.requests, {});
    }
    static std::string PathOf(std::string_view file) { return Paths::Join(Folders::Data(), file); }
    // A listing that fails counts as no files. The tests expect the names in alphabetical order.
    static std::vector<std::string> LogFiles() {
        std::vector<std::string> names;
        for (const std::string& path : Files::List(Folders::Data(), "*.log").value_or(std::vector<std::string>()))
            names.emplace_back(Paths::FileName(path));
        return names;
    }

    Switches m_is;
    Receiver m_receiver;
};

TEST_F(AnalyticsSystemTest, EachRoadLeadsToTheReceiver) {
    Push("ab");
    // "closed" is refused because of its category, and "other" stays in queue 8, which is never
    // processed. Neither may turn up in a request.
    for (const auto& [name, category] : {std::pair("m", 7), {"closed", 13}, {"other", 8}, {"n", 7}})
        Analytics::PushAnalyticsEventToManualQueue(Named(name), category);
    EXPECT_THAT(Requests(), IsEmpty());

    Analytics::ProcessAnalyticsEventImmediately(Named("now"));
    // The second call for 7 finds an empty queue and must not post an empty request.
    for (const int category : {7, 7, 13}) Analytics::ProcessManualQueue(category);
    // The c completes the batch that a and b began. The g is left over and waits.
    Push("cdefg");
    EXPECT_THAT(Requests(), ElementsAre("now", "m n", "a b c", "d e f"));
    EXPECT_EQ(m_receiver.last.headers["Content-Type"], "application/json");

    const ExpectedErrors errors;
    // Category 0 is refused twice, on the push and on the processing, which makes two errors.
    Analytics::PushAnalyticsEventToManualQueue(Named("x"), 0);
    Analytics::ProcessManualQueue(0);
    EXPECT_THAT(errors.Texts(), testing::SizeIs(2));
    EXPECT_THAT(Requests(), IsEmpty());
}

// After nine silent seconds d e f is still held back by a b c. Once the ten seconds are over, the
// waiting batch goes first and the failed one is repeated behind it.
TEST_F(AnalyticsSystemTest, OneBatchIsUnderWayAtATimeAndGetsTenSeconds) {
    m_receiver.reply.reset();
    Push("abcdef");
    RunSeconds(9);
    m_receiver.reply = Receiver::receipt;
    EXPECT_THAT(Requests(), ElementsAre("a b c"));
    RunSeconds(1);
    EXPECT_THAT(Requests(), ElementsAre("d e f", "a b c"));
}

TEST_F(AnalyticsSystemTest, WhatFailsIsPostedFourTimesAndOnceMoreAfterTheNextStart) {
    // Only a code of 200 together with a JSON object counts as a receipt, so an array, an empty
    // body and an empty response are refusals too.
    const HttpResponse refusals[] = {{.code = 500, .body = "{}"}, {.code = 200, .body = "[]"}, {.code = 200}, {}};
    for (const HttpResponse& refusal : refusals) {
        SCOPED_TRACE(fmt::format("{} {}", refusal.code, refusal.body));
        m_receiver.reply = refusal;
        Push("abc");
        EXPECT_EQ(Requests(), std::vector<std::string>(4, "a b c"));
        EXPECT_EQ(Files::ReadLines(PathOf("failed_events.log")).value().at(0),
                  R"({"data":{"eventName":"a"}, "event_attempts":4})");

        // As in the game, consent comes only after the start.
        m_is.sending = false;
        Start();
        m_is.sending = true;
        // The receiver still refuses here. This fifth failure is the last: the events are dropped,
        // and the next start finds neither requests nor files.
        EXPECT_THAT(Requests(), ElementsAre("a b c"));
        Start();
        EXPECT_THAT(Requests(), IsEmpty());
        EXPECT_THAT(LogFiles(), IsEmpty());
    }
}

TEST_F(AnalyticsSystemTest, NothingLeavesWithoutConsentAndAllOfItInOneRequestWithIt) {
    m_receiver.reply = HttpResponse{.code = 500};
    Push("abc"); // the server refuses these events; they must not be sent again without consent
    m_is.sending = false;
    // The batch was already on its way when consent ended, so it arrives once, but its failure
    // brings no repetition.
    EXPECT_THAT(Requests(), ElementsAre("a b c"));
    Push("def");
    Analytics::ProcessAnalyticsEventImmediately(Named("now"));
    Start();
    EXPECT_THAT(Requests(), IsEmpty());

    m_receiver.reply = Receiver::receipt;
    m_is.sending = true;
    // Events held back for lack of consent ignore the batch length: all seven share one request,
    // in the order in which they came.
    EXPECT_THAT(Requests(), ElementsAre("a b c d e f now"));
}

TEST_F(AnalyticsSystemTest, EndingTheCollectionForgetsWhatIsHeld) {
    Push("ab");
    m_is.collecting = false;
    // These frames let the system notice the switch and drop a and b. The c is then refused at the
    // push, so the next batch starts with d.
    RunFrames(2);
    Push("c");
    m_is.collecting = true;
    Push("def");
    EXPECT_THAT(Requests(), ElementsAre("d e f"));
}

TEST_F(AnalyticsSystemTest, TheLastEventOfASessionArrivesAfterTheNextStart) {
    // `waiting` is what the queue holds when the game quits. With "a", the restored a and z need
    // one more event, so the 1 completes the batch and the 2 is left over.
    for (const auto& [waiting, first] : {std::pair("", "z 1 2"), {"a", "a z 1"}, {"ab", "a b z"}}) {
        Push(waiting);
        m_is.quitting = true;
        Push("z");
        EXPECT_THAT(Requests(), IsEmpty());
        Start();
        Push("12");
        EXPECT_THAT(Requests(), ElementsAre(first));
        // Drops the left-over events, which would otherwise open the batch of the next row.
        Analytics::System().ClearAnalyticsEventsCached();
    }
}

TEST_F(AnalyticsSystemTest, APauseMovesTheQueuesIntoFilesAndDamageCostsOnlyItsLine) {
    m_is.keepsIndex = true;
    Analytics::GetEventIndex();
    Push("ab");
    Analytics::PushAnalyticsEventToManualQueue(Named("m"), -7);
    Analytics::ApplicationPause(true);
    EXPECT_THAT(LogFiles(), ElementsAre("manual_events_-7.log", "pending_events.log", "persistent_data.log"));
    // A line cut off in the middle, as a broken write would leave it. The lines of a and b before
    // it must survive.
    ASSERT_TRUE(Files::Append(PathOf("pending_events.log"), "{\"data\":{\"eventNa\n"));
    // The category is read from the file name. An "x" is no number, so this file is reported and
    // left in place, while the files that were read are removed.
    ASSERT_TRUE(Files::Write(PathOf("manual_events_x.log"), ""));

    const ExpectedErrors errors;
    Analytics::ResetEventIndex();
    Analytics::ApplicationPause(false);
    EXPECT_THAT(errors.Texts(),
                ElementsAre(testing::HasSubstr("Unable to decode"), testing::HasSubstr("Category 'x'")));
    EXPECT_THAT(LogFiles(), ElementsAre("manual_events_x.log", "persistent_data.log"));
    EXPECT_EQ(Analytics::GetEventIndex(), 1);
    Push("c");
    Analytics::ProcessManualQueue(-7);
    EXPECT_THAT(Requests(), ElementsAre("a b c", "m"));
}

// Eleven events are pushed but only ten can wait, so the oldest, a, is lost. The l and m are ready
// at once and enter the queue ahead of b to k, which join it when the next frames ask them again.
TEST_F(AnalyticsSystemTest, TenEventsWaitForLateDataAndKeepTheirOrder) {
    bool known = false;
    for (const char letter : std::string_view("abcdefghijk"))
        Analytics::PushAnalyticsEventToAutomaticQueue(Named({letter}, [&] { return known; }));
    EXPECT_THAT(Requests(), IsEmpty());
    known = true;
    Push("lm");
    EXPECT_THAT(Requests(), ElementsAre("l m b", "c d e", "f g h", "i j k"));
    EXPECT_FALSE(Analytics::System().HasRoutines());
}

TEST_F(AnalyticsSystemTest, AnEventThatFailsWhileItWaitsCostsNoOther) {
    int asked = 0;
    // The first question, asked during the call below, gets "not ready", so the event waits. The
    // second one throws while frames run.
    const auto failsLater = [&] { return ++asked > 1 ? throw std::runtime_error("gone") : false; };
    Analytics::ProcessAnalyticsEventImmediately(Named("bad", failsLater));
    const ExpectedErrors errors;
    Push("abc");
    EXPECT_THAT(Requests(), ElementsAre("a b c"));
    EXPECT_THAT(errors.Texts(), testing::SizeIs(1));
}

TEST_F(AnalyticsSystemTest, WithoutAReceiverFullBatchesGoIntoAFile) {
    m_is.sendData = false;
    Start();
    Push("abcd");
    m_is.sendData = true;
    m_is.address.clear();
    const ExpectedErrors errors;
    Start();
    EXPECT_THAT(errors.Texts(), ElementsAre(testing::HasSubstr("ServerBaseURL in analytics settings cannot be null!")));
    Push("ef");
    // The d is kept over the restart and fills a second batch with e and f, so the file holds two
    // batches of three.
    EXPECT_EQ(Files::ReadLines(PathOf("telemetry_events.log")).value().size(), 6u);
    EXPECT_THAT(Requests(), IsEmpty());
}

// Sends a dozen events of realistic size for each of a thousand runs. The receiver fails, or never answers.
TEST_F(AnalyticsSystemTest, ADeadReceiverFillsNeitherMemoryNorDisk) {
    // One run pushes more than 13 kB. Without a limit, the first check after 250 runs would
    // already find over 3 MB.
    const std::string name(1100, 'x');
    for (const bool silent : {false, true}) {
        AnswerLocally(Receiver::address, [silent](const LocalRequest&) {
            return silent ? std::nullopt : std::optional(HttpResponse{.code = 503});
        });
        for (int run = 1; run <= 1000; ++run) {
            for (int event = 0; event < 12; ++event) Analytics::PushAnalyticsEventToAutomaticQueue(Named(name));
            // The second argument is the length of a frame in seconds. A silent receiver holds a
            // batch for ten of these runs, so events pile up much faster than they fail.
            RunFrames(silent ? 1 : 40, 1);
            if (run % 250 != 0) continue;

            Analytics::Shutdown(); // writes all events in memory to the disk
            std::int64_t bytes = 0;
            for (const std::string& file : LogFiles()) bytes += Files::Size(PathOf(file)).value();
            EXPECT_THAT(bytes, testing::AllOf(testing::Gt(100'000), testing::Lt(1'000'000))) << run;
            Start();
        }
    }
}

}
