/*
 * Tests the promotion of other games on two levels. The parser tests hand text straight to
 * ParseMetadata, while the others boot the game against a local service that answers with a list
 * of games and with painted pictures. The cache outlasts a boot, so in those tests the order of
 * the boots matters: each one starts with what the last one left. A boot chooses its list first
 * and then waits for the menu and the downloads.
 */
#include "common/VersionIdentifiers.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/LocalAnswers.h"
#include "engine/io/Paths.h"
#include "engine/ui/Image.h"
#include "menus/promotions/crosspromo/KVXPromoDataParser.h"
#include "menus/promotions/crosspromo/KVXPromoUI_FullScreenPlacement.h"
#include "menus/promotions/crosspromo/KVXPromoUI_FullScreenView.h"
#include "menus/promotions/crosspromo/KVXPromoUI_LaunchButton.h"
#include "shell/gestures/GestureMonitorBlocker.h"
#include "shell/stacks/MenuStack.h"
#include "support/BootedGameTest.h"
#include "support/WorldTest.h"
#include <fmt/ranges.h>

namespace {

using testing::ElementsAre;

// The game gets this as its setting, and the pictures in the lists lie below it too, so the local
// handler answers for both.
constexpr std::string_view service = "https://games.invalid/";

// Doubled braces stand for single ones in the result, {0} is the name and {1} the service. Each
// game has an icon and a poster, so a list of two games leads to four picture requests.
std::string Game(std::string_view name) {
    return fmt::format(R"("{0}": {{"enabled": 1, "storelink": "https://store.invalid/{0}",
        "iconimage": {{"width": 64, "height": 64, "url": "{1}{0}-icon"}},
        "mainimages": [{{"width": 1080, "height": 1920, "url": "{1}{0}-main"}}]}})",
                       name, service);
}

// Returns a list of games. It is padded with spaces, because a shorter answer doesn't count as content.
std::string ListOf(std::vector<std::string> names, std::string_view first) {
    std::string games;
    for (const std::string& name : names) games += ", " + Game(name);
    // With fmt/ranges the names are printed in brackets and quotes, which is also a JSON array.
    // The last field adds 1024 spaces after the closing brace, where JSON allows them.
    return fmt::format(
        R"({{"vrisk_router": {{"1.0": "root"}}, "root": {{"SystemEnabled": 1, "FirstAd": "{}", "Ads": {}}}{}}}{:1024})",
        first, names, games, "");
}

class KVXPromoDataParserTest : public WorldTest {
protected:
    // Language and screen are fixed, and the tests choose their data to suit them. Only the
    // version varies.
    static std::optional<KVXPromoMetaData> Parse(std::string_view text, std::string version = "1.7") {
        return KVXPromoDataParser::ParseMetadata(text, {"vrisk_router", version, "zh", {1080, 2340}});
    }
};

TEST_F(KVXPromoDataParserTest, TheLatestRouteThatTheGameHasReachedCounts) {
    // Versions are compared part by part. 1.10 is later than 1.7.0 and gets "c", though as a
    // decimal number it would be smaller. A missing part comes before a zero, so 1.7 hasn't
    // reached 1.7.0 and gets "b" from 1.5. "soon" is no version and is passed over, and 0.9 has
    // reached no route at all.
    const std::string_view file = R"({"vrisk_router": {"2.0": "c", "1.0": "a", "soon": "c", "1.5": "b", "1.7.0": "c"},
        "a": {"FirstAd": "a", "Ads": []}, "b": {"FirstAd": "b", "Ads": []}, "c": {"FirstAd": "c", "Ads": []}})";
    for (const auto& [version, root] : {std::pair("1.7", "b"), {"1.0", "a"}, {"2.0", "c"}, {"1.10", "c"}, {"0.9", ""}})
        EXPECT_EQ(Parse(file, version).value_or(KVXPromoMetaData()).launchButtonMeta.FirstAd, root) << version;
    // The last two are valid JSON, but one route leads to a root that doesn't exist and the other
    // to a root without any content. Both give no result rather than an empty one.
    for (const char* broken :
         {"", "[]", "<html>", R"({"vrisk_router": {"1": "gone"}})", R"({"vrisk_router": {"1": "a"}, "a": {}})"})
        EXPECT_FALSE(Parse(broken)) << broken;
}

