/*
 * Sends requests to a server on this machine, to hosts answered inside the program and to local
 * files, and checks answers, failures, timeouts and callbacks. Get() turns a path into an address
 * of the test's own server, and Await() runs frames until the request is done. What the server
 * should answer is set before the request goes out, and some answers are held back until
 * Release(). A request lives as long as its handle: assigning an empty one gives it up, while
 * Detach() lets it go on alone.
 */
#include "engine/io/HttpRequest.h"
#include "engine/io/Files.h"
#include "engine/io/LocalAnswers.h"
#include "support/LocalServer.h"
#include "support/WorldTest.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using Manner = LocalServer::Manner;

namespace {

class HttpRequestTest : public WorldTest {
protected:
    HttpRequest Get(std::string_view path, HttpOptions options = {}) {
        return HttpRequest::Get(m_server.Address(path), std::move(options));
    }
    HttpResponse Await(const HttpRequest& request) {
        EXPECT_TRUE(RunUntil([&] { return request.Done(); }, 60));
        return request.Response();
    }

    LocalServer m_server;
};

TEST_F(HttpRequestTest, PostsByteForByteAndReadsHeadersInAnyCase) {
    m_server.On("/save", {.body = "\xEF\xBB\xBFsaved", .headers = {{"Date", "today"}}});
    // The length of 5 is needed because the text holds a zero byte, at which it would otherwise
    // end.
    const std::string body = std::string("a\0\r\n\xFF", 5) + std::string(2 << 20, 'x');
    HttpOptions options{.headers = {{"X-Signature", "old"}, {"X-Empty", ""}}};
    // Header names ignore case, so this replaces "old" and doesn't add a second header.
    options.headers["x-signature"] = "new";

    const HttpResponse response = Await(HttpRequest::Post(m_server.Address("/save?as=a b"), body, options));
    EXPECT_EQ(response.error, "");
    EXPECT_EQ(response.Text(), "saved");
    EXPECT_EQ(response.Header("DATE"), "today");
    const LocalServer::Request sent = m_server.Requests().at(0);
    EXPECT_TRUE(sent.body == body);
    EXPECT_EQ(sent.query, "as=a%20b");
    EXPECT_EQ(sent.headers.at("X-Signature"), "new");
    // A header without a value is sent too, not left out.
    EXPECT_EQ(sent.headers.at("X-Empty"), "");
}

TEST_F(HttpRequestTest, TellsWhatTheServerDid) {
    const struct {
        LocalServer::Answer answer;
        int code;
        bool failed;
        const char* body;
    } cases[] = {
        {{.code = 503, .body = "later"}, 503, true, "later"},
        {{.code = 302, .headers = {{"Location", "/elsewhere"}}}, 302, false, ""},
        {{.manner = Manner::HangsUp}, 0, true, ""},
        {{.body = "half of it", .manner = Manner::BreaksOff}, 0, true, ""},
        {{.body = std::string(1000, 'x'), .manner = Manner::NeverEnds}, 0, true, ""},
    };
    for (const auto& [answer, code, failed, body] : cases) {
        m_server.On("/", answer);
        // An error code counts as failed but keeps its body, and a redirect is handed over without
        // being followed. A broken connection gives code 0 and drops the part that came. The limit
        // of 100,000 bytes ends the answer that goes on forever.
        const HttpResponse response = Await(Get("/", {.maxBytes = 100'000}));
        EXPECT_EQ(response.code, code);
        EXPECT_EQ(response.Failed(), failed) << response.error;
        EXPECT_EQ(response.body, body);
    }
    // One request for each case shows that nothing is sent again and the redirect isn't followed.
    EXPECT_EQ(m_server.Requests().size(), std::size(cases));
}

TEST_F(HttpRequestTest, ASilentServerEndsAfterItsTimeEvenWhileTheGameIsPaused) {
    m_server.On("/", {.manner = Manner::WaitsForRelease});
    // Stops the game's time. Timeouts must count unscaled time, or neither request would end.
    Clock::SetScale(0);
    const HttpRequest limited = Get("/", {.timeoutSeconds = 2}), unlimited = Get("/");
    EXPECT_THAT(Await(limited).error, HasSubstr("timed out"));
    EXPECT_NEAR(Clock::UnscaledTime(), 2, 0.1);
    // 2 seconds have passed and 27 more make 29, just short of the 30 that apply when no timeout
    // is given.
    RunFrames(27, 1);
    EXPECT_FALSE(unlimited.Done());
    EXPECT_THAT(Await(unlimited).error, HasSubstr("timed out"));
    EXPECT_NEAR(Clock::UnscaledTime(), 30, 0.1);
}

TEST_F(HttpRequestTest, WhatCannotBeSentFailsInTheNextFrame) {
    const TemporaryFolder folder;
    ASSERT_TRUE(Files::Write(folder / "secret", "bytes"));
    const HttpRequest requests[] = {HttpRequest::Get(""),
                                    HttpRequest::Get("/no/base/address", {.allowFiles = true}),
                                    HttpRequest::Get("http://"),
                                    HttpRequest::Get("ftp://127.0.0.1/"),
                                    HttpRequest::Get(folder / "secret"),
                                    HttpRequest::Get("file://" + folder / "secret"),
                                    Get("/", {.headers = {{"Name", "a\r\nSmuggled: b"}}})};
    // Even a request that is refused straight away isn't done yet, so callers meet failure in a
    // later frame, as they do any answer.
    for (const HttpRequest& request : requests) EXPECT_FALSE(request.Done());
    RunFrames(1);
    for (const HttpRequest& request : requests) EXPECT_TRUE(request.Response().Failed()) << request.Address();
    // The header with a line break would have reached the server as two headers, so that request
    // must not be sent at all.
    EXPECT_TRUE(m_server.Requests().empty());
}

TEST_F(HttpRequestTest, PlainHttpReachesOnlyThisMachineAndNoProxy) {
    LocalServer proxy;
    proxy.On("/", {.body = "read on the way"});
    // A request that obeyed this variable would come back with "read on the way".
    setenv("http_proxy", proxy.Address("").c_str(), /*overwrite=*/true);
    // Clears the variable even if the test ends early, so that it doesn't reach other tests.
    const Finally unset([] { unsetenv("http_proxy"); });
    m_server.On("/", {.body = "here"});
    EXPECT_EQ(Await(Get("/")).body, "here");

    const HttpRequest elsewhere = HttpRequest::Get("http://elsewhere.example/");
    // The error speaks of https and the proxy saw nothing, so the request was refused before it
    // was sent.
    EXPECT_THAT(Await(elsewhere).error, HasSubstr("https"));
    EXPECT_TRUE(proxy.Requests().empty());
}

TEST_F(HttpRequestTest, AHostInsideTheProgramMayAskOthersAndFailAlone) {
    std::vector<HttpRequest> passedOn;
    AnswerLocally("http://fine/", [](const LocalRequest&) { return HttpResponse{.code = 200}; });
    // Starts 20 more requests while one is being answered, then throws. The new ones must still be
    // answered, and the exception may fail only its own request. `passedOn` holds the handles, or
    // the requests would be given up.
    AnswerLocally("http://broken/", [&](const LocalRequest&) -> HttpResponse {
        while (passedOn.size() < 20) passedOn.push_back(HttpRequest::Get("http://fine/"));
        throw std::runtime_error("out of order");
    });
    const ExpectedErrors errors;
    const HttpRequest broken = HttpRequest::Get("http://broken/"), fine = HttpRequest::Get("http://fine/");
    EXPECT_EQ(Await(fine).code, 200);
    EXPECT_TRUE(Await(broken).Failed());
    EXPECT_EQ(Await(passedOn.back()).code, 200);
    EXPECT_THAT(errors.Texts(), ElementsAre("out of order"));
}

TEST_F(HttpRequestTest, ReadsLocalFilesOneFrameAfterTheCall) {
    const TemporaryFolder folder;
    ASSERT_TRUE(Files::Write(folder / "a b", "bytes"));
    HttpRequest request;
    // Replaces the handle of the very request that is being answered, then still reads the
    // response, which must outlive that.
    const auto askAgain = [&](const HttpResponse& response) {
        request = HttpRequest::Get("file://" + folder / "a b", {.allowFiles = true});
        EXPECT_EQ(response.body, "bytes");
    };
    request = HttpRequest::Get(folder / "a b", {.allowFiles = true, .onDone = askAgain});
    RunFrames(1);
    // The first frame answered the first request, and its callback made a second one. That must
    // wait for the next frame, or a callback that asks again could keep one frame busy forever.
    EXPECT_FALSE(request.Done());
    RunFrames(1);
    EXPECT_EQ(request.Response().code, 200);
    EXPECT_EQ(request.TakeBody(), "bytes");
}

TEST_F(HttpRequestTest, AnswersComeInTheOrderOfCompletionAndNeverAfterGivingUp) {
    m_server.On("/slow", {.body = "slow", .manner = Manner::Stalls});
    m_server.On("/quick", {.body = "quick"});
    std::vector<std::string> answers;
    const HttpOptions noting{.onDone = [&](const HttpResponse& response) { answers.push_back(response.body); }};
    const HttpRequest slow = Get("/slow", noting);
    HttpRequest givenUp = Get("/slow", noting);
    // Without Detach() the request would be given up as soon as this temporary handle ends.
    Get("/quick", noting).Detach();
    // Waits until the slow answer has come halfway, so that the other request is given up while
    // the server still holds it.
    ASSERT_TRUE(RunUntil([&] { return !answers.empty() && slow.Progress() == 0.5f; }));
    givenUp = {};
    m_server.Release();
    Await(slow);
    // A few more frames, so that a late answer to the request given up would show.
    RunFrames(5);
    EXPECT_THAT(answers, ElementsAre("quick", "slow"));
}

TEST_F(HttpRequestTest, StreamsBlocksUntilTheReceiverHasHadEnough) {
    m_server.On("/picture", {.body = std::string(10'000, 'p')});
    m_server.On("/missing", {.code = 404, .body = "no picture"});
    std::size_t received = 0;
    const HttpOptions streaming{.onBlock = [&](std::string_view block) {
        EXPECT_LE(block.size(), 4096u);
        // The first picture brings the sum to exactly 10,000, so each block is accepted. The
        // second goes beyond that with its first block, which returns false and ends the request,
        // at no more than 10,000 + 4,096.
        return (received += block.size()) <= 10'000;
    }};
    // The body of an error goes into the response and not to `onBlock`, so it isn't counted in
    // `received`.
    EXPECT_EQ(Await(Get("/missing", streaming)).body, "no picture");
    EXPECT_EQ(Await(Get("/picture", streaming)).error, "");
    EXPECT_EQ(received, 10'000u);
    EXPECT_THAT(Await(Get("/picture", streaming)).error, HasSubstr("receiver"));
    EXPECT_LE(received, 14'096u);
}

TEST_F(HttpRequestTest, BearsCallbacksThatThrowOrDropTheirRequest) {
    m_server.On("/", {.body = std::string(10'000, 'p')});
    const ExpectedErrors expected;
    int blocks = 0;
    HttpRequest dropping;
    dropping = Get("/", {.onBlock = [&](std::string_view) {
                       // Drops the request from inside its own callback. The callback must stay
                       // alive until it returns, as it still uses `blocks` afterwards.
                       dropping = {};
                       return ++blocks > 0;
                   }});
    const HttpRequest throwing =
        Get("/", {.onBlock = [](std::string_view) -> bool { throw std::runtime_error("no room"); }});
    EXPECT_TRUE(Await(throwing).Failed());
    EXPECT_TRUE(RunUntil([&] { return dropping.Done(); }));
    // 10,000 bytes take at least three blocks of 4,096, so one call shows that the rest was held
    // back.
    EXPECT_EQ(blocks, 1);
}

TEST_F(HttpRequestTest, IsAnsweredOnADeviceWhereNoFrameWaitsForIt) {
    m_server.On("/", {.body = "answer"});
    Clock::SetRepeatable(false);
    const HttpRequest request = Get("/");
    while (!request.Done()) {
        // Frames don't wait for the network in this mode, so real time has to pass between them.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        RunFrames(1, 0.001f);
    }
    EXPECT_EQ(request.Response().body, "answer");
}

// Takes its arguments by value because the routine outlives the call that starts it.
Routine Fetch(std::string address, std::shared_ptr<int> answers) {
    const HttpOptions counting{.onDone = [answers](const HttpResponse&) { ++*answers; }};
    const HttpRequest request = HttpRequest::Get(address, counting);
    co_await request;
    EXPECT_EQ(request.Response().code, 200);
}

TEST_F(HttpRequestTest, IsGivenUpWithTheRoutineThatWaits) {
    m_server.On("/", {.manner = Manner::WaitsForRelease});
    const auto answers = std::make_shared<int>();
    const Tracked host;
    const Ref<Running> stopped = StartRoutine(host, Fetch(m_server.Address(), answers));
    const Ref<Running> waiting = StartRoutine(host, Fetch(m_server.Address(), answers));
    RunFrames(2);
    // Destroys the routine's variables, among them its request, so of the two callbacks one runs.
    StopRoutine(stopped);
    m_server.Release();
    ASSERT_TRUE(RunUntil([&] { return !waiting; }));
    EXPECT_EQ(*answers, 1);
    // The test holds the last reference, so both routines and their callbacks have been freed.
    EXPECT_EQ(answers.use_count(), 1);
}

TEST_F(HttpRequestTest, MayOutliveItsWorld) {
    m_server.On("/", {.manner = Manner::WaitsForRelease});
    const HttpRequest request = Get("/", {.onDone = [](const HttpResponse&) { ADD_FAILURE(); }});
    // Makes sure the request is under way, not just queued, when the world ends.
    ASSERT_TRUE(RunUntil([&] { return !m_server.Requests().empty(); }));
    Restart();
    m_server.Release();
    // The request must end as failed in the new world, without calling `onDone`.
    EXPECT_TRUE(Await(request).Failed());
}

}
