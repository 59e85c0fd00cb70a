/*
 * Plays runs of the game to check how freed animals are counted, doubled by a bonus, kept over a
 * restart and drawn by chance. Kill events make the storage free animals of an unlocked kind, and
 * the tests then read the counts back through AnimalFriendManager. Kill events carry the enemy
 * that StartRun() finds, so it has to come before Free(). Tests of chances repeat 10,000 draws and
 * leave room for random deviation.
 */
#include "progress/animals/AnimalFriendStorage.h"
#include "common/saves/PropertyStore.h"
#include "engine/scene/SpawnPool.h"
#include "menus/triggers/MenuTriggers.h"
#include "play/PlayedGameTest.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/stats/PlayerStats.h"
#include "run/enemies/AnimalFriendFreeing.h"
#include "run/enemies/Enemy.h"
#include "run/player/Zolt.h"
#include "services/tuning/ZoneSections.h"

using enum AnimalFriendType;

namespace {

class AnimalFriendStorageTest : public PlayedGameTest {
protected:
    static AnimalFriendStorage& Storage() { return AnimalFriendManager::Instance()->Storage(); }
    static IAnimalFriendStorageElement& Count(AnimalFriendType type) {
        return *Storage().GetAnimalFriendStorageElement(type);
    }
    // Asks for one index after the other until the manager returns null. Kinds outside the set are
    // locked again, so nothing stays unlocked from an earlier call, and an empty set locks them
    // all.
    static void UnlockOnly(std::set<AnimalFriendType> types) {
        for (int index = 0; const auto data = AnimalFriendManager::Instance()->GetAnimalFriendDataByIndex(index);
             ++index)
            types.contains(data->Type()) ? data->Unlock() : data->Lock();
    }

    void StartRun() {
        ASSERT_TRUE(Install(1));
        ASSERT_TRUE(PressPlay());
        m_enemy = Scene::FindFirst<Enemy>(Include::Inactive);
    }
    // Sends kills until the run count has grown by `count`, because a kill frees an animal only by
    // chance. The goal builds on the present count, so animals freed earlier in the run are not
    // counted again.
    void Free(AnimalFriendType type, int count) {
        UnlockOnly({type});
        for (const int goal = Count(type).RunCount() + count; Count(type).RunCount() < goal;)
            EventDispatch::GenerateEvent("OnEnemyKilled", m_enemy, EnemyKill::Rolling);
    }

    Ref<Enemy> m_enemy;
};

}

TEST_F(AnimalFriendStorageTest, AKindWhoseFavouriteRanCountsTwiceAlsoAfterARestart) {
    StartRun();
    Free(Tweelo, 3);
    Free(Clukka, 2);
    CharacterState::UnlockCharacter("Ottel", "Daily Reward");
    Carousel::SetFrontCharacterID("Ottel"); // the hero of the next run, not of this one
    EventDispatch::GenerateEvent("OnGameFinished");
    EXPECT_EQ(Count(Tweelo).RunCount(), 3);
    EXPECT_EQ(Count(Tweelo).GainedCountWithoutCharacterBonus(), 3);
    EXPECT_TRUE(Count(Tweelo).HasCharacterBonus());
    EXPECT_EQ(AnimalFriendManager::Instance()->GetAnimalFriendData(Tweelo)->GetFavouriteCharacterByIndex(0), "Zolt");
    EXPECT_FALSE(Count(Clukka).HasCharacterBonus());

    PropertyStore::SaveImmediate();
    // No Waddo was freed in this run, so saving must not create a property for it.
    EXPECT_FALSE(PropertyStore::GetActiveProperties().DoesPropertyExist("WaddoStorageProperty"));
    ASSERT_TRUE(ComeBack());
    // The 3 freed animals count twice, 3 x 2 = 6, while Clukka has no bonus and stays at 2.
    EXPECT_EQ(Count(Tweelo).TotalCount(), 6);
    EXPECT_EQ(Count(Clukka).TotalCount(), 2);
}

