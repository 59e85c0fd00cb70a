#include "content/Builder.h"
#include "engine/io/Files.h"
#include "support/TemporaryFolder.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ContainsRegex, testing::ElementsAre;

TEST(GameRules, RefuseWhatWouldStopThePlayerLater) {
    const TemporaryFolder folder;
    const auto put = [&](std::string_view path, std::string_view text) {
        Files::Write(folder / fmt::format("content/{}", path), text).value();
    };
    put("bundles.yaml", "package: [.]");
    put("settings.yaml", "{}");
    put("pages.yaml", "assets:\n  open: { components: [MenuRoot: { enumID: menu_stats }] }\n"
                      "  lost: { components: [MenuRoot: {}] }\n  mute: { components: [DialogRoot: {}] }");
    put("store.yaml",
        "components: [StoreContent: { stockList: [{ identifier: Ring Prize, supportedPlatforms: [google] },"
        " { identifier: Apple, supportedPlatforms: [ios] }] }]");
    put("wheel.yaml", R"(components:
- WheelOfFortuneRewards:
    BoosterBundleID: Bundle
    normalRewards: [{ id: ring_prize }, { id: Apple }]
    jackpotRewards: [{ id: Bundle }, { id: Ring Price }]
)");
    EXPECT_THAT(content::Build(folder / "content", folder / "package"),
                ElementsAre(ContainsRegex("pages.yaml:3: .*MenuEnums"), ContainsRegex("pages.yaml:4: identifier"),
                            ContainsRegex("wheel.yaml:4: .*\"Apple\""),
                            ContainsRegex("wheel.yaml:5: .*\"Ring Price\"")));
}
