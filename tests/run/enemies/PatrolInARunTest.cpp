#include "play/PlayedGameTest.h"
#include "run/enemies/Enemy.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "support/AllZones.h"

// A patrol must not change its lane in the last second before the runner reaches it. Checked late in a long run,
// because the runner is fast then.
TEST_F(PlayedGameTest, PatrolsChangeNoLaneInTheRunnersLastSecond) {
    ASSERT_TRUE(Install(1));
    UnlockAllZones();
    const auto zones = TrackDatabaseAccessor::Instance()->Database().Zones();
    // Lock all zones except the Beach, which has most of the patrols.
    for (int zone = 0; zone < std::ssize(zones); ++zone)
        if (TrackZone(zone) != TrackZone::Beach) zones[zone].Lock();
    TrackDatabaseAccessor::Instance()->CheckTrackAvailability();
    ASSERT_TRUE(PressPlay() && RunUntil([] { return Zolt::Tracker()->PastStartLine(); }));
    Zolt::Tracker()->SetInvulnerable(true);
    Shared<AppModes::State>().startTime -= 9 * 60;

    // Plain pointers stay valid, because enemies return to their pools and are not destroyed.
    std::map<const Enemy*, Track::Lane> lanes;
    int changes = 0;
    EXPECT_TRUE(FlyUntil(
        [&] {
            const float speed = Zolt::Handling()->RunSpeedAt(AppModes::TimeInGame());
            for (const Ref<Enemy>& enemy : Scene::FindAll<Enemy>()) {
                const float ahead = enemy->TrackDistance() - Zolt::Tracker()->TrackPosition();
                if (enemy->Kind() != TrackEntity::Kind::MultiLanePatrolEnemy || ahead < 0) continue;
                const auto [known, isNew] = lanes.try_emplace(&*enemy, enemy->GetLane());
                if (std::exchange(known->second, enemy->GetLane()) == enemy->GetLane()) continue;
                // Ignore patrols that a spring jump has moved. During a boost, ignore all patrols: the runner is three
                // times as fast then, and patrols are harmless.
                if (Zolt::Tracker()->IsSpringJumping() || Zolt::IsBoosting()) continue;
                EXPECT_GT(ahead / speed, 1);
                ++changes;
            }
            return changes >= 5;
        },
        600));
}