TEST_F(AnimalFriendStorageTest, AQuitRunKeepsItsAnimalsWithoutABonus) {
    StartRun();
    Free(Tweelo, 3);
    Scene::FindFirst<MenuTriggers>()->Trigger_QuitMidGame();
    ASSERT_TRUE(ReachMenu());
    ASSERT_TRUE(ComeBack());
    EXPECT_EQ(Count(Tweelo).TotalCount(), 3);
}

TEST_F(AnimalFriendStorageTest, KillsFreeAnimalsAsOftenAsTheCurveSays) {
    StartRun();
    const auto share = [](EnemyKill kill) {
        int freed = 0;
        for (int i = 0; i < 10'000; ++i) freed += Storage().CanAnimalFriendBeFreed(kill);
        return freed / 10'000.0;
    };
    const float atStart = Storage().GetGlobalAnimalFriendFreeingChance();
    // The standard deviation of a share of 10,000 draws is at most 0.005, so 0.02 leaves at least
    // four of them.
    EXPECT_NEAR(share(EnemyKill::Homing), atStart, 0.02);
    EXPECT_EQ(share(EnemyKill::Other), 0);
    ASSERT_TRUE(
        FlyUntil([] { return PlayerStats::GetDistance(PlayerStats::DistanceNames::DistanceRun_Run) > 200; }, 30));
    EXPECT_GT(Storage().GetGlobalAnimalFriendFreeingChance(), atStart);
}

TEST_F(AnimalFriendStorageTest, TheKindIsDrawnAmongTheUnlockedByTheZonesChances) {
    ASSERT_TRUE(Install(1));
    GameData_Zone zone;
    // Only Clukka and Waddo can be drawn: Tweelo has no chance, Sealo is locked, and Hopsa is
    // unlocked but not in the zone. Clukka's share is 20 / (20 + 80), or 2000 of 10,000 draws.
    zone.animalFriendsFromGrizmeks = {{Tweelo, 0}, {Clukka, 20}, {Waddo, 80}, {Sealo, 500}};
    UnlockOnly({Tweelo, Clukka, Waddo, Hopsa});
    std::map<AnimalFriendType, int> drawn;
    for (int i = 0; i < 10'000; ++i) ++drawn[Storage().GetAnimalFriendFreed(zone)];
    // The size is checked before the next line, because operator[] would add a missing kind to the
    // map.
    EXPECT_EQ(drawn.size(), 2u);
    EXPECT_NEAR(drawn[Clukka], 2000, 150);

    const AnimalFriendManager& animals = *AnimalFriendManager::Instance();
    drawn.clear();
    for (int i = 0; i < 10'000; ++i) ++drawn[animals.GetRandomUnlockedAnimalFriendType()];
    EXPECT_EQ(std::ssize(drawn), animals.GetAnimalFriendDataUnlockCount());
    // This draw ignores the zone, so each of the four unlocked kinds gets about a quarter.
    EXPECT_NEAR(drawn[Hopsa], 2500, 200);

    UnlockOnly({});
    EXPECT_EQ(animals.GetRandomUnlockedAnimalFriendType(), Invalid);
    // Has to exist before the draw that reports an error. With all kinds locked, the zone's draw
    // still returns Tweelo, but reports one error.
    const ExpectedErrors errors;
    EXPECT_EQ(Storage().GetAnimalFriendFreed(zone), Tweelo);
    EXPECT_EQ(errors.Texts().size(), 1u);
}

TEST_F(AnimalFriendStorageTest, FreedAnimalsKeepUpWithTheRunnerAndGoBackIntoTheirPool) {
    StartRun();
    RunSeconds(1);
    Free(Tweelo, 5);
    const SpawnPool& pool = *SpawnPool::Named(AnimalFriendFreeing::AnimalFriendFreeFX);
    ASSERT_EQ(std::ssize(pool.HandedOut()), AnimalFriendFreeing::AnimalFriendFXPoolCount);
    const Ref<Object> effect = pool.HandedOut().front();
    // How far the effect is ahead of the runner. It hardly changes while both move at the same
    // speed.
    const auto lead = [&] { return effect->Position().z - Zolt::Transform()->Position().z; };
    const float before = lead();
    RunSeconds(0.5);
    EXPECT_NEAR(lead(), before, 1);
    RunSeconds(1.5);
    EXPECT_TRUE(pool.HandedOut().empty());
}
