#include "spare/services/platform/identity/VersionTexts.h"
#include <gmock/gmock.h>

TEST(VersionTexts, AreThreeNumbers) {
    using namespace VersionIdentifiers;
    EXPECT_EQ(TryParseStringToInts(IntsToString(7, 10, 0)), (Numbers{7, 10, 0}));
    for (const char* text : {"", "7.7", "7.7.0.1", "7.x.0"}) EXPECT_FALSE(IsValidVersionString(text)) << text;
    EXPECT_EQ(CheckVersionNumbers("7.8.0", "7.7.5", 0), Comparison::Equal);
    EXPECT_EQ(CheckVersionNumbers("7.8.0", "7.7.5", 1), Comparison::Newer);
    EXPECT_EQ(CheckVersionNumbers("7.7.4", "7.7.5", 2), Comparison::Older);
}
