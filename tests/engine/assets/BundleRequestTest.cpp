/*
 * Tests how bundles of assets are fetched from files or a server, kept in a cache and opened. A
 * local server hands out small bundles that the tests build themselves, and its count of requests
 * shows whether the cache was used. A request runs over several frames, so tests run frames until
 * it is done and then read either its bundle or its error. Other tests open bundles directly to
 * check loading by name and type, damaged data and long chains of references.
 */
#include "engine/assets/BundleRequest.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/TextAsset.h"
#include "engine/io/BackgroundWriter.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "support/LocalServer.h"
#include "support/WorldTest.h"
#include <semaphore>

using namespace engine;
using testing::HasSubstr;

namespace {

// An asset that does nothing but refer to another of its kind. It serves for long chains and as a
// type that doesn't fit a text.
class ChainLink : public Asset {
public:
    Ref<ChainLink> m_next;
    DESCRIBE(ChainLink, Asset, m_next)
};
REGISTER_TYPE(ChainLink);

// Builds a bundle with a single text asset. A class name that isn't registered makes a bundle that
// arrives whole but can't be read.
std::string Greeting(std::string text, std::string_view className = "TextAsset") {
    const std::string body = EncodeAuthored(Authored::Map({Authored::Text(std::move(text), "m_bytes")}));
    return EncodeBundle({"greetings", {{BundleEntry::Kind::Asset, "texts/hello.txt", "Hello", className, body}}});
}

class BundleRequests : public WorldTest {
protected:
    // Downloads the bundle. Returns the greeting in it, or the error.
    std::string Fetch(BundleVersion version, std::uint32_t checksum = 0) {
        const BundleRequest request(m_server.Address("/greetings"), version, checksum);
        // The request is done in case of failure too, so the wait ends either way and the bundle
        // decides which text is returned.
        EXPECT_TRUE(RunUntil([&] { return request.Done(); }));
        if (!request.Bundle()) return request.Error();
        EXPECT_EQ(request.ResponseCode(), 200);
        const std::string text = request.Bundle()->Load<TextAsset>("texts/hello.txt")->Bytes();
        // A bundle outlives its request, so it is unloaded here; otherwise it would still be
        // loaded at the next fetch.
        request.Bundle()->Unload();
        return text;
    }
    void Offer(std::string bytes) { m_server.On("/greetings", {.body = std::move(bytes)}); }
    std::string CacheFile(BundleVersion version) const {
        return BundleCache::FileOf(m_server.Address("/greetings"), version);
    }

