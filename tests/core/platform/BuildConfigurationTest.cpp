/*
 * Checks the lines written for an Android build and what the configuration assets report when they
 * are validated. Private settings are filled in by member name, since the assets offer no setters
 * to these tests.
 */
#include "core/platform/AndroidConfigurationAsset.h"
#include "core/platform/AndroidGradleDependency.h"
#include "core/platform/AndroidManifestMetadata.h"
#include "core/platform/AppleConfigurationAssets.h"
#include "core/platform/QVCoreConfigurationAsset.h"
#include "support/CoreTest.h"

using testing::ElementsAre, testing::SizeIs;
using namespace Quovell;

using BuildConfigurationTest = CoreTest;

template <class T> static T& Field(Asset& asset, std::string_view name) {
    // The member's address comes without its type and the cast is unchecked, so T must be exactly
    // the type of the named member.
    return *static_cast<T*>(FindMember(asset, name).Field());
}

TEST_F(BuildConfigurationTest, WritesLinesForAnAndroidBuild) {
    const AndroidBillOfMaterials dependency("group:library:1.2.3");
    // Only the part after the last colon is the version; the name keeps group and library.
    EXPECT_EQ(dependency.Name(), "group:library");
    EXPECT_EQ(dependency.ToString(), "group:library:1.2.3");
    EXPECT_EQ((AndroidManifestMetadata{"a", "b", MetadataValueType::Resource}.FormatMetadataString("  ")),
              R"(  <meta-data android:name="a" android:resource="b" />)");
}

TEST_F(BuildConfigurationTest, ValidationNamesEachMistake) {
    auto& android = Asset::Make<AndroidConfigurationAsset>();
    Field<std::string>(android, "gradleFileOverride") = "/missing.gradle";
    auto& apple = Asset::Make<iOSConfigurationAsset>();
    // The first icon's name is a single space, which counts as missing.
    Field<std::vector<iOSConfigurationAsset::AlternateIcon>>(apple, "alternateIconData") = {{" ", Texture::White()},
                                                                                            {"Plain"}};
    Field<std::vector<std::string>>(apple, "includedFrameworks") = {"Own.framework", "GameKit.framework"};

    const ExpectedErrors errors;
    android.Validate();
    apple.Validate();
    EXPECT_THAT(errors.Texts(), ElementsAre("Path to QVCore Gradle file not valid: /missing.gradle",
                                            "Alternate icons require a name.", "Alternate icons must be 1024x1024px."));
    // Three entries come back for the two configured above, so the asset adds to the given list.
    EXPECT_THAT(apple.IncludedFrameworks(), SizeIs(3));
    EXPECT_THAT(apple.GetIncludedNativeFiles(), SizeIs(12));

    auto& core = Asset::Make<QVCoreConfigurationAsset>();
    // Equal addresses show that a second call returns the same asset instead of making another.
    EXPECT_EQ(&core.AndroidConfig(), &core.AndroidConfig());
    EXPECT_THAT(core.macOSConfig().GetIncludedNativeFiles(), SizeIs(6));
}
