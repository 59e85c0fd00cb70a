/*
 * Tests small platform helpers: parsing health figures, asking for a rating and reading a package
 * manifest. The first two run where the platform lacks the service, so what counts is the default
 * result and the log. The manifest is read twice from one JSON table, before and after an author
 * is added.
 */
#include "core/json/JSONSerializer.h"
#include "engine/device/Device.h"
#include "spare/core/platform/AppRating.h"
#include "spare/core/platform/QVHealthMonitor.h"
#include "spare/core/platform/VessaPackageManifest.h"
#include "support/CoreTest.h"

using testing::ElementsAre, testing::StartsWith;
using namespace Quovell;

using PlatformTest = CoreTest;

TEST_F(PlatformTest, ReadsHealthFiguresAndSaysWhatThisPlatformLacks) {
    Device::developmentBuild.Set(true);
    // The figure that is no number becomes 0, and its neighbours keep their places.
    EXPECT_EQ(QVHealthMonitor::HealthData::Parse("80,x,3"), (QVHealthMonitor::HealthData{80, 0, 3}));
    const ExpectedErrors log;
    EXPECT_EQ(QVHealthMonitor::GetHealthData(), QVHealthMonitor::HealthData());
    EXPECT_THAT(log.Texts(), ElementsAre(StartsWith("Invalid health data received")));

    AppRating::RequestReview();
    EXPECT_THAT(log.OtherLines(), testing::Each(StartsWith("App Rating is not supported in platform ")));
    // Each also passes on an empty list, so this count is what proves that anything was logged.
    EXPECT_THAT(log.OtherLines(), testing::SizeIs(2)) << "when it is installed, and when it is asked";
}

TEST_F(PlatformTest, ReadsAPackageManifestWithOrWithoutAnAuthor) {
    const auto json = JSONHashtable::Create(), needed = JSONHashtable::Create();
    needed->Add("core", std::string("2.0"));
    json->Add("name", std::string("ads"));
    json->Add("dependencies", needed->Clone());

    const auto manifest = VessaPackageManifest::From(*json);
    EXPECT_EQ(manifest.name, "ads");
    EXPECT_EQ(manifest.author.name, "");
    EXPECT_THAT(manifest.dependencies, ElementsAre(testing::Pair("core", "2.0")));

    const auto author = JSONHashtable::Create();
    author->Add("url", std::string("example.com"));
    json->Add("author", author->Clone());
    EXPECT_EQ(VessaPackageManifest::From(*json).author.url, "example.com");
}