    static constexpr BundleVersion first{0, 1}, second{2, 0};
    LocalServer m_server;
};

TEST_F(BundleRequests, AFileArrivesInTheSecondFrameAndOutlivesItsRequest) {
    const std::string path = Folders::Data() + "/greetings";
    ASSERT_TRUE(Files::Write(path, Greeting("hi")));
    auto request = std::make_unique<BundleRequest>("file://" + path);
    // The second of these asks the network for a plain path. It must fail, although a readable
    // file lies there.
    const BundleRequest missing(path + "-gone"), fromServer(path, {}, 0, BundleRequest::Source::Network);
    // A file is read in the background, but its result is only taken over in the second frame,
    // even when the file is missing. Callers can rely on this fixed delay.
    RunFrames(1);
    EXPECT_FALSE(request->Done() || missing.Done());
    RunFrames(1);
    ASSERT_TRUE(request->Done() && missing.Done());
    EXPECT_EQ(missing.ResponseCode(), 0);
    EXPECT_NE(missing.Error(), "");
    ASSERT_TRUE(RunUntil([&] { return fromServer.Done(); }));
    EXPECT_FALSE(fromServer.Bundle());

    const Ref<AssetBundle> bundle = request->Bundle();
    request.reset();
    // Paths are found regardless of capital letters. Asking for the wrong type gives null and not
    // an error.
    const Ref<TextAsset> hello = bundle->Load<TextAsset>("Texts/Hello.txt");
    EXPECT_EQ(hello->Name(), "Hello");
    EXPECT_FALSE(bundle->Load<ChainLink>("texts/hello.txt"));
    bundle->Unload();
    // Unloading takes the assets along, and the references to both become empty.
    EXPECT_FALSE(bundle || hello);
}

TEST_F(BundleRequests, FramesGoOnWhileAFileIsRead) {
    const std::string path = Folders::Data() + "/greetings";
    ASSERT_TRUE(Files::Write(path, Greeting("hi")));
    std::binary_semaphore goOn{0};
    // Reading a file waits for all writes to its folder.
    BackgroundWriter::Write(path + "-held", "", {}, [&](const std::string&, const std::string&) {
        goOn.acquire();
        return Result<>();
    });
    Clock::SetRepeatable(false); // otherwise the frame would wait for the file
    const BundleRequest request(path);
    auto abandoned = std::make_unique<BundleRequest>(path);
    RunFrames(5);
    EXPECT_FALSE(request.Done());
    // The release has to come before the clock is made repeatable again: from then on a frame
    // waits for the file, and it would wait forever. The abandoned request goes while its file may
    // still be being read, which must not disturb the other one.
    goOn.release();
    abandoned.reset();
    Clock::SetRepeatable(true);
    RunFrames(1);
    EXPECT_TRUE(request.Bundle());
}

TEST_F(BundleRequests, EachKnownVersionIsDownloadedOnce) {
    // Downloads happen for the first version, for the unknown one, for the second version and for
    // the unknown one again, which makes four. Asking for the first version once more gives "old"
    // from the cache, although the server already offers "new".
    Offer(Greeting("old"));
    EXPECT_EQ(Fetch(first), "old");
    EXPECT_EQ(Fetch({}), "old");
    Offer(Greeting("new"));
    EXPECT_EQ(Fetch(first), "old");
    EXPECT_EQ(Fetch(second), "new");
    EXPECT_EQ(Fetch({}), "new");
    EXPECT_EQ(m_server.Requests().size(), 4u);
}

TEST_F(BundleRequests, ABadDownloadGivesAnErrorAndIsNotCached) {
    const std::string good = Greeting("hi");
    // A checksum of 0 means that none is checked. An answer of 302 is refused even with a good
    // bundle in it. The row with the unknown class has to stay last, because the lines after the
    // loop ask for that download again.
    const struct {
        LocalServer::Answer answer;
        std::uint32_t checksum;
        const char* error;
    } cases[] = {
        {{.code = 404}, 0, "404"},
        {{.code = 302, .body = good}, 0, "302"},
        {{.body = "<html>"}, 0, "no bundle"},
        {{.body = good}, Crypto::Crc32(good) + 1, "checksum"},
        {{.body = Greeting("hi", "FromTheFuture")}, 0, "FromTheFuture"},
    };
    for (const auto& [answer, checksum, error] : cases) {
        m_server.On("/greetings", answer);
        EXPECT_THAT(Fetch(first, checksum), HasSubstr(error));
        EXPECT_FALSE(Files::Exists(CacheFile(first))) << error;
    }
    // A bundle that arrived whole but can't be read is not downloaded again: it would be the same.
    const std::size_t downloads = m_server.Requests().size();
    EXPECT_THAT(Fetch(first), HasSubstr("FromTheFuture"));
    EXPECT_EQ(m_server.Requests().size(), downloads);
}

TEST_F(BundleRequests, ADamagedCacheFileIsDownloadedAgain) {
    Offer(Greeting("hello"));
    Fetch(first);
    std::string bytes = Files::Read(CacheFile(first)).value();
    // The path in the bundle contains "hello" too, so the search runs from the end to hit the text
    // itself. If the damage went unnoticed, the result would be "jello".
    bytes[bytes.rfind("hello")] = 'j';
    ASSERT_TRUE(Files::Write(CacheFile(first), bytes));
    EXPECT_EQ(Fetch(first), "hello");
}

TEST_F(BundleRequests, TheCacheDropsOnlyWhatIsOldAndNotLoaded) {
    constexpr int day = 86'400;
    Offer(Greeting("hi"));
    Fetch(first);
    Fetch(second);
    // A day is given in seconds and the clock counts milliseconds, so 10,000 times a day moves it
    // on by ten days. The second version is then fetched from the cache, which renews its last
    // use, while the first has been unused for longer than the five days allowed below.
    Clock::SetDeviceMilliseconds(Clock::DeviceMilliseconds() + 10'000LL * day);
    Fetch(second);
    EXPECT_TRUE(BundleCache::DropUnusedFor(5 * day));
    EXPECT_FALSE(Files::Exists(CacheFile(first)));
    EXPECT_TRUE(Files::Exists(CacheFile(second)));

    // While this request holds the bundle, even a limit of 0 spares its file. DropAll removes the
    // file all the same, but what is already loaded goes on working.
    const BundleRequest inUse(m_server.Address("/greetings"), second);
    RunFrames(2);
    EXPECT_TRUE(BundleCache::DropUnusedFor(0));
    EXPECT_TRUE(Files::Exists(CacheFile(second)));
    EXPECT_TRUE(BundleCache::DropAll());
    EXPECT_FALSE(Files::Exists(CacheFile(second)));
    EXPECT_EQ(inUse.Bundle()->Load<TextAsset>("texts/hello.txt")->Bytes(), "hi");
}

TEST_F(BundleRequests, LoadsOverFramesGiveWhatFitsOrNothingOnceTheBundleHasGone) {
    using enum BundleEntry::Kind;
    const std::string body = EncodeAuthored({});
    // The sheet itself is no text, so a search for texts under its name must skip it and find its
    // two parts in their order. The entry between them belongs to another path and shows that
    // parts needn't follow their asset directly.
    const Ref<AssetBundle> bundle = AssetBundle::Open(EncodeBundle({"sheets",
                                                                    {{Asset, "sheet", "Sheet", "ChainLink", body},
                                                                     {Part, "sheet", "Top", "TextAsset", body},
                                                                     {Asset, "other", "Other", "TextAsset", body},
                                                                     {Part, "sheet", "Foot", "TextAsset", body}}}))
                                        .value();
    const Object& host = Object::Make("Host");
    // The result comes a frame later, so there is none right after the start.
    const auto first = StartForResult(host, AssetBundle::LoadLater<TextAsset>(bundle, "Sheet"));
    const auto all = StartForResult(host, AssetBundle::LoadAllLater<TextAsset>(bundle, "Sheet"));
    EXPECT_FALSE(first.Result() || all.Result());
    RunFrames(1);
    EXPECT_EQ(first.Result().value()->Name(), "Top");
    std::vector<std::string> names;
    for (const Ref<TextAsset>& part : all.Result().value()) names.push_back(part->Name());
    EXPECT_THAT(names, testing::ElementsAre("Top", "Foot"));
    EXPECT_EQ(bundle->LoadAll("sheet").size(), 3u);

    const auto lateFirst = StartForResult(host, AssetBundle::LoadLater(bundle, "sheet"));
    const auto lateAll = StartForResult(host, AssetBundle::LoadAllLater(bundle, "sheet"));
    // The bundle goes while both loads are waiting. They still have to finish, with null and an
    // empty list, or whoever waits for them would never go on.
    bundle->Unload();
    RunFrames(1);
    EXPECT_FALSE(lateFirst.Result().value());
    EXPECT_TRUE(lateAll.Result().value().empty());
}

TEST_F(BundleRequests, ABundleCutOffAnywhereIsRefused) {
    const std::string bytes = Greeting("hi");
    // Tries each length short of the whole, so a cut inside any field of the format is covered.
    for (std::size_t length = 0; length < bytes.size(); ++length)
        EXPECT_FALSE(AssetBundle::Open(bytes.substr(0, length))) << length;
}

TEST_F(BundleRequests, AnEndlessChainOfReferencesEndsInAnError) {
    // Loading a link loads the next one, so without a limit the calls would nest 50,000 deep and
    // could exhaust the stack.
    constexpr int links = 50'000;
    // A deque leaves its elements in place as it grows, so the name stays valid while the body is
    // added. A vector could move it.
    std::deque<std::string> texts;
    BundleContents contents{"chain"};
    for (int i = 0; i < links; ++i) {
        const std::string& name = texts.emplace_back(std::to_string(i));
        const std::string& body =
            texts.emplace_back(EncodeAuthored(Authored::Map({Authored::Text(std::to_string(i + 1), "next")})));
        contents.entries.push_back({BundleEntry::Kind::Asset, name, name, "ChainLink", body});
    }
    const ExpectedErrors errors;
    // The chain is cut with a single error, but the links before the cut are loaded, so the first
    // one has its successor.
    EXPECT_TRUE(AssetBundle::Open(EncodeBundle(contents)).value()->Load<ChainLink>("0")->m_next);
    EXPECT_THAT(errors.Texts(), testing::ElementsAre(HasSubstr("in a row")));
}

TEST(BundleVersions, AreParsedAndPrintedAlike) {
    // The text starts with a 0, which printing must not drop.
    EXPECT_EQ(BundleVersion::Parse("0f343b0931126a20f133d67c2b018a3b").ToText(), "0f343b0931126a20f133d67c2b018a3b");
    EXPECT_FALSE(BundleVersion::Parse("").IsKnown());
}

}
