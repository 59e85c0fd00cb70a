#include "play/PlayedGameTest.h"
#include "run/enemies/Enemy.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "support/AllZones.h"

// Whoever has seen in which lane a patrol stands can trust it, also when he has become fast.
TEST_F(PlayedGameTest, PatrolsChangeNoLaneInTheRunnersLastSecond) {
    ASSERT_TRUE(Install(1));
    UnlockAllZones(); // and then keep to the Beach, which has most of the patrols
    const auto zones = TrackDatabaseAccessor::Instance()->Database().Zones();
    for (int zone = 0; zone < std::ssize(zones); ++zone)
        if (TrackZone(zone) != TrackZone::Beach) zones[zone].Lock();
    TrackDatabaseAccessor::Instance()->CheckTrackAvailability();
    ASSERT_TRUE(PressPlay() && RunUntil([] { return Zolt::Tracker()->PastStartLine(); }));
    Zolt::Tracker()->SetInvulnerable(true);
    Shared<AppModes::State>().startTime -= 12 * 60;

    std::map<const Enemy*, Track::Lane> lanes; // they go back to their pools, and stay
    int changes = 0;
    EXPECT_TRUE(FlyUntil(
        [&] {
            const float speed = Zolt::Handling()->RunSpeedAt(AppModes::TimeInGame());
            for (const Ref<Enemy>& enemy : Scene::FindAll<Enemy>()) {
                const float ahead = enemy->TrackDistance() - Zolt::Tracker()->TrackPosition();
                if (enemy->Kind() != TrackEntity::Kind::MultiLanePatrolEnemy || ahead < 0) continue;
                const auto [known, isNew] = lanes.try_emplace(&*enemy, enemy->GetLane());
                if (std::exchange(known->second, enemy->GetLane()) == enemy->GetLane()) continue;
                // A spring jump puts them in new places. A boosting runner is three times as fast, and harms them.
                if (Zolt::Tracker()->IsSpringJumping() || Zolt::IsBoosting()) continue;
                EXPECT_GT(ahead / speed, 1);
                ++changes;
            }
            return changes >= 5;
        },
        240));
}
