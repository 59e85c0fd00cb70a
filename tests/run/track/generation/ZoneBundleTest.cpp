#include "common/bundles/AssetManager.h"
#include "core/json/JSONRecord.h"
#include "engine/io/LocalAnswers.h"
#include "support/FlightTest.h"

using testing::Contains;
using testing::HasSubstr;

namespace {

// Temple counts as a zone with a bundle of its own, which a host offers. The bundle is empty: the pieces are packaged.
class ZoneBundleTest : public FlightTest {
protected:
    static constexpr int saltmere = 0, temple = 1, beach = 2;
    static constexpr std::string_view host = "https://zones.invalid/";

    void SetUp() override {
        StartOver(saltmere);
        Generator().Database().Zones()[temple].isBundle = true;
    }
    static void OfferBundle() {
        AnswerLocally(host, [](const LocalRequest& request) {
            const AssetBundleCatalogue::SerializableAssetBundleCatalogue catalogue{
                {{.name = "track_temple",
                  .filename = "track_temple",
                  .m_bundleType = AssetBundleInfo::AssetBundleType::External}}};
            return HttpResponse{.code = 200,
                                .body = request.address.ends_with("catalogue") ? JSONRecord::Write(catalogue)
                                                                               : EncodeBundle({"track_temple", {}})};
        });
        AssetManager::Instance()->LoadExternalAssetsCatalogue(host);
    }
    static void SpringTo(int zone) { Generator().RequestNewTrackMidGame({10, SpringTV::Type::ZoneChange, zone}); }
    static bool IsBundleLoaded() { return AssetManager::Instance()->IsBundleLoaded("track_temple"); }
};

}

TEST_F(ZoneBundleTest, IsHeldOnceHoweverOftenItsBuildIsBrokenOff) {
    OfferBundle();
    RunFrames(5);
    for (const int frames : {0, 1, 2, 3, 30}) {
        SpringTo(temple);
        RunFrames(frames);
        Generator().AbortGeneration();
    }
    for (const int zone : {temple, temple, saltmere}) {
        SpringTo(zone);
        ASSERT_TRUE(FinishBuild());
        EXPECT_EQ(IsBundleLoaded(), zone == temple);
    }
}

TEST_F(ZoneBundleTest, OneThatHasFailedIsAskedForWithTheNextTrack) {
    {
        const ExpectedErrors expected;
        SpringTo(temple);
        ASSERT_TRUE(FinishBuild());
        EXPECT_THAT(expected.Texts(), Contains(HasSubstr("Failed to load asset bundle: track_temple")));
    }
    OfferBundle();
    RunFrames(5);
    SpringTo(temple);
    ASSERT_TRUE(FinishBuild());
    EXPECT_TRUE(IsBundleLoaded());
}

TEST_F(ZoneBundleTest, AZoneWithoutItsPiecesStillGetsATrack) {
    const ExpectedErrors expected;
    SpringTo(beach);
    ASSERT_TRUE(FinishBuild());
    EXPECT_THAT(expected.Texts(), testing::ElementsAre(HasSubstr("no straight piece")));
    EXPECT_EQ(Generator().CurrentZoneID(), TrackZone::Beach);
    EXPECT_THAT(Pieces()[1]->Name(), HasSubstr("saltmere_track_start"));
    EXPECT_TRUE(Pieces().back()->EndSegment());
}
