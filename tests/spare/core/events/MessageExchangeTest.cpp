/*
 * Checks how messages travel from publishers to subscribers, with handles, bound values,
 * completion and time limits, and how an update publisher deals out time. The same kind of
 * subscriber serves in all tests: it counts its calls, can double a number passed by reference,
 * and runs an action that a test puts in, often to change subscriptions in the middle of a
 * publish. The doubled number shows how many subscribers were reached. Shutdown is part of several
 * tests, because subscriptions and handles end there.
 */
#include "spare/core/events/MessageExchangeWithCompletion.h"
#include "spare/core/events/UpdatePublisher.h"
#include "support/AllocationCounter.h"
#include "support/CoreTest.h"

namespace {

using namespace Quovell;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

struct Subscriber : Tracked, IUpdateSubscriber {
    // Counts first, so that the action can tell from calls which call it is in.
    void Hear() { ++calls, then(); }
    void Double(int& number) { number *= 2, Hear(); }
    // Keeps the callback before it runs the action, so that the action may already report
    // completion through done.
    void Work(int&, CompletedCallback completed) { done = completed, Hear(); }
    void OnUpdate(float seconds) override { steps.push_back(seconds), then(); }

    int calls = 0;
    std::function<void()> then = [] {};
    CompletedCallback done;
    std::vector<float> steps;
};

class MessageExchangeTest : public CoreTest {
protected:
    void PublishWork(int timeoutMs) {
        // The publisher's Hear is the completion callback, so its calls count finished publishes.
        m_work.PublishMessage(1, Bind<&Subscriber::Hear>(&m_publisher), timeoutMs, m_number);
    }
    void SubscribeToWork(Subscriber& subscriber) {
        m_work.SubscribeToMessage<int>(1, Bind<&Subscriber::Work>(&subscriber));
    }

    Subscriber m_first, m_second, m_publisher;
    MessageExchangeWithCompletion<int> m_work{/*includeDebugInformation=*/true};
    int m_number = 1;
};

}

TEST_F(MessageExchangeTest, AChannelIsAMessageWithItsArgumentsAndStandsChanges) {
    MessageExchange<std::string> exchange;
    exchange.SubscribeToMessage("rings", Bind<&Subscriber::Double>(&m_first));
    const auto second = exchange.SubscribeToMessage("rings", Bind<&Subscriber::Double>(&m_second));
    exchange.SubscribeToMessage("rings", Bind<&Subscriber::Hear>(&m_publisher));
    // The first call removes the second subscriber and gets true; the next finds nothing to remove
    // and gets false.
    m_first.then = [&] { EXPECT_EQ(exchange.UnsubscribeFromMessage("rings", second), m_first.calls == 1); };
    exchange.PublishMessage("rings", m_number);
    // The publish under way still reaches the subscriber just removed: 1 becomes 2, then 4. The
    // next publish reaches one subscriber, so 4 becomes 8.
    EXPECT_EQ(m_number, 4);
    exchange.PublishMessage("rings", m_number);
    EXPECT_EQ(m_number, 8);
    // Hear takes no arguments, so it sits on another channel than the publishes with a number,
    // despite the same message.
    EXPECT_EQ(m_publisher.calls, 0);

    const AllocationCounter allocations;
    exchange.PublishMessage("rings");
    // Publishing to an existing subscriber must not allocate memory.
    EXPECT_EQ(allocations.Count(), 0u);
    EXPECT_EQ(m_publisher.calls, 1);
}

TEST_F(MessageExchangeTest, HandlesEndWithTheirObjectOrAtShutdown) {
    MessageExchange<Ref<Object>> exchange;
    Object &brief = Object::Make("Brief"), &lasting = Object::Make("Lasting");
    const auto ofBrief = exchange.GetExchangeHandle(brief), ofLasting = exchange.GetExchangeHandle(lasting);
    brief.DestroyNow();
    // The handle of the destroyed object becomes invalid, while the other object keeps the very
    // same handle.
    exchange.ReleaseCollectedMessageInfos();
    EXPECT_FALSE(ofBrief->Valid());
    EXPECT_EQ(exchange.GetExchangeHandle(lasting), ofLasting);

    ProcessManager::ProcessSystemAction(SystemAction::Shutdown);
    const ExpectedErrors errors;
    ofLasting->SubscribeToMessage(Bind<&Subscriber::Hear>(&m_first));
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("invalid exchange handle")));
    // A handle from before the shutdown stays unusable, but asking again gives a valid one.
    EXPECT_TRUE(exchange.GetExchangeHandle(lasting)->Valid());
}

