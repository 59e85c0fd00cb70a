/*
 * Gives MistakesIn() a tiny game whose scenes lack things that the start depends on, and checks
 * which of them the returned messages name.
 */
#include "tools/content/MistakesIn.h"
#include <gmock/gmock.h>

using testing::AnyOf, testing::Contains, testing::HasSubstr, testing::Not;

TEST(BootCheck, NamesWhoeverTheFirstLoadOfTheSaveWouldWaitForInVain) {
    const std::vector<std::string> mistakes = MistakesIn(
        {{"bundles.yaml", "{ bundles: [{ name: common, group: appload, holds: [.] }] }"},
         {"scenes/s_boot.yaml", "objects: [{ name: Boot, components: [CoroutineUtils, AppFlow] }]"},
         {"scenes/s_global.yaml", "objects:\n- { name: Levels, components: [XpSystem] }\n"
                                  "- { name: Wheel, active: false, components: [WheelofFortuneAnalytics] }"}});
    // WheelofFortuneAnalytics is in the content, but on an inactive object, and so counts as
    // missing. XpSystem is on an active object and must not be named.
    EXPECT_THAT(mistakes, Contains(HasSubstr("scenes/s_boot.yaml:1: no scene of the game has the component "
                                             "WheelofFortuneAnalytics")));
    EXPECT_THAT(mistakes, Contains(HasSubstr("lacks the component IndependantTimeDelta")));
    EXPECT_THAT(mistakes, Contains(HasSubstr("none takes touches")));
    EXPECT_THAT(mistakes, Not(Contains(AnyOf(HasSubstr("XpSystem"), HasSubstr("CoroutineUtils")))));
}
