/*
 * Checks how experience becomes levels, and how levels become prizes, zones and animal friends.
 * The tests either award the experience that is missing for a level, which runs the level-up
 * sequence, or load a save with a given amount, which sets the state directly. They then compare
 * the balances, the open zones and the dialogs. Rings are counted before the dialogs are closed,
 * because the payment must not depend on the player reading them.
 */
#include "menus/frame/TopRingBarOverlay.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/levels/XpSystem.h"
#include "progress/rewards/RewardingGameTest.h"
#include "progress/zones/ZoneIndexMapper.h"
#include "run/track/zones/TrackDatabaseAccessor.h"

namespace {

class LevelsTest : public RewardingGameTest {
protected:
    static void Reach(int level, bool quietly = false) {
        // Awards just the difference to the threshold, so that calls can follow each other: at 350
        // points, level 3 with its threshold of 700 takes another 350.
        XpSystem::AwardXp(XpSystem::GetAbsoluteThresholdForLevel(level) - XpSystem::XpAmount(), "Debug",
                          /*saveData=*/true, quietly);
    }
    static bool CanPlay(TrackZone zone) { return TrackDatabaseAccessor::Instance()->IsZoneInAvailableList(int(zone)); }

    // Closes all level-up dialogs. Returns what each has shown: an amount or a zone.
    std::vector<std::string> ReadDialogs() {
        std::vector<std::string> shown;
        if (!AwaitDialog("Level Up Dialog")) return shown;
        while (DialogStack::GetDialogShown() == "Level Up Dialog") {
            shown.push_back(DialogSays("Amount") + DialogSays("Name"));
            PressBack();
            // Gives the next queued dialog time to open, or the loop would end too early.
            RunSeconds(1);
        }
        return shown;
    }
};

using Shown = std::vector<std::string>;

TEST_F(LevelsTest, TheTableMakesLevelsOfExperience) {
    const struct {
        int xp, level;
        const char* progress;
    } cases[] = {{-50, 1, "0/350"},   {349, 1, "349/350"},      {350, 2, "0/350"},
                 {500, 2, "150/350"}, {6850, 9, "1,100/1,150"}, {INT32_MAX, 60, "MAX"}};
    // Progress counts from the start of the current level: 6850 shows 1,100 of 1,150, so level 9
    // starts at 5750 and level 10 at 6900.
    for (const auto& [xp, level, progress] : cases) {
        LoadWith({{"xpAmount", std::to_string(xp)}});
        EXPECT_EQ(XpSystem::GetCurrentLevel(), level) << xp;
        EXPECT_EQ(XpSystem::GetProgressString(), progress) << xp;
    }
    // The last case has loaded INT32_MAX. Another 100 must not wrap to a negative amount, which
    // would count as level 1, as -50 does.
    XpSystem::AwardXp(100, "Debug", /*saveData=*/false, /*skipLevelUpSequence=*/false);
    EXPECT_TRUE(XpSystem::AtMaxLevel());
}

TEST_F(LevelsTest, ALevelIsPaidAtOnceAndAnnouncedOnce) {
    Reach(2);
    EXPECT_EQ(Rings(), 500);
    EXPECT_EQ(ReadDialogs(), Shown{"500"});
    EXPECT_FALSE(TopRingBarOverlay::Instance()->IsCurrencyAnimationPaused());
    ASSERT_TRUE(ComeBack());
    EXPECT_EQ(XpSystem::GetCurrentLevel(), 2);
    EXPECT_EQ(Rings(), 500);
}

TEST_F(LevelsTest, AnAwardOverRingsAndStarRingsPaysAndShowsBoth) {
    // A quiet award pays no rings: the balance below is 850, without the 500 of level 2.
    Reach(3, /*quietly=*/true);
    const int stars = StarRings();
    Reach(5);
    EXPECT_EQ(Rings(), 850);
    EXPECT_EQ(StarRings() - stars, 5);
    EXPECT_EQ(ReadDialogs(), (Shown{"850", "5"}));
    Reach(6, /*quietly=*/true);
    Reach(7);
    EXPECT_EQ(ReadDialogs(), Shown{"1,350"});
}

TEST_F(LevelsTest, AZonesLevelUnlocksItAndPaysOnlyTheLevelsOnTheWay) {
    EXPECT_TRUE(CanPlay(TrackZone::Saltmere));
    EXPECT_FALSE(CanPlay(TrackZone::Temple));
    // Level 2 pays its 500 rings, but level 3 gives the Temple in place of its own 650.
    Reach(3);
    EXPECT_EQ(Rings(), 500);
    EXPECT_TRUE(CanPlay(TrackZone::Temple));
    EXPECT_FALSE(CanPlay(TrackZone::Beach));
    EXPECT_TRUE(AnimalFriendManager::Instance()->IsAnimalFriendUnlocked(AnimalFriendType::Clukka));
    ASSERT_TRUE(AwaitDialog("Level Up Dialog"));
    EXPECT_EQ(DialogSays("Amount"), "500");
    PressBack();
    ASSERT_TRUE(AwaitDialog("Level Up Dialog"));
    EXPECT_EQ(DialogSays("Name"), "Temple");
    ASSERT_TRUE(Tap("Confirm"));
    EXPECT_TRUE(ReachPage(MenuEnums::menu_reveal_zone));

    // Level 6 unlocks a zone too, but the player passes it.
    const int rings = Rings(), starRings = StarRings();
    Reach(7);
    // Level 6 is crossed here, so it pays its 1150 rings although it opens the Beach.
    EXPECT_EQ(Rings() - rings, 850 + 1150 + 1350);
    EXPECT_EQ(StarRings() - starRings, 5);
    EXPECT_TRUE(CanPlay(TrackZone::Beach));

    LoadWith({{"xpAmount", "0"}});
    EXPECT_FALSE(TrackDatabaseAccessor::Instance()->IsZonePlayable(int(TrackZone::Temple)));
    EXPECT_FALSE(AnimalFriendManager::Instance()->IsAnimalFriendUnlocked(AnimalFriendType::Clukka));
}

TEST_F(LevelsTest, TheTopBarShowsTheNextLevelsPrizeEvenIfItOpensAZone) {
    EXPECT_EQ(TopRingBarOverlay::Instance()->xpAwardAmount, "500");
    // 500 points are level 2, so the bar shows the 650 rings of level 3.
    LoadWith({{"xpAmount", "500"}});
    EXPECT_EQ(TopRingBarOverlay::Instance()->xpAwardAmount, "650");
}

TEST_F(LevelsTest, AnEventsZoneComesFirstWhileItIsOn) {
    const int zones = ProgressionManager::GetAvailableZonesCount();
    ProgressionManager::Instance()->SetEventZoneAvailable(TrackZone::Fungmoor, true);
    EXPECT_EQ(ProgressionManager::GetAvailableZonesCount(), zones + 1);
    // The event's zone takes index 0 from Saltmere, which gets it back afterwards.
    EXPECT_EQ(ZoneIndexMapper::Instance()->GetMappedZoneIndex(0), TrackZone::Fungmoor);
    EXPECT_TRUE(TrackDatabaseAccessor::Instance()->IsZonePlayable(int(TrackZone::Fungmoor)));
    ProgressionManager::Instance()->SetEventZoneAvailable(TrackZone::Fungmoor, false);
    EXPECT_EQ(ZoneIndexMapper::Instance()->GetMappedZoneIndex(0), TrackZone::Saltmere);
    EXPECT_FALSE(TrackDatabaseAccessor::Instance()->IsZonePlayable(int(TrackZone::Fungmoor)));
}

}