TEST_F(MessageExchangeTest, ABoundSubscriberHearsOnlyOfHisValue) {
    MessageExchangeBoundCallbackArg<int> exchange;
    exchange.SubscribeToMessage(1, Bind<&Subscriber::Double>(&m_first));
    const auto bound = exchange.SubscribeToMessage(1, 7, Bind<&Subscriber::Double>(&m_second));
    using enum MessageBroadcastType;
    // Each subscriber reached doubles the value: with Both, 7 becomes 14 and then 28. For 6 there
    // is no bound subscriber, so Bound leaves it alone.
    for (auto [value, type, result] : {std::tuple(7, Both, 28), {7, Bound, 14}, {7, Unbound, 14}, {6, Bound, 6}}) {
        exchange.PublishMessage(1, value, type);
        EXPECT_EQ(value, result);
    }
    EXPECT_TRUE(exchange.UnsubscribeFromMessage(1, bound));
    EXPECT_FALSE(exchange.UnsubscribeFromMessage(1, bound));

    const auto handle = exchange.GetExchangeHandle<int>(1);
    handle->SubscribeToMessage(7, bound.callback);
    ProcessManager::ProcessSystemAction(SystemAction::Shutdown);
    int seven = 7;
    handle->PublishMessage(seven, Both);
    // The handle outlives the shutdown, but neither the unbound subscriber nor the one just bound
    // to 7 hears it any more.
    EXPECT_EQ(seven, 7);

    MessageExchangeStruct byType;
    const auto callback = byType.SubscribeToMessage(Bind<&Subscriber::Double>(&m_publisher));
    byType.PublishMessage<int>();
    byType.PublishMessage<float>();
    // The argument type is the message here, so publishing a float does not reach the subscriber
    // for int.
    EXPECT_EQ(m_publisher.calls, 1);
    EXPECT_TRUE(byType.UnsubscribeFromMessage(callback));
}

TEST_F(MessageExchangeTest, APublishFinishesOnceByReportsByTimeOrWhenItsSubscribersHaveGone) {
    PublishWork(-1);
    // With no subscriber there is nothing to wait for, so the publish finishes at once.
    EXPECT_EQ(m_publisher.calls, 1);

    SubscribeToWork(m_first);
    std::optional<Subscriber> brief(std::in_place);
    SubscribeToWork(*brief);
    PublishWork(-1);
    m_first.done();
    RunSeconds(5);
    // One of two subscribers has reported, and -1 sets no time limit, so the publish stays open
    // even after five seconds.
    EXPECT_EQ(m_publisher.calls, 1);
    brief.reset();
    RunFrames(1);
    // The second subscriber is gone without reporting, and the next frame finishes the publish.
    EXPECT_EQ(m_publisher.calls, 2);

    PublishWork(500);
    RunSeconds(0.4);
    EXPECT_EQ(m_publisher.calls, 2);
    RunSeconds(0.2);
    // The limit of 500 ms passed between 0.4 and 0.6 seconds and finished the publish. This late
    // report must not finish it again.
    m_first.done();
    EXPECT_EQ(m_publisher.calls, 3);

    PublishWork(500);
    ProcessManager::ProcessSystemAction(SystemAction::Shutdown);
    m_first.done();
    RunSeconds(1);
    // Neither a report nor the time limit finishes a publish that was open at shutdown.
    EXPECT_EQ(m_publisher.calls, 3);
    EXPECT_FALSE(m_work.UnsubscribeFromMessage<int>(1, Bind<&Subscriber::Work>(&m_first)));
}

TEST_F(MessageExchangeTest, ATimeOutNeverEndsALaterPublish) {
    SubscribeToWork(m_first);
    m_first.then = [&] { m_first.calls == 1 ? m_first.done() : void(); };
    m_publisher.then = [&] { m_publisher.calls == 1 ? PublishWork(-1) : void(); };
    // The first publish is reported at once, and its completion starts a second one without a
    // limit, which nobody reports. The time limit of 0 from the first must not finish the second,
    // so the publisher stays at one call.
    PublishWork(0);
    RunSeconds(1);
    EXPECT_EQ(m_first.calls, 2);
    EXPECT_EQ(m_publisher.calls, 1);
}

TEST_F(MessageExchangeTest, AnUpdatePublisherHandsOutWholePeriodsOfTheChosenClock) {
    using enum DeltaTimeType;
    UpdatePublisherDeltaTime publisher;
    publisher.SubscribeToUpdate(0.5f, DeltaTime, m_first);
    const auto second = publisher.SubscribeToUpdate(0.5f, UnscaledDeltaTime, m_second, /*updateImmediately=*/true);
    // A subscriber may not be subscribed twice at the same time.
    EXPECT_THROW(publisher.SubscribeToUpdate(1, DeltaTime, m_second), std::logic_error);
    // Stops the scaled clock, so the first subscriber gets no step at all.
    Clock::SetScale(0);
    const auto pass = [&](float seconds) {
        RunFrames(1, seconds);
        ProcessManager::ProcessSystemAction(SystemAction::Update);
    };
    pass(1.25f);
    m_second.then = [&] { publisher.UnsubscribeFromUpdate(second); };
    pass(0.25f);
    pass(2);
    // The 0 comes from updating at once. Then 1.25 seconds give two periods and leave 0.25, which
    // the next pass fills up to a third. The subscriber leaves during that step, so the last 2
    // seconds give it nothing.
    EXPECT_THAT(m_second.steps, ElementsAre(0, 0.5f, 0.5f, 0.5f));
    EXPECT_THAT(m_first.steps, IsEmpty());

    const ExpectedErrors errors;
    // A period of zero is refused with an empty result.
    EXPECT_FALSE(publisher.SubscribeToUpdate(0, DeltaTime, m_publisher));
}
