/*
 * Checks that both kinds of slash become underscores and a blank name gives an empty tag.
 */
#include "spare/common/bundles/AssetManagerUtility.h"
#include <gmock/gmock.h>

TEST(BundleTags, HaveNoSlashes) {
    EXPECT_EQ(AssetManagerUtility::GetBundleTagForName("zones/temple\\track"), "zones_temple_track");
    EXPECT_EQ(AssetManagerUtility::GetBundleTagForName(" \t"), "");
}
