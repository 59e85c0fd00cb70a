#include "spare/services/server/http/RESTQueue.h"
#include "services/server/RequestsTest.h"
#include "spare/common/events/Dispatcher.h"

using testing::ElementsAre;

class RESTQueueTest : public RequestsTest {
protected:
    RESTQueueTest() { Make<Dispatcher>(); }
    void Queue(std::string name, int code = 200, RESTQueue::Place place = RESTQueue::Place::Last) {
        RESTQueue::TriggerCall({.uri = fmt::format("https://host/{}", code),
                                .body = Http::Body(),
                                .callback = Note<Http::BinaryResponseCallback>(name),
                                .predictionMetaData = name},
                               place);
    }
};

TEST_F(RESTQueueTest, SendsOneAtATimeAndDropsAllBehindAFailure) {
    Queue("first");
    Queue("third", 500);
    Queue("never");
    Queue("second", 200, RESTQueue::Place::Next);
    EXPECT_EQ(RESTPrediction::GetLastObjectByType<std::string>(), "never");
    RunFrames(1);
    EXPECT_EQ(m_requests.size(), 1u);
    EXPECT_THAT(RESTPrediction::GetAllPredictionObjectsByType<std::string>(), ElementsAre("second", "third", "never"));
    RunFrames(10);
    EXPECT_THAT(m_heard, ElementsAre("first Success+", "second Success+", "third ServerError"));
    EXPECT_FALSE(RESTQueue::CallInProgress());
}

TEST_F(RESTQueueTest, ACallQueuedAfterAClearIsSent) {
    Queue("running");
    Queue("cleared");
    RESTQueue::Clear();
    Queue("newer");
    RunFrames(10);
    EXPECT_THAT(m_heard, ElementsAre("running Success+", "newer Success+"));
}
