#include "common/events/Dispatcher.h"
#include "core/json/JSONSerializer.h"
#include "engine/io/LocalAnswers.h"
#include "services/server/http/RESTClient.h"
#include "spare/services/server/http/RESTQueue.h"
#include "support/CoreTest.h"

namespace {

using Http = HTTPRequestBehaviour;
using GameServerAPI::ArchiveSaveResult;
using testing::ElementsAre;

// The host answers with the code in the address's last part, and with the body that it was given.
class RequestsTest : public CoreTest {
protected:
    RequestsTest() {
        AnswerLocally("https://host/", [this](const LocalRequest& request) {
            m_requests.push_back(request);
            const std::string code = request.address.substr(request.address.rfind('/') + 1);
            return HttpResponse{.code = std::stoi(code), .body = m_reply};
        });
    }

    // Notes "name Status", and "+" if there are data.
    template <class Kind> Kind Note(std::string name = "reply") {
        return Kind{[this, name](Http::Status status, const auto* data) {
            m_heard.push_back(fmt::format("{} {}{}", name, ToText(status), data ? "+" : ""));
        }};
    }

    std::string m_reply;
    std::vector<LocalRequest> m_requests;
    std::vector<std::string> m_heard;
};

TEST_F(RequestsTest, EachKindOfCallbackGetsOnlyWhatItAskedFor) {
    const auto bytes = Note<Http::BinaryResponseCallback>();
    const auto text = Note<Http::StringResponseCallback>();
    const auto object = Note<Http::JSONResponseCallback>();
    const auto array = Note<Http::JSONArrayResponseCallback>();
    const auto message = RESTClient::HandleAPIResponse(Note<Http::Receiver<ArchiveSaveResult>>());
    const std::string endless = "{" + std::string(16 << 10, ' ') + "}";
    const struct {
        Http::ResponseCallback callback;
        int code;
        std::string body;
        const char* heard;
    } cases[] = {
        {bytes, 200, "", "Success+"},        {bytes, 500, "why", "ServerError+"},
        {bytes, 401, "why", "Unauthorized"}, {text, 200, "", "MalformedResponse"},
        {text, 200, "a", "Success+"},        {object, 200, "[]", "MalformedResponse"},
        {object, 400, "{}", "UnknownError"}, {array, 200, "[]", "Success+"},
        {object, 200, endless, "Timeout"},   {text, 200, endless, "Success+"},
        {message, 200, "", "Success+"},      {message, 200, "\xFF", "MalformedResponse"},
    };
    const ExpectedErrors errors;
    for (const auto& one : cases) {
        m_heard.clear();
        m_reply = one.body;
        RESTClient::GetWithAuthorization(fmt::format("https://host/{}", one.code), one.callback);
        RunFrames(2);
        EXPECT_THAT(m_heard, ElementsAre(fmt::format("reply {}", one.heard)));
    }
    EXPECT_THAT(errors.Texts(), ElementsAre(testing::HasSubstr("could not be parsed")));
}

TEST_F(RequestsTest, HeadersFollowTheBodyTheCallbackAndTheToken) {
    RESTClient::AccessToken() = "token";
    const std::pair<std::string, std::string> fields[] = {{"a", "1"}, {"b", "2"}};
    RESTClient::GetWithAuthorization("https://host/200", Note<Http::JSONArrayResponseCallback>());
    RESTClient::PostWithAuthorization("https://host/200", Http::Body::Form(fields),
                                      Note<Http::StringResponseCallback>());
    Http::Post("https://host/200", Http::Body::Bytes("x"), Note<Http::JSONResponseCallback>(), 10);
    RunFrames(2);
    ASSERT_EQ(m_requests.size(), 3u);
    EXPECT_EQ(m_requests[0].headers, (HttpHeaders{{"Authorization", "token"}, {"Accept", "application/json"}}));
    EXPECT_EQ(m_requests[1].body, "a=1&b=2");
    EXPECT_EQ(m_requests[1].headers.at("s"), "token");
    EXPECT_EQ(m_requests[2].headers, (HttpHeaders{{"Content-Type", "application/json"}}));
    EXPECT_EQ(RESTClient::GetMD5Hash("aé"), RESTClient::GetMD5Hash("a?"));
}

TEST_F(RequestsTest, ABinaryResultWithAnErrorRecordIsAnnouncedAndKept) {
    const ExpectedErrors errors;
    RESTDispatch::OnError().Add(Object::Make("Listener"), [&](Http::Status status, const auto* error) {
        m_heard.push_back(fmt::format("{} {}", ToText(status), error ? error->code : 0));
    });
    const auto isKept = [](Http::Status status, const std::string& bytes) {
        return RESTDispatch::BinaryResponseHandler<ArchiveSaveResult>(status, &bytes).has_value();
    };
    const ArchiveSaveResult refusal{{{.code = 7, .severity = 5, .msg = "full", .type = ""}}};
    EXPECT_TRUE(isKept(Http::Status::Forbidden, MessageCodec::Encode(refusal).value()));
    EXPECT_FALSE(isKept(Http::Status::NotFound, ""));
    EXPECT_FALSE(isKept(Http::Status::Success, "\xFF"));
    EXPECT_THAT(m_heard, ElementsAre("Forbidden 7", "NotFound 2", "Success 1"));
    EXPECT_EQ(errors.Texts().at(0), "full");
}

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

}
