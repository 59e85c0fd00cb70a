#include "CharactersTest.h"
#include "common/events/LoadEvent.h"
#include "common/messages/schema/StoreEffectMessages.h"
#include "progress/characters/CharacterSaveDataManager.h"
#include "progress/characters/cards/CardSources.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/rewards/DailyRewards.h"
#include "progress/wheel/WheelOfFortuneRewards.h"
#include "progress/zones/HappinessSystem.h"
#include "support/ServerTuning.h"

using testing::ElementsAre;

namespace {

using enum PowerUpType;

class CharacterRecordsTest : public CharactersTest {
protected:
    static CharacterSaveDataManager& Records() { return CharacterState::GetCharacterSaveDataManager(); }
    static void LoadWith(std::initializer_list<std::pair<std::string_view, std::string>> properties) {
        for (const auto& [name, value] : properties) PropertyStore::Store(name, value);
        LoadEvent::GenerateEvent(PropertyStore::GetActiveProperties());
    }
    static std::vector<std::string> SavedRecords() {
        PropertyStore::SaveImmediate();
        std::vector<std::string> records;
        for (const auto& property : PropertyStore::GetActiveProperties().properties)
            if (property.name.starts_with("CharID_")) records.push_back(property.name + "=" + property.value);
        return records;
    }
};

TEST_F(CharacterRecordsTest, OnlyWhatThePlayerHasIsSaved) {
    const std::string zolt =
        R"(CharID_Zolt={"m_flags":1,"m_powerUps":{"m_data":[]},"m_upgrades":{"m_data":[]},"m_cards":0})";
    Records().SetCharacterUnlockState("Zolt", false);
    Records().SetCharacterUnlockState("Android", true);
    EXPECT_THAT(SavedRecords(), ElementsAre(zolt));

    Records().SetsCardsCollected("Ottel", 12);
    Records().SetPowerUpCount("Ottel", Magnet, 3);
    EXPECT_THAT(
        SavedRecords(),
        ElementsAre(
            zolt,
            R"(CharID_Ottel={"m_flags":0,"m_powerUps":{"m_data":[1537]},"m_upgrades":{"m_data":[]},"m_cards":12})"));

    Records().SetsCardsCollected("Ottel", -5);
    Records().SetPowerUpCount("Ottel", Magnet, 0);
    EXPECT_THAT(SavedRecords(), ElementsAre(zolt));
}

TEST_F(CharacterRecordsTest, ADamagedRecordCostsOnlyItself) {
    LoadWith({{"CharID_Ottel", "{\"m_flags\":"}, {"CharID_Nubbs", R"({"m_flags":5,"m_upgrades":{"m_data":[51201]}})"}});
    EXPECT_FALSE(CharacterState::CharacterUnlocked("Ottel"));
    EXPECT_TRUE(CharacterState::CharacterUnlocked("Nubbs"));
    EXPECT_EQ(Records().GetPowerUpLevel("Nubbs", Magnet), 5); // the save says 100, but 5 is the highest level
}

// Older saves identify heroes by position. Position 10 is retired, and its values must not replace those of Zolt.
TEST_F(CharacterRecordsTest, AnOlderSaveIsBroughtOver) {
    PropertyStore::Remove("CharSelectID");
    const std::int64_t position = std::int64_t(1) << 32;
    LoadWith(
        {{"CharacterState", "0101"},
         {"Magnet", "4,2,x,3,7,4,1,x,0,0,0,0,0,0,0,0,0,0,0,0,9,5,8"},
         {"CharacterSelection", "3"},
         {"CharacterCardSystem_SaveData", fmt::format(R"({{"m_cardInventory":{{"m_valuesToSerialize":[6,{},{},{}]}}}})",
                                                      2 * position + 11, 10 * position + 99, 83 * position + 1)}});
    const struct {
        const char* id;
        bool unlocked;
        int magnets, level, cards;
    } expected[] = {
        {"Zolt", true, 4, 2, 6}, {"Ottel", true, 0, 3, 0}, {"Nubbs", false, 7, 0, 11}, {"Gekka", true, 1, 0, 0}};
    for (const auto& [id, unlocked, magnets, level, cards] : expected) {
        SCOPED_TRACE(id);
        EXPECT_EQ(CharacterState::CharacterUnlocked(id), unlocked);
        EXPECT_EQ(Records().GetPowerUpCount(id, Magnet), magnets);
        EXPECT_EQ(Records().GetPowerUpLevel(id, Magnet), level);
        EXPECT_EQ(CardsOf(id), cards);
    }
    EXPECT_EQ(Carousel::FrontCharacterID(), "Gekka");
}

TEST_F(CharacterRecordsTest, AChoiceOutlastsANewTuningAndOnlyTheUnlockedCanBeChosen) {
    PropertyStore::SaveImmediate();
    Choose("Ottel");
    TuneFromServer({});
    EXPECT_EQ(Carousel::FrontCharacterID(), "Ottel");
    EXPECT_EQ(Carousel::CycleCharacter(/*reversed=*/true), "Zolt");

    Carousel::Instance()->MoveRight();
    EXPECT_EQ(Carousel::FrontCharacterID(), "Zolt");
    LoadWith({{"CharSelectID", "Nubbs"}});
    EXPECT_EQ(Carousel::FrontCharacterID(), "Zolt");
}

TEST_F(CharacterRecordsTest, AHeroWhoHasLeftTheRosterGivesWayToZolt) {
    LoadWith({{"CharID_Jibbet", R"({"m_flags":1})"}, {"CharSelectID", "Jibbet"}});
    EXPECT_TRUE(CharacterState::CharacterUnlocked("Jibbet"));
    EXPECT_EQ(Carousel::FrontCharacterID(), "Zolt");
}

TEST_F(CharacterRecordsTest, TheWholeRosterIsShownToANewPlayer) {
    EXPECT_EQ(Carousel::CharactersToShow(), Characters::Tuning().CharacterIDs());
}

TEST_F(CharacterRecordsTest, EveryCharacterCanBeWonWithoutALiveEvent) {
    std::set<std::string> onTheWheel;
    WheelOfFortuneRewards& wheel = *WheelOfFortuneRewards::Instance();
    for (int seed = 0; seed < 50; ++seed) {
        wheel.LoadJackpot("");
        wheel.LayOut(seed);
        const std::string& hero = wheel.GetSegments()[WheelOfFortuneRewards::JackpotSegment].entry->m_character;
        onTheWheel.insert(hero);
        EXPECT_EQ(CardSources::CharacterObtainable("Brinza"), hero == "Brinza");
    }
    for (const std::string& id : Characters::Tuning().CharacterIDs()) {
        const TrackZone site = HappinessSystem::Instance()->GetZoneFromCharacterReward(id);
        const bool fromASite = site != TrackZone::Invalid && ProgressionManager::IsZoneAvailable(site);
        EXPECT_TRUE(CharacterState::CharacterUnlocked(id) || fromASite || onTheWheel.contains(id) ||
                    DailyRewards::GetPrize(DailyRewards::LastDayIndex).m_character == id)
            << id;
    }
}

// Each hero needs a strength, and the early heroes the longest power-ups. Otherwise players would never use some
// heroes, and would soon drop the first ones.
TEST_F(CharacterRecordsTest, EachHeroExcelsInAWayOfHisOwnAndTheEarlyOnesLongest) {
    std::set<std::set<PowerUpType>> ways;
    std::map<PowerUpType, float> longestOfEarly, longestOfLate;
    for (const std::string& id : Characters::Tuning().CharacterIDs()) {
        const GameData_Character& hero = *Characters::Find(id);
        const bool isLate = CharacterCardSystem::CompareRarity(hero.cardRarity, CharacterCardRarity::Rare) > 0;
        std::set<PowerUpType> strengths;
        for (const PowerUpType type : PowerUpsInventory::UpgradeablePowerUps) {
            const int highest = hero.GetMaximumLevelForPowerUp(type);
            const float seconds = hero.GetPowerUpData()->GetPowerUpLevel(type, highest)->durationSeconds;
            if (seconds > hero.defaultRaritySettings->powerUps->GetPowerUpLevel(type, highest)->durationSeconds)
                strengths.insert(type);
            float& longest = (isLate ? longestOfLate : longestOfEarly)[type];
            longest = std::max(longest, seconds);
        }
        EXPECT_FALSE(strengths.empty()) << id;
        EXPECT_TRUE(ways.insert(strengths).second) << id;
    }
    for (const auto& [type, seconds] : longestOfEarly) EXPECT_GT(seconds, longestOfLate[type]) << NameOf(type);
}

TEST_F(CharacterRecordsTest, AnEventsCardsCanBeHadWhileItLasts) {
    EXPECT_FALSE(CardSources::CharacterObtainable("Zolt"));
    StartCardEvent("Zolt");
    EXPECT_TRUE(CardSources::CharacterObtainable("Zolt"));
    RemoveEvent("cards");
    EXPECT_FALSE(CardSources::CharacterObtainable("Zolt"));
    StartEvent({.id = "offer", .effects = {GameServerAPI::EventEffectStoreCards{"offer", "Zolt", 5}}});
    EXPECT_TRUE(CardSources::CharacterObtainable("Zolt"));
}

}
