/*
 * Switches between zones whose pieces come from asset bundles and checks which bundles stay
 * loaded. Builds are broken off at various stages, repeated for the same zone, or asked for a zone
 * whose bundle is lost. After a completed build, just the bundle of the zone in use may be held.
 */
#include "common/bundles/AssetManager.h"
#include "run/track/zones/ZoneInfo.h"
#include "support/FlightTest.h"
#include "support/LoseBundle.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class ZoneBundleTest : public FlightTest {
protected:
    static constexpr int saltmere = 0, temple = 1, beach = 2, retired = int(TrackZone::Deprecated1);

    static void SpringTo(int zone) { Generator().RequestNewTrackMidGame({10, SpringTV::Type::ZoneChange, zone}); }
    static std::vector<std::string> LoadedZones() {
        std::vector<std::string> names;
        // Zones that don't come from a bundle are passed over, as they have nothing to load.
        for (const TrackDatabase::ZoneInfo& zone : Generator().Database().Zones())
            if (zone.isBundle && AssetManager::Instance()->IsBundleLoaded(zone.BundleName()))
                names.push_back(zone.name);
        return names;
    }
};

}

TEST_F(ZoneBundleTest, OnlyOneIsHeldHoweverOftenABuildIsBrokenOff) {
    StartOver(saltmere);
    // From an abort right after the request to one 30 frames into the build, so that loading is
    // broken off at different points.
    for (const int frames : {0, 1, 2, 3, 30}) {
        SpringTo(temple);
        RunFrames(frames);
        Generator().AbortGeneration();
    }
    // Temple comes twice in a row to cover a rebuild that needs the bundle already held.
    for (const int zone : {temple, temple, beach, saltmere}) {
        SpringTo(zone);
        ASSERT_TRUE(FinishBuild());
        EXPECT_THAT(LoadedZones(), ElementsAre(Generator().CurrentZone().name));
    }
}

TEST_F(ZoneBundleTest, AZoneWhosePiecesCannotBeHadGetsThoseOfAnother) {
    LoseBundle("track_saltmere");
    StartOver(beach);
    for (const int zone : {saltmere, saltmere, retired}) {
        // Made anew in each pass, so that an error from an earlier build can't satisfy the check.
        const ExpectedErrors expected;
        SpringTo(zone);
        ASSERT_TRUE(FinishBuild());
        EXPECT_THAT(expected.Texts(), Contains(HasSubstr("Failed to load asset bundle: track_saltmere")));
        EXPECT_THAT(Pieces()[1]->Name(), HasSubstr("temple_track_start"));
        EXPECT_TRUE(Pieces().back()->EndSegment());
    }
    SpringTo(beach);
    ASSERT_TRUE(FinishBuild());
    // The pieces borrowed from the other zone must have been let go as well.
    EXPECT_THAT(LoadedZones(), ElementsAre("Beach"));
}
