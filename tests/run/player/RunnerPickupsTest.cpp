/*
 * Plays runs of the booted game and checks what the runner collects, loses and wins on the way,
 * and which of it survives a restart. Things are placed at a distance ahead of the runner's
 * current place, and then frames or seconds go by, so distances and times fit together only at his
 * running speed. That is why the run must be going before anything is placed. Results are read
 * from global state such as the held rings, from the scene, and from m_events, which keeps the
 * events raised so far.
 */
#include "common/AppModes.h"
#include "common/saves/PropertyStore.h"
#include "engine/graphics/Camera.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/wallets/RingStorage.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/CameraTypeMain.h"
#include "run/enemies/EnemyGenerator.h"
#include "run/enemies/GapEnemy.h"
#include "run/player/RunnerTest.h"
#include "run/player/TargetManager.h"
#include "run/player/collisions/EnemyKills.h"
#include "run/player/looks/ParticleControllerScript.h"
#include "run/powerups/Boosters.h"
#include "run/powerups/Capsule.h"
#include "run/powerups/Powerpill.h"
#include "run/powerups/PowerupGenerator.h"
#include "run/powerups/monitors/MagnetMonitor.h"
#include "run/powerups/monitors/VriskMeter.h"
#include "run/powerups/monitors/VriskMonitor.h"
#include "run/rings/RingGenerator.h"
#include "run/rings/RingPerMinute.h"
#include "run/rings/RingRender.h"
#include "run/rings/TrackRing.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/segments/TrackSegment.h"
#include "run/track/templates/GameplayTemplateDebugParameters.h"
#include "run/track/templates/GameplayTemplateParameters.h"
#include "shell/device/FeatureSupport.h"
#include "support/AllocationCounter.h"
#include "support/FlowText.h"

