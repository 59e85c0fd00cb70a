#include "progress/zones/SiteProgress.h"
#include "common/messages/TrackZone.h"
#include "common/saves/PropertyStore.h"
#include "support/CoreTest.h"

using testing::ElementsAre;

namespace {

constexpr std::string_view record = "BuilderSaveData_Beach";

// Test fixture with a building site that has five pins. The first two share a location.
class SiteProgressTest : public CoreTest {
protected:
    static SiteProgress Open() {
        SiteProgress site(
            TrackZone::Beach,
            {{.location = 0}, {.location = 0}, {.location = 1, .variantCount = 3}, {.location = 2}, {.location = 3}});
        while (site.OfferNext()) continue;
        return site;
    }
    static std::vector<int> Offers(const SiteProgress& site) {
        std::vector<int> pins;
        for (const ActivePinData& pin : site.Record().m_activePinData) pins.push_back(pin.m_pinIndex);
        return pins;
    }
    static std::vector<int> Built(const SiteProgress& site) {
        std::vector<int> pins;
        for (const auto& location : site.Record().m_builderLocations) pins.push_back(location.m_pinIndex);
        return pins;
    }
    static std::string Saved() { return PropertyStore::GetActiveProperties().GetString(record); }
};

TEST_F(SiteProgressTest, OffersAFewPinsAndOneForALocation) {
    SiteProgress site = Open();
    EXPECT_THAT(Offers(site), ElementsAre(0, 2, 3));
    site.Build(2, 1);
    EXPECT_EQ(site.OfferNext(), 4);
    site.Build(0, 0);
    EXPECT_EQ(site.OfferNext(), 1);
    EXPECT_EQ(site.OfferNext(), std::nullopt);

    site.Save();
    const SiteProgress again = Open();
    EXPECT_THAT(Offers(again), ElementsAre(3, 4, 1));
    EXPECT_THAT(Built(again), ElementsAre(0, 2, -1, -1));
    EXPECT_EQ(again.Record().m_builderLocations[1].m_chosenVariantIndex, 1);
}

TEST_F(SiteProgressTest, ARecordThatDoesNotFitIsNeitherBuiltOnNorOverwritten) {
    const struct {
        const char* json;
        bool kept, logged;
    } cases[] = {
        {R"({"m_activePinData":[{"m_pinIndex":1},{"m_pinIndex":5}]})", true, true},
        {R"({"m_completePinIndices":[-1]})", true, true},
        {R"({"m_builderLocations":[{"m_pinIndex":9,"m_chosenVariantIndex":0}]})", false, false},
        {R"({"m_builderLocations":[{"m_pinIndex":0,"m_chosenVariantIndex":1}]})", false, false},
        {"no JSON", false, true},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.json);
        const ExpectedErrors errors;
        PropertyStore::Store(record, row.json);
        const SiteProgress site = Open();
        site.Save();
        EXPECT_THAT(Built(site), ElementsAre(-1, -1, -1, -1));
        EXPECT_EQ(Saved() == row.json, row.kept);
        EXPECT_EQ(Offers(site).empty(), row.kept);
        EXPECT_EQ(!errors.Texts().empty(), row.logged);
    }
}

}
