#include "content/Builder.h"
#include "engine/io/Files.h"
#include "support/TemporaryFolder.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::AnyOf, testing::Contains, testing::HasSubstr, testing::Not;

TEST(BootCheck, NamesWhoeverTheFirstLoadOfTheSaveWouldWaitForInVain) {
    const TemporaryFolder folder;
    const auto put = [&](std::string_view path, std::string_view text) {
        Files::Write(folder / fmt::format("content/{}", path), text).value();
    };
    put("bundles.yaml", "{ bundles: [{ name: common, group: appload, holds: [.] }] }");
    put("scenes/s_boot.yaml", "objects: [{ name: Boot, components: [CoroutineUtils, AppFlow] }]");
    put("scenes/s_global.yaml", "objects:\n- { name: Levels, components: [XpSystem] }\n"
                                "- { name: Wheel, active: false, components: [WheelofFortuneAnalytics] }");

    const std::vector<std::string> mistakes = content::Build(folder / "content", folder / "package");
    EXPECT_THAT(mistakes, Contains(HasSubstr("scenes/s_boot.yaml:1: no scene of the game has the component "
                                             "WheelofFortuneAnalytics")));
    EXPECT_THAT(mistakes, Contains(HasSubstr("lacks the component IndependantTimeDelta")));
    EXPECT_THAT(mistakes, Contains(HasSubstr("none takes touches")));
    EXPECT_THAT(mistakes, Not(Contains(AnyOf(HasSubstr("XpSystem"), HasSubstr("CoroutineUtils")))));
}