namespace {

class RunnerPickupsTest : public RunnerTest {
protected:
    // Moves a copy of the tracker, so the runner himself stays where he is. The result follows the
    // curves of the track instead of a straight line.
    static LightweightTransform LaneAhead(float distance) {
        SplineTracker tracker = Runner().CloneTracker();
        tracker.UpdatePositionByDelta(distance);
        return tracker.CurrentSplineTransform();
    }
    // Places a streak of rings in this lane, 2 apart.
    static RingID LayRings(int count, float ahead, Lane lane, float height = 0.8f) {
        // One call fills one sequence, so each call counts as a streak of its own when streaks are
        // completed or missed.
        const Ref<RingSequence> sequence = Scene::FindFirst<RingGenerator>()->GetFreeSequence();
        RingID last;
        // With count 10 and ahead 10, the rings lie 10, 12 and so on up to 28 ahead.
        for (int i = 0; i < count; ++i, ahead += 2) {
            const LightweightTransform floor = LaneAhead(ahead);
            // A lane with the value 1 gets no sideways offset; 0 and 2 lie 2 units to the left and
            // to the right.
            const Vector3 position =
                floor.Location() + floor.Right() * 2.0f * float(int(lane) - 1) + floor.Up() * height;
            const float distance = Runner().TrackPosition() + ahead;
            last = sequence->AddRing(position, floor.Orientation(), floor.Location(), floor.Up(),
                                     Runner().GetTrack()->GetObject(), 1, distance);
            // The track gets each ring too, under the same distance as in the sequence. The two
            // must agree, because they describe the same ring.
            Runner().GetTrack()->Info().RegisterEntity(std::make_shared<TrackRing>(last, lane), distance);
        }
        sequence->OnFinishedAddingRings();
        return last;
    }
    // Adds up whole sequences that are reserved. Rings in other sequences don't count, even if
    // they are still on the track.
    static int FlyingRings() {
        int count = 0;
        for (const auto& sequence : Scene::FindFirst<RingGenerator>()->GetSequences())
            if (sequence->Reserved()) count += sequence->Length();
        return count;
    }
    static void Give(PowerUpType type, int count) {
        PowerUpsInventory::ModifyPowerUpCount(type, "Zolt", count, "Test", {}, false);
    }
    static int Owned(PowerUpType type) { return PowerUpsInventory::GetPowerUpCount(type, "Zolt"); }
    // Returns the first match in the generator's order, which need not be the nearest. The enemy
    // must also stand on a segment without a middle lane. The result is empty if there is none.
    static Ref<Enemy> FirstGapEnemy() {
        for (const Ref<SpawnableObject>& placed : Scene::FindFirst<EnemyGenerator>()->ActiveSpawnables())
            if (placed->GetObject().Find<GapEnemy>() &&
                placed.As<Enemy>()->CurrentSpline()->GetTrackSegment()->IsMissingLane(Lane::Middle))
                return placed.As<Enemy>();
        return {};
    }
    // Runs from spring to spring until a gap has enemies, and on until the first such gap is this far away. The runner
    // can't die meanwhile.
    void ApproachGapEnemies(float distance) {
        // Start a new run after so many springs: later, the runner is faster than in any real run.
        constexpr int springsInARun = 20;
        // The first round always runs, so a new run starts even if an enemy is left from before.
        // HasFailure() ends the loop early, because a failed assertion in a helper only leaves
        // that helper.
        for (int spring = 0; spring < 400 && !HasFailure() && (spring == 0 || !FirstGapEnemy()); ++spring) {
            if (spring % springsInARun == 0) GetGoing();
            Runner().SetInvulnerable(true);
            RunToSpring();
            EventDispatch::GenerateEvent("OnBankingFinished");
            ASSERT_TRUE(RunUntilEvent("OnSpringEnd", 30));
        }
        ASSERT_TRUE(FirstGapEnemy());
        // Remembered once, because the enemy may be gone or another one may come first while he
        // runs on.
        const float first = FirstGapEnemy()->TrackDistance();
        ASSERT_TRUE(RunUntil(
            [&] {
                // Both conditions are needed. The distance to the gap alone would also accept an
                // earlier gap without enemies, and the enemy's distance alone doesn't say where
                // the gap begins. For a distance of 4, the enemy is less than 64 away and the gap
                // less than 4.
                return first - Runner().TrackPosition() < distance + 60 && Runner().GetDistanceToNextGap() < distance;
            },
            90));
        // From here on he can die again, and the events of the approach are forgotten. Otherwise a
        // test could neither fail by a death nor trust its event counts.
        Runner().SetInvulnerable(false);
        m_events->Clear();
    }
};

TEST_F(RunnerPickupsTest, HeTakesTheRingsOfHisLaneAndHeightWithoutTheHeap) {
    GetGoing();
    const int before = RingStorage::HeldRings();
    LayRings(10, 10, Lane::Middle);
    LayRings(10, 10, Lane::Left);
    // Same lane and same distances as the first streak, but twice as high, so only the height can
    // make him miss it.
    LayRings(10, 10, Lane::Middle, 1.6f);
    // Long enough to pass the last rings, which lie 10 + 9 * 2 = 28 ahead.
    RunSeconds(1.2);
    EXPECT_EQ(RingStorage::HeldRings() - before, 10);
    EXPECT_EQ(m_events->Count("OnRingStreakCompleted"), 1);
    EXPECT_EQ(m_events->Count("OnRingStreakMissed"), 2);
    EXPECT_NEAR(RingPerMinute::Current(), RingStorage::HeldRings() * 60 / AppModes::TimeInGame(), 2);

    LayRings(8, 5, Lane::Middle);
    // The recorder goes first, so that its own work can't allocate during the count. m_events must
    // not be used after this.
    m_events.reset();
    // Counting starts after the rings are laid, because LayRings() itself allocates an entity for
    // each ring.
    const AllocationCounter allocations;
    RunFrames(30);
    // More than 14 means that at least 5 of the 8 new rings were taken during the count. Without
    // this, a count of zero allocations would prove little.
    EXPECT_GT(RingStorage::HeldRings() - before, 14);
    EXPECT_EQ(allocations.Count(), 0u);
}

TEST_F(RunnerPickupsTest, AllRingsShowTheSameFrameInOneDrawCall) {
    GetGoing();
    // The animation has 16 frames at 10 per second. This waits for frame 6, which is shown from
    // 0.6 to 0.7 seconds in each round of 1.6 seconds.
    ASSERT_TRUE(RunUntil([] { return int(Clock::Time() * 10) % 16 == 6; }));
    LayRings(10, 20, Lane::Middle);
    const Camera& camera = *BehindCamera::GetMainCamera()->GetCamera();
    DrawList list;
    list.Begin(camera.GetView(), &camera);
    Scene::FindFirst<RingRender>()->AddDraws(list);
    const std::span batches = list.SortedBatches();
    ASSERT_EQ(batches.size(), 1u);
    EXPECT_EQ(batches[0].size(), 10u);
    // Frame 6 in a sheet of 4 by 4 is column 6 % 4 = 2 and row 6 / 4 = 1. So u goes from 2/4 to
    // 3/4 and v from 1/4 to 2/4.
    for (const Vertex& corner : batches[0][0]->mesh->Data().vertices)
        EXPECT_EQ(corner.uv, Vector2(corner.position.x < 0 ? 0.5f : 0.75f, corner.position.y < 0 ? 0.25f : 0.5f));
}

TEST_F(RunnerPickupsTest, PassedRingsDoNotHideTheRunner) {
    GetGoing();
    // Right beside him, but in another lane and 3 up, so he doesn't take it and only its drawing
    // can change.
    LayRings(1, 0, Lane::Left, 3);
    const Camera& camera = *BehindCamera::GetMainCamera()->GetCamera();
    // Fills a new list on each call, because the camera moves on with the runner between the two
    // checks.
    const auto isDrawn = [&] {
        DrawList list;
        list.Begin(camera.GetView(), &camera);
        Scene::FindFirst<RingRender>()->AddDraws(list);
        return !list.SortedBatches().empty();
    };
    EXPECT_TRUE(isDrawn());
    const float start = Runner().DistanceTravelled();
    ASSERT_TRUE(RunUntil([&] { return Runner().DistanceTravelled() > start + 4.6f; }));
    EXPECT_FALSE(isDrawn());
}

TEST_F(RunnerPickupsTest, AMagnetFromACapsulePullsInWhatIsWithinReach) {
    GetGoing();
    Scene::FindFirst<PowerupGenerator>()
        ->GenerateSpawnable<Capsule>(LaneAhead(10), Runner().GetTrack(), Runner().CurrentSpline())
        ->SetPowerupType(TrackEntity::Kind::MagnetPowerup);
    ASSERT_TRUE(RunUntilEvent("OnMagnetPickupActivated", 0.5));

    const int before = RingStorage::HeldRings();
    // The rings hang beside him, 2 to the side and 19 or 21 up, which is about 19.1 and 21.1 from
    // the floor under him. The reach of the magnet lies between the two.
    LayRings(1, 0, Lane::Left, 19);
    LayRings(1, 0, Lane::Left, 21);
    const RingID last = LayRings(1, 0, Lane::Left, 19);
    RunSeconds(0.55);
    // Rings count when they arrive, not when the magnet catches them. After 0.55 seconds, they are
    // still on their way.
    EXPECT_EQ(RingStorage::HeldRings(), before);
    last.GetRing().owningObject = {}; // as if its piece of track had disappeared
    RunSeconds(1);
    // The two rings at 19 have arrived, one of them without its owning object. The one at 21 stays
    // out.
    EXPECT_EQ(RingStorage::HeldRings(), before + 2);
}

TEST_F(RunnerPickupsTest, LostRingsFlyForThreeSecondsAndAfterADeathUntilTheNextRun) {
    GetGoing();
    // Sets the held rings just before the hit, so the number that flies off depends on this value
    // alone. The hit takes all of them.
    const auto stumble = [this](int held) {
        RingStorage::SetHeldRings(held);
        PlaceEnemy(6);
        PlaceEnemy(12);
        ASSERT_TRUE(RunUntilEvent("OnZoltStumble", 0.5));
        EXPECT_EQ(RingStorage::HeldRings(), 0);
    };
    // Of 50 lost rings only 20 fly, while 5 lost rings all fly. The checks at 2.9 and 3.1 seconds
    // enclose the end of their flight.
    for (const auto& [held, flying] : {std::pair(50, 20), {5, 5}}) {
        stumble(held);
        RunSeconds(2.9);
        EXPECT_EQ(FlyingRings(), flying);
        RunSeconds(0.2);
        EXPECT_EQ(FlyingRings(), 0);
    }
    stumble(5);
    RunSeconds(2.4);
    // He holds no rings now, so this hit kills him. It comes 2.4 seconds after the stumble, while
    // the lost rings still fly.
    PlaceEnemy(6);
    Revive();
    RunSeconds(3);
    // A single death in the whole test also shows that the second enemy of each pair did not kill
    // him.
    EXPECT_EQ(m_events->Count("OnZoltDeath"), 1);
    // More than 5.4 seconds have passed since the stumble. Without the death, the rings would be
    // gone.
    EXPECT_EQ(FlyingRings(), 5);
    EventDispatch::GenerateEvent("OnNewGameStarted");
    RunFrames(1);
    EXPECT_EQ(FlyingRings(), 0);
}

TEST_F(RunnerPickupsTest, AWeakDeviceThrowsLostRingsWithoutBodiesAndShowsNoBlots) {
    // Boots again over the game that SetUp() has started, this time with the limits of a weak
    // device. The next check makes sure that they have taken effect.
    ASSERT_TRUE(Boot({"--set", "memory=512", "--set", "processors=1"}));
    ASSERT_FALSE(FeatureSupport::IsSupported("Physics Based Collision"));
    GetGoing();
    RingStorage::SetHeldRings(3);
    const Enemy& enemy = PlaceEnemy(6);
    ASSERT_TRUE(RunUntilEvent("OnZoltStumble", 0.5));
    EXPECT_FALSE(enemy.GetObject().FindChild("Shadow"));

    RunSeconds(0.5);
    const RingSequence& lost = *Scene::FindFirst<RingGenerator>()->GetSequences().last(3).front();
    // Makes sure that this sequence is the one with the 3 lost rings. An empty one would pass the
    // loop below without checking anything.
    ASSERT_EQ(lost.Length(), 3);
    for (const RingSequence::Ring& ring : lost.Rings()) {
        const Vector3 fromHim = ring.position - Runner().GetObject().Position();
        EXPECT_GT(fromHim.y, 2);
        EXPECT_LT(Length(fromHim), 7);
    }
}

TEST_F(RunnerPickupsTest, ABoostLastsAsTheTuningSaysAndItsRingsDoNotFillTheMeter) {
    GetGoing();
    EventDispatch::GenerateEvent("InstantVrisk");
    ASSERT_TRUE(RunUntilEvent("OnVriskStarted", 0.1));
    const double start = Clock::Time();
    const float duration = PowerUpsInventory::Duration(PowerUpType::VriskLength);
    ASSERT_GT(duration, 1);
    // These rings lie in the lane beside him, 30 to 48 ahead, and he must still get them during
    // the boost.
    LayRings(10, 30, Lane::Left);
    PlaceEnemy(60);
    ASSERT_TRUE(RunUntilEvent("OnVriskFinishingSoon"));
    // The warning comes after 70% of the duration, so a boost of 10 seconds would warn after 7.
    EXPECT_NEAR(Clock::Time() - start, 0.7 * duration, 0.05);
    EXPECT_TRUE(VriskMonitor::IsVriskNearlyFinished());
    ASSERT_TRUE(RunUntilEvent("OnVriskFinished"));
    EXPECT_NEAR(Clock::Time() - start, duration, 0.05);

    RunSeconds(0.2);
    EXPECT_FALSE(VriskMonitor::IsVrisking());
    EXPECT_GE(RingStorage::HeldRings(), 10);
    // The meter stays empty although at least 10 rings came in during the boost.
    EXPECT_EQ(VriskMeter::Instance()->Value(), 0);
    EXPECT_EQ(m_events->Count("OnEnemyKilled"), 1);
}

TEST_F(RunnerPickupsTest, ARushThatRunsOutBeforeAGapLastsUntilItIsSafe) {
    ApproachGapEnemies(160);
    // Kept as a position on the track, because GetDistanceToNextGap() refers to another gap once
    // he has passed this one.
    const float gap = Runner().TrackPosition() + Runner().GetDistanceToNextGap();
    EventDispatch::GenerateEvent("ReviveHeadStartActivated");
    RunSeconds(1.55);
    // The test needs him to be still before the gap at this time. Otherwise an end beyond the gap
    // would say nothing about an extended rush.
    ASSERT_LT(Runner().TrackPosition(), gap);
    ASSERT_TRUE(RunUntilEvent("HeadStartFinished"));
    EXPECT_GT(Runner().TrackPosition(), gap);
    // There must be ground ahead of the runner. During a spring jump, a gap doesn't matter.
    EXPECT_TRUE(Runner().GetDistanceToNextGap() >= 100 || Runner().IsSpringJumping());
}

TEST_F(RunnerPickupsTest, TheNextGoldenEnemyIsALivingOne) {
    GetGoing();
    Give(PowerUpType::Booster_GoldenEnemy, 1);
    Boosters::TryActivateBooster(PowerUpType::Booster_GoldenEnemy);
    std::vector<Ref<Enemy>> enemies;
    // The enemies stand 35, 40, 45, 50, 55 and 60 ahead. The third and the sixth of them, at index
    // 2 and 5, turn golden.
    for (int i = 1; i <= 6; ++i) enemies.push_back(PlaceEnemy(30 + 5 * float(i)));
    const auto nearest = [] {
        return Scene::FindFirst<EnemyGenerator>()->GetNearestGoldenEnemy(Runner().TrackPosition());
    };
    EXPECT_EQ(nearest(), enemies[2]);
    // Kills the enemy by message and leaves it in the list, so the search itself has to skip the
    // dead one.
    enemies[2]->GetObject().Send("OnDeath", Ref(Runner()), true);
    EXPECT_EQ(nearest(), enemies[5]);

    RunFrames(1);
    const ParticleEffect& aura = *Zolt::ParticleController()->AurmekAura();
    EXPECT_TRUE(aura.IsPlaying());
    EXPECT_LT(Distance(aura.GetObject().Position(), enemies[5]->GetTargetPosition()), 0.6);
    // No golden enemy is left after this, so the aura must stop, while the effect of the kill
    // plays.
    DestroyEnemy(*enemies[5], Enemy::Kill::Rolling, false);
    RunFrames(1);
    EXPECT_FALSE(aura.IsPlaying());
    EXPECT_TRUE(Zolt::Transform()->FindChild("Effects/GoldenKill")->Get<ParticleEffect>().IsPlaying());
}

TEST_F(RunnerPickupsTest, RandomEnemiesThatStandCloseAreOneFamilyAndOneGroup) {
    GetGoing();
    // Returns an address, because a lambda without a stated return type would copy the enemy.
    const auto place = [](float ahead) { return &PlaceEnemy(ahead, TrackEntity::Kind::RandomGroundEnemy); };
    // The two are 35 apart, too far for one group. The ones that follow stand 5 apart.
    const Enemy *alone = place(15), *first = place(50);
    for (const float ahead : {55, 60, 65, 70, 75}) {
        const Enemy* next = place(ahead);
        EXPECT_EQ(next->EnemyName(), first->EnemyName());
        EXPECT_EQ(next->Group(), first->Group());
    }
    EXPECT_EQ(first->Group()->size(), 6u);
    EXPECT_FALSE(alone->Group());
}

TEST_F(RunnerPickupsTest, APowerpillIsTakenByTouch) {
    GetGoing();
    Scene::FindFirst<PowerupGenerator>()->GenerateSpawnable<Powerpill>(LaneAhead(10), Runner().GetTrack(),
                                                                       Runner().CurrentSpline());
    // No key is pressed on the way, so running into it must be enough.
    EXPECT_TRUE(RunUntilEvent("OnPowerpillCollected", 0.5));
}

TEST_F(RunnerPickupsTest, ARowOfGapEnemiesCarriesHimOverItsGap) {
    // Must come before the approach, which starts the run whose track is built with these
    // parameters.
    AddAuthored<GameplayTemplateDebugParameters>(Scene::FindFirst<GameplayTemplateParameters>()->GetObject(),
                                                 "{ debugSnapfins: true, debugSnapfinCount: 4 }");
    ApproachGapEnemies(4);
    Press(KeyName::Up);
    // One kill for each of the 4 enemies that the parameters ask for. Missing one would let him
    // fall into the gap.
    for (int kill = 0; kill < 4; ++kill) {
        ASSERT_TRUE(RunUntil([] { return bool(TargetManager::Instance()->GetClosestAutoAttackableTarget({})); }, 1))
            << kill;
        RunSeconds(0.15); // the reaction time of a player
        Press(KeyName::Space);
        ASSERT_TRUE(RunUntilEvent("OnEnemyKilled", 1)) << kill;
        RunFrames(1);
    }
    EXPECT_EQ(m_events->Lines({"AllowSnapfinInput"}).back(), "AllowSnapfinInput false");
    RunOutAction();
    EXPECT_FALSE(m_events->Has("OnZoltDeath"));
    EXPECT_EQ(TargetManager::Instance()->ActiveSnapfins(), 0);
}

TEST_F(RunnerPickupsTest, WalletsAndPowerUpsAreThereAfterARestart) {
    // The 5 star rings that a new save starts with. The test of the older save builds on this
    // number.
    EXPECT_EQ(RingStorage::TotalStarRings(), 5);
    Give(PowerUpType::HeadStart, 1);
    Give(PowerUpType::DoubleRing, 1);
    RingStorage::AwardRings(70, "Test");
    ASSERT_TRUE(Boot());
    EXPECT_EQ(PropertyStore::GetActiveProperties().GetString("SharedPowerUpCount"), R"({"m_data":[514,519]})");
    EXPECT_EQ(Owned(PowerUpType::DoubleRing), 1);
    EXPECT_EQ(RingStorage::TotalBankedRings(), 70);
}

TEST_F(RunnerPickupsTest, AnOlderSaveKeepsItsPowerUpsAndItsReviveTokensBecomeStarRings) {
    // Without this key, the save looks like one from before the power-ups were stored together.
    PropertyStore::Remove("SharedPowerUpCount");
    PropertyStore::Store("HeadStart", "3,7,x");
    PropertyStore::Store("Respawn", "4");
    // Not a number, so it must add no entry: the list below has only one, for HeadStart.
    PropertyStore::Store("DoubleRing", "many");
    ASSERT_TRUE(Boot());
    PropertyStore::SaveImmediate();
    EXPECT_EQ(PropertyStore::GetActiveProperties().GetString("SharedPowerUpCount"), R"({"m_data":[1538]})");
    // The 5 star rings of a new save and 4 for the tokens.
    EXPECT_EQ(RingStorage::TotalStarRings(), 9);
}

}
