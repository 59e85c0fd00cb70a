/*
 * Sends requests through RESTClient to the fixture's local server and compares what the callbacks
 * hear and what the server receives. The last segment of an address chooses the reply code and
 * m_reply the body. Replies need frames to arrive, so RunFrames stands between each request and
 * its checks. The last test calls the binary response handler directly.
 */
#include "services/server/RequestsTest.h"
#include "core/json/JSONSerializer.h"

namespace {

using GameServerAPI::ArchiveSaveResult;
using testing::ElementsAre;

TEST_F(RequestsTest, EachKindOfCallbackGetsOnlyWhatItAskedFor) {
    const auto bytes = Note<Http::BinaryResponseCallback>();
    const auto text = Note<Http::StringResponseCallback>();
    const auto object = Note<Http::JSONResponseCallback>();
    const auto array = Note<Http::JSONArrayResponseCallback>();
    const auto message = RESTClient::HandleAPIResponse(Note<Http::Receiver<ArchiveSaveResult>>());
    // With its 20,002 characters this object is far longer than the other replies, and it must
    // still arrive as one object.
    const std::string longObject = "{" + std::string(20'000, ' ') + "}";
    const struct {
        Http::ResponseCallback callback;
        int code;
        std::string body;
        const char* heard;
    } cases[] = {
        {bytes, 200, "", "Success+"},
        {bytes, 500, "why", "ServerError+"},
        {bytes, 401, "why", "Unauthorized"},
        {text, 200, "", "MalformedResponse"},
        {text, 200, "a", "Success+"},
        {object, 200, "[]", "MalformedResponse"},
        {object, 400, "{}", "UnknownError"},
        {array, 200, "[]", "Success+"},
        {object, 200, longObject, "Success+"},
        {message, 200, "", "Success+"},
        {message, 200, "\xFF", "MalformedResponse"},
    };
    const ExpectedErrors errors;
    for (const auto& one : cases) {
        m_heard.clear();
        // The server reads m_reply when it answers, so the text must stay in place until the
        // frames have run.
        m_reply = one.body;
        RESTClient::GetWithAuthorization(fmt::format("https://host/{}", one.code), one.callback);
        RunFrames(2);
        EXPECT_THAT(m_heard, ElementsAre(fmt::format("reply {}", one.heard)));
    }
    // Three cases end as MalformedResponse, but together they report a single parse error.
    EXPECT_THAT(errors.Texts(), ElementsAre(testing::HasSubstr("could not be parsed")));
}

TEST_F(RequestsTest, HeadersFollowTheBodyTheCallbackAndTheToken) {
    RESTClient::AccessToken() = "token";
    const std::pair<std::string, std::string> fields[] = {{"a", "1"}, {"b", "2"}};
    RESTClient::GetWithAuthorization("https://host/200", Note<Http::JSONArrayResponseCallback>());
    RESTClient::PostWithAuthorization("https://host/200", Http::Body::Form(fields),
                                      Note<Http::StringResponseCallback>());
    // This call doesn't go through the authorized functions, so the token set above must not
    // appear. Comparing the whole map also catches a header too many.
    Http::Post("https://host/200", Http::Body::Bytes("x"), Note<Http::JSONResponseCallback>(), 10);
    RunFrames(2);
    ASSERT_EQ(m_requests.size(), 3u);
    EXPECT_EQ(m_requests[0].headers, (HttpHeaders{{"Authorization", "token"}, {"Accept", "application/json"}}));
    EXPECT_EQ(m_requests[1].body, "a=1&b=2");
    EXPECT_EQ(m_requests[1].headers.at("s"), "token");
    EXPECT_EQ(m_requests[2].headers, (HttpHeaders{{"Content-Type", "application/json"}}));
    // A character outside ASCII is hashed as one question mark, even though it takes two bytes in
    // UTF-8.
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
    // A refusal with a readable record is kept and announced with its own code, 7. The other two
    // bodies hold no usable record, so the handler announces codes of its own, 2 and 1, and
    // returns nothing.
    const ArchiveSaveResult refusal{{{.code = 7, .severity = 5, .msg = "full", .type = ""}}};
    EXPECT_TRUE(isKept(Http::Status::Forbidden, MessageCodec::Encode(refusal).value()));
    EXPECT_FALSE(isKept(Http::Status::NotFound, ""));
    EXPECT_FALSE(isKept(Http::Status::Success, "\xFF"));
    EXPECT_THAT(m_heard, ElementsAre("Forbidden 7", "NotFound 2", "Success 1"));
    EXPECT_EQ(errors.Texts().at(0), "full");
}

}