TEST_F(KVXPromoDataParserTest, PlatformLanguageAndScreenChooseAndBrokenGamesAreLeftOut) {
    // A key that ends in -android goes before the plain one, so the text "1" switches the system
    // on against the plain 0. If the special key holds null, the plain one counts. The text for
    // "zh" is empty, so the default is used.
    const auto metaData = Parse(R"({"vrisk_router": {"1": "root"}, "PressToPlayString": {"zh": "", "default": "Play"},
        "root": {"SystemEnabled": 0, "SystemEnabled-android": "1", "Ads": ["off", "local", 7, "missing", "good"]},
        "off": {"enabled": 0},
        "local": {"enabled": 1, "storelink": "file:///grid/1", "iconimage": {"width": 1, "height": 1, "url": "i"},
                  "mainimages": [{"width": 1, "height": 1, "url": "m"}]},
        "good": {"enabled": 1, "storelink": "https://store.invalid/", "iconimage-android": null,
                 "iconimage": {"width": 1, "height": 1, "url": "plain", "url-android": "ours"},
                 "mainimages": [3, {"width": 0, "height": 2340, "url": "flat"}, {"width": 2340, "height": 2340, "url": "square"},
                                {"width": 1080, "height": 1920, "url": "small"}, {"width": 1242, "height": 2208, "url": "large"}]}})");
    ASSERT_TRUE(metaData && metaData->IsSystemEnabled);
    EXPECT_EQ(metaData->PressToPlayString, "Play");
    // Only "good" is left of five entries: "off" is disabled, "local" has no web address as its
    // store link, 7 is no name and "missing" has no entry.
    ASSERT_EQ(metaData->allAds.size(), 1u);
    EXPECT_EQ(metaData->allAds[0].IconTexture.URL, "ours");
    // The poster nearest in shape to the screen wins. The screen's width is 0.46 of its height,
    // "small" and "large" have 0.56 and "square" has 1. Of the two with the same shape the larger
    // is taken. The 3 and the picture without width are skipped.
    EXPECT_EQ(metaData->allAds[0].FullScreenTexture.URL, "large");
}

class CrossPromotionTest : public BootedGameTest {
protected:
    // An empty list makes the request for the list fail, as if the game were offline, while
    // pictures are still answered. The handler reads the members at each request, so they can be
    // changed between boots.
    [[nodiscard]] bool BootWith(std::string list) {
        m_list = std::move(list);
        m_pictureRequests = 0;
        Launch({"--set", fmt::format("cross-promotion={}", service)});
        AnswerLocally(service, [this](const LocalRequest& request) {
            // The list is recognised by its path and the game's own version. Any other request
            // below the service counts as one for a picture.
            if (request.address.contains(
                    fmt::format("/prod/info?title=vrisk&version={}&country=", VersionIdentifiers::Version)))
                return m_list.empty() ? HttpResponse{.error = "offline"} : HttpResponse{.code = 200, .body = m_list};
            ++m_pictureRequests;
            return HttpResponse{.code = 200,
                                .body = m_picturesAreBroken ? std::string(2000, '<') : Poster(request.address)};
        });
        if (!ReachMenu()) return false;
        RunSeconds(0.7);
        return true;
    }
    // The colour comes from a hash of the address, so a picture looks the same at each boot.
    // Posters measure 54 by 96, the same shape as the 1080 by 1920 in the list. The zero bytes
    // after the PNG make the answer long enough to count as content.
    static std::string Poster(std::string_view address) {
        const std::uint32_t hash = StableHash(address);
        const Colour32 colour{std::uint8_t(hash), std::uint8_t(hash >> 8), std::uint8_t(hash >> 16), 255};
        return Picture::Filled(54, address.ends_with("icon") ? 54 : 96, colour).ToPng() + std::string(1024, '\0');
    }
    static bool ButtonShows() { return Scene::FindFirst<KVXPromoUI_LaunchButton>()->IsShowing(); }
    // An empty name means that the view is closed or was never made.
    static std::string GameOnView() {
        const auto view = Scene::FindFirst<KVXPromoUI_FullScreenView>();
        return view && view->Active() ? view->CurrentAd().Name : "";
    }
    // The list is a file in the cache as well: two games make 1 + 4 = 5 files.
    static std::size_t CachedFiles() { return Files::List(Paths::Join(Folders::Data(), "grid")).value().size(); }
    std::string GameAfter(std::string_view touches) {
        Play(touches);
        RunSeconds(0.4);
        return GameOnView();
    }

    std::string m_list;
    bool m_picturesAreBroken = false;
    // BootWith sets this to zero, so it counts the requests since the latest boot.
    int m_pictureRequests = 0;
};

