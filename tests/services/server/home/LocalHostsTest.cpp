/*
 * Asks the game's built-in hosts for the time and for bundles through ordinary requests, and
 * checks when and by whom they are answered. The fixture opens the hosts, and Await insists that a
 * reply takes exactly one frame. Some tests add a handler of their own with AnswerLocally.
 */
#include "services/server/home/LocalHosts.h"
#include "common/bundles/FileDownloader.h"
#include "common/bundles/Hosts.h"
#include "core/Engine.h"
#include "engine/io/LocalAnswers.h"
#include "engine/text/Date.h"
#include "services/platform/ServiceSettings.h"
#include "support/WorldTest.h"

namespace {

class LocalHostsTest : public WorldTest {
protected:
    LocalHostsTest() { LocalHosts::Open(); }

    HttpResponse Await(const HttpRequest& request) {
        EXPECT_FALSE(request.Done());
        RunFrames(1);
        EXPECT_TRUE(request.Done());
        return request.Response();
    }

    const std::string m_content{Hosts::localContentNetwork};
};

}

TEST_F(LocalHostsTest, AnswerInTheNextFrame) {
    // These milliseconds are the very time expected in the date header, so the host must read the
    // device's clock.
    Clock::SetDeviceMilliseconds(1'728'122'400'000);
    EXPECT_EQ(Await(HttpRequest::Get(std::string(Hosts::localTimeHost))).Header("date"),
              "Sat, 05 Oct 2024 10:00:00 GMT");
    const std::string bundles = FileDownloader::GetCdnExternalAssetBundlesURL();
    EXPECT_TRUE(
        Await(HttpRequest::Get(bundles + "android/external_catalogue")).body.starts_with(R"({"m_bundleInfo":[)"));
    EXPECT_TRUE(Await(HttpRequest::Get(bundles + "android/a_bundle")).Failed());
    EXPECT_TRUE(Await(HttpRequest::Get(bundles + "../../../package/package")).Failed());

    ServiceSettings::gameServer.Set("https://game.example/");
    EXPECT_TRUE(Await(HttpRequest::Get(std::string(Hosts::localTimeHost))).Failed()) << "it only has the device's time";
}

TEST_F(LocalHostsTest, TheLongestPrefixAnswersAndSeesTheRequest) {
    // This prefix is longer than that of the content network, so it wins. The header is sent as
    // "S" and found as "s"; its "a" and the body "b" make "ab".
    AnswerLocally(m_content + "echo", [](const LocalRequest& request) {
        return HttpResponse{.code = 200, .body = request.headers.at("s") + *request.body};
    });
    EXPECT_EQ(Await(HttpRequest::Post(m_content + "echo/1", "b", {.headers = {{"S", "a"}}})).body, "ab");
}

TEST_F(LocalHostsTest, SilenceEndsAtTheTimeOut) {
    int asked = 0;
    // No value means no reply. The handler is asked once and not again in later frames, and the
    // request fails between 3.9 and 4.1 seconds with code 0.
    AnswerLocally(m_content, [&](const LocalRequest&) { return ++asked, std::nullopt; });
    const HttpRequest request = HttpRequest::Get(m_content, {.timeoutSeconds = 4});
    RunSeconds(3.9);
    EXPECT_FALSE(request.Done());
    RunSeconds(0.2);
    EXPECT_TRUE(request.Done() && request.Response().Failed());
    EXPECT_EQ(request.Response().code, 0);
    EXPECT_EQ(asked, 1);
}
