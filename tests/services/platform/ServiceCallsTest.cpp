/*
 * Checks that calls handed to ServiceCalls wait for the next frame and are then made in order, and
 * that calls which cannot be delivered are dropped.
 */
#include "services/platform/ServiceCalls.h"
#include "support/WorldTest.h"

namespace {

class Receiver : public Component {
public:
    void Hear(std::string_view text) { heard.emplace_back(text); }
    void HearTwo(bool watched, std::string_view text) { heard.push_back(fmt::format("{} {}", watched, text)); }

    std::vector<std::string> heard;

    // Makes Hear callable by its name. HearTwo is not listed and is reached through Bind.
    DESCRIBE(Receiver, Component, Hear)
};
REGISTER_TYPE(Receiver);

using ServiceCallsTest = WorldTest;

}

TEST_F(ServiceCallsTest, AnswersAndMessagesComeNextFrameInOrderWithTheirValues) {
    Receiver& receiver = Make<Receiver>("Receiver");
    Receiver& gone = Make<Receiver>("Gone");
    // The string is a temporary, so the queued call has to hold its own value until the next
    // frame.
    ServiceCalls::Answer(Bind<&Receiver::HearTwo>(&receiver), true, std::string(30, 'a'));
    // Tied to `gone`, which is destroyed before the frame, so it must never run.
    ServiceCalls::Answer(gone, [&] { receiver.Hear("too late"); });
    ServiceCalls::Send("Receiver", "Hear", "by name");
    gone.GetObject().DestroyNow();
    EXPECT_THAT(receiver.heard, testing::IsEmpty());

    RunFrames(1);
    EXPECT_THAT(receiver.heard, testing::ElementsAre("true " + std::string(30, 'a'), "by name"));
}

TEST_F(ServiceCallsTest, AMessageThatNobodyTakesCostsOneWarning) {
    Receiver& receiver = Make<Receiver>("Receiver");
    const ExpectedErrors log;
    // An unknown object, an unknown method and a missing argument: each costs one warning and no
    // error.
    ServiceCalls::Send("Nobody", "Hear", "text");
    ServiceCalls::Send("Receiver", "Nothing", "text");
    ServiceCalls::Send("Receiver", "Hear");
    RunFrames(1);
    EXPECT_THAT(receiver.heard, testing::IsEmpty());
    EXPECT_THAT(log.Texts(), testing::IsEmpty());
    EXPECT_EQ(log.OtherLines().size(), 3u);
}
