/*
 * Checks how power-up amounts are written, read and counted, and how boosters take slots and make
 * enemies golden. The value tests go through JSON text, while the booster tests first add a
 * Boosters object with authored fields and then use its static calls. Active boosters and the
 * golden pattern are state shared by those calls, so their order matters.
 */
#include "common/AppModes.h"
#include "core/json/JSONRecord.h"
#include "run/RunObjectsTest.h"
#include "run/powerups/Boosters.h"
#include "support/CharacterTuning.h"

using testing::ElementsAre;
using enum PowerUpType;

namespace {

class PowerUpsTest : public RunObjectsTest {
protected:
    // Asks once per enemy, in order, and numbers them from 1.
    static std::vector<int> GoldenAmong(int count) {
        std::vector<int> golden;
        for (int enemy = 1; enemy <= count; ++enemy)
            if (Boosters::IsNextEnemyGolden()) golden.push_back(enemy);
        return golden;
    }
    void AddBoosters(std::string_view fields) {
        AddAuthored<Boosters>(Object::Make("Boosters"), fields);
        RunFrames(1);
        Give(Booster_GoldenEnemy, 1);
    }
};

// An entry is the value times 512 plus the type, which is 2 for HeadStart: 1 gives 514, and the
// largest value, 8,388,607, gives 4,294,966,786. Zero and negative values remove the entry set
// before.
TEST_F(PowerUpsTest, ValuesKeepWithinTheirBits) {
    const std::pair<int, std::string> cases[] = {{1, R"({"m_data":[514]})"},
                                                 {9'000'000, R"({"m_data":[4294966786]})"},
                                                 {0, R"({"m_data":[]})"},
                                                 {-1, R"({"m_data":[]})"}};
    for (const auto& [value, text] : cases) {
        PowerUpValues values;
        values.SetPowerUpValue(HeadStart, 5);
        values.SetPowerUpValue(HeadStart, value);
        EXPECT_EQ(JSONRecord::Write(values), text);
        EXPECT_EQ(JSONRecord::Read<PowerUpValues>(text)->GetPowerUpValue(HeadStart), Clamp(value, 0, 8'388'607));
    }
}

// 812 holds the unknown type 300. 514 and 1026 are both HeadStart, with 1 and 2, so the later
// stays. The entry 1 has the value zero and is kept, unlike a zero that is set.
TEST_F(PowerUpsTest, ReadingDropsUnknownTypesKeepsTheLaterOfTwoAndKeepsZero) {
    EXPECT_EQ(JSONRecord::Write(*JSONRecord::Read<PowerUpValues>(R"({"m_data":[812,1,514,1026]})")),
              R"({"m_data":[1,1026]})");
}

TEST_F(PowerUpsTest, CountsAreSharedOrPerCharacterOrNotKept) {
    const struct {
        PowerUpType type;
        int own, others;
    } cases[] = {{HeadStart, 2, 2}, {Magnet, 2, 0}, {RollBoost, 0, 0}};
    for (const auto& [type, own, others] : cases) {
        Give(type, 2);
        EXPECT_EQ(Owned(type), own);
        EXPECT_EQ(PowerUpsInventory::GetPowerUpCount(type, "Pyrra"), others);
    }
}

// The second Magnet call finds the level already at its top of 1, and the Shield call adds
// nothing.
TEST_F(PowerUpsTest, OnlyAnUpgradeThatRaisesALevelIsAnnounced) {
    TuneCharacters(1, /*maxLevel=*/1);
    PowerUpsInventory::ModifyPowerUpLevel(DoubleRing, "Zolt", 1, "Rings", 500, 0);
    PowerUpsInventory::ModifyPowerUpLevel(Shield, "Zolt", 0, "Rings", 500, 0);
    for (int i = 0; i < 2; ++i) PowerUpsInventory::ModifyPowerUpLevel(Magnet, "Zolt", 1, "Rings", 500, 0);
    EXPECT_THAT(m_events.Lines({"PowerUpLeveledUp"}), ElementsAre("PowerUpLeveledUp Magnet"));
}

TEST_F(PowerUpsTest, ABoosterIsUsedUpOnlyWhenItGetsASlot) {
    AddBoosters("{}");
    Give(Booster_RingStreakBonus, 4);
    Give(HeadStart, 1);
    std::vector<int> slots;
    // HeadStart is no booster and no SpringBonus is owned, so both get -1. One type may fill
    // several slots; the last call fails because all three are taken, and it uses nothing up.
    for (const PowerUpType type : {HeadStart, Booster_SpringBonus, Booster_RingStreakBonus, Booster_RingStreakBonus,
                                   Booster_GoldenEnemy, Booster_RingStreakBonus})
        slots.push_back(Boosters::TryActivateBooster(type));
    EXPECT_THAT(slots, ElementsAre(-1, -1, 0, 1, 2, -1));
    EXPECT_EQ(Owned(Booster_RingStreakBonus), 2);
    EXPECT_EQ(Boosters::GetActiveBoosterName(1), "13");
    Boosters::ClearActiveBooster(1);
    EXPECT_EQ(Boosters::GetEmptySlot(), 1);

    Raise("ResetGameState", AppMode::Menu);
    EXPECT_EQ(Boosters::GetNumberOfActiveBoosters(), 0);
}

TEST_F(PowerUpsTest, GoldenEnemiesFollowTheirPatternWhileTheBoosterIsActive) {
    AddBoosters("{}");
    EXPECT_THAT(GoldenAmong(25), ElementsAre());
    Boosters::TryActivateBooster(Booster_GoldenEnemy);
    // The gaps are uneven: after 9 the next golden enemy is ten further on.
    EXPECT_THAT(GoldenAmong(25), ElementsAre(3, 6, 9, 19, 22, 25));
}

TEST_F(PowerUpsTest, AllEnemiesMayBeGolden) {
    // A share above 100 percent acts like a full one.
    AddBoosters("{ goldenEnemyPercentage: 150 }");
    Boosters::TryActivateBooster(Booster_GoldenEnemy);
    EXPECT_EQ(GoldenAmong(100).size(), 100u);
}

}
