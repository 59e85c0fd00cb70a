/*
 * Checks that a page converts to its scene file name, while values without a scene yield nothing.
 */
#include "spare/shell/stacks/SceneEnumUtilities.h"
#include <gmock/gmock.h>

TEST(SceneEnumUtilities, OnlyPagesHaveScenes) {
    EXPECT_EQ(SceneEnumUtilities::ConvertEnumToScene("menu_main"), "s_menu_main.yaml");
    EXPECT_FALSE(SceneEnumUtilities::ConvertEnumToScene("None") ||
                 SceneEnumUtilities::ConvertEnumToScene(MenuEnums(5)));
}
