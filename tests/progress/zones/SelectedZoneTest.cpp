#include "progress/zones/SelectedZone.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "progress/levels/ProgressionManager.h"
#include "support/CoreTest.h"
#include "support/FlowText.h"

namespace {

using enum TrackZone;

// Test fixture with a player of level 1, to whom two zones are open.
class SelectedZoneTest : public CoreTest {
protected:
    SelectedZoneTest() {
        AddAuthored<ProgressionManager>(Object::Make("Levels"),
                                        "{ progressionData: ["
                                        "{ unlockedZone: Saltmere, unlockedAnimalFriend: None },"
                                        "{ unlockedZone: Temple, unlockedAnimalFriend: None },"
                                        "{ unlockedZone: Rimeholt, unlockedAnimalFriend: None, "
                                        "unlockingLevel: 20 }] }");
        Make<ZoneIndexMapper>();
        Make<SelectedZone>();
        RunFrames(1);
    }
    static void StartWith(std::initializer_list<std::pair<std::string_view, std::string_view>> save) {
        for (const auto& [name, value] : save) PropertyStore::Store(name, value);
        LoadEvent::GenerateEvent(PropertyStore::GetActiveProperties());
        SelectedZone::Instance()->ChooseFirst();
    }
    static std::string Saved(std::string_view name) {
        EventDispatch::GenerateEvent("OnGameDataSaveRequest");
        return PropertyStore::GetActiveProperties().GetString(name);
    }
};

TEST_F(SelectedZoneTest, ReadsTheStartZoneOfAnySave) {
    const struct {
        const char* saved;
        TrackZone zone;
    } cases[] = {{"Temple", Temple}, {"1", Temple}, {"Atlantis", Saltmere}, {"Rimeholt", Saltmere}, {"-4", Saltmere}};
    for (const auto& [saved, zone] : cases) {
        StartWith({{"StartZoneIndex", saved}});
        EXPECT_EQ(SelectedZone::ID(), zone) << saved;
    }
    ZoneState::Of(Temple).trackAvailable = false;
    StartWith({{"StartZoneIndex", "Temple"}});
    EXPECT_EQ(SelectedZone::ID(), Saltmere);
}

TEST_F(SelectedZoneTest, OnlyAnOpenZoneIsSaved) {
    StartWith({{"RevealedZonesState", "1"}});
    for (const TrackZone closed : {Temple, Rimeholt}) {
        SelectedZone::Instance()->MoveTo(closed);
        EXPECT_EQ(SelectedZone::ID(), closed);
        EXPECT_EQ(Saved("StartZoneIndex"), "");
    }
    EXPECT_EQ(SelectedZone::CurrentBuilderZone(), Temple);
    EventDispatch::GenerateEvent("MainMenuActive");
    EXPECT_EQ(SelectedZone::CurrentBuilderZone(), Saltmere);

    EventDispatch::GenerateEvent("OnZoneRevealed", Temple);
    SelectedZone::Instance()->MoveTo(Temple);
    EXPECT_EQ(Saved("StartZoneIndex"), "Temple");
    EXPECT_EQ(Saved("LastSelectedBuilder"), "Temple");
    EXPECT_EQ(Saved("RevealedZonesState"), "3");
}

}