// The view opens at "snails", the first ad, and the list goes round in both directions: "tides" is
// followed by "kites", and going back from "kites" leads to "tides" again. A drag over 0.6 of the
// screen turns the page, one over 0.2 doesn't.
TEST_F(CrossPromotionTest, TheButtonOpensItsGameAndEveryWayOutFreesTheInput) {
    ASSERT_TRUE(BootWith(ListOf({"kites", "snails", "tides"}, "snails")));
    EXPECT_EQ(GameAfter("tap MoreGamesButton"), "snails");
    EXPECT_FALSE(GestureMonitorBlocker::GesturesAllowed());
    SavePicture("more-games");
    EXPECT_EQ(GameAfter("tap NextGameButton"), "tides");
    EXPECT_EQ(GameAfter("drag 0.8 0.5 0.2 0.5 0.3"), "kites");
    EXPECT_EQ(GameAfter("drag 0.5 0.5 0.7 0.5 0.3"), "kites") << "a short drag springs back";
    EXPECT_EQ(GameAfter("tap PreviousGameButton"), "tides");
    // This Ref doesn't keep the texture alive, so it can tell after closing whether the view has
    // let go of its pictures.
    const Ref<Texture> poster = Scene::FindFirst<KVXPromoUI_FullScreenView>()
                                    ->GetObject()
                                    .FindChild("Window/Pages/Current")
                                    ->Get<Image>()
                                    .GetTexture();
    ASSERT_TRUE(poster);
    Play("tap GetGameButton");
    EXPECT_THAT(Device::OpenedAddresses(), ElementsAre("https://store.invalid/tides"));

    EXPECT_EQ(GameAfter("key Escape"), "");
    EXPECT_TRUE(GestureMonitorBlocker::GesturesAllowed());
    EXPECT_EQ(m_events->Count("OnDialogShown"), 0) << "the same press has asked whether to quit";
    EXPECT_FALSE(poster) << "it is still in memory";

    // Each opening starts one game further than the opening before: "snails", "tides", "kites" and
    // "snails" again. Where the player left the view doesn't matter, since it was closed at
    // "tides" and opens next at "kites".
    EXPECT_EQ(GameAfter("tap MoreGamesButton"), "tides");
    EXPECT_EQ(GameAfter("tap CloseGamesButton"), "");
    EXPECT_EQ(GameAfter("tap MoreGamesButton"), "kites");
    // A change of page has to close the view as well. After that, Escape belongs to the menu again
    // and leads from the options back to the main menu.
    MenuStack::MoveToPage(MenuEnums::menu_options);
    RunSeconds(0.4);
    EXPECT_TRUE(GestureMonitorBlocker::GesturesAllowed());
    EXPECT_EQ(GameAfter("key Escape"), "");
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), MenuEnums::menu_main);
    EXPECT_EQ(GameAfter("tap MoreGamesButton"), "snails") << "and the program ends with the view open";
}

TEST_F(CrossPromotionTest, OnlyADownloadThatFailsLeavesTheListInTheCache) {
    m_picturesAreBroken = true; // as if the network answered with a login page, as in a hotel
    ASSERT_TRUE(BootWith(ListOf({"kites", "snails"}, "kites")));
    EXPECT_FALSE(ButtonShows());
    EXPECT_EQ(m_pictureRequests, 4) << "each once";
    EXPECT_EQ(CachedFiles(), 1u);

    m_picturesAreBroken = false;
    // The list can't be fetched now and comes from the cache. The first start downloads the four
    // pictures that were broken before, the second needs none.
    for (const int pictures : {4, 0}) { // the cache has them at the second start
        ASSERT_TRUE(BootWith(""));
        EXPECT_TRUE(ButtonShows());
        EXPECT_EQ(m_pictureRequests, pictures);
        EXPECT_EQ(CachedFiles(), 5u);
    }

    const std::string list = ListOf({"kites", "snails"}, "kites");
    // The answers are no JSON, a good list made too long by 65536 spaces, and one too short to be
    // content. The second boot of each round is offline and shows that the game doesn't go back to
    // an older list either.
    for (const std::string& unusable : {std::string(2000, '<'), list + std::string(64 << 10, ' '), std::string("{}")}) {
        ASSERT_TRUE(BootWith(unusable));
        EXPECT_FALSE(ButtonShows());
        ASSERT_TRUE(BootWith(""));
        EXPECT_FALSE(ButtonShows());
    }
    EXPECT_EQ(CachedFiles(), 4u) << "a short answer is a message, and is not kept";

    ASSERT_TRUE(BootWith(ListOf({"snails"}, "kites")));
    // One list and the two pictures of "snails" remain, so the pictures of a game that has left
    // the list are removed. "kites" is still named as the first ad but isn't in the list, so the
    // view opens at "snails".
    EXPECT_EQ(CachedFiles(), 3u);
    EXPECT_EQ(GameAfter("tap MoreGamesButton"), "snails");
}

}
