#include "play/PlayedGameTest.h"
#include "run/enemies/Enemy.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"

// Whoever has seen in which lane a patrol stands can trust it, also when he has become fast.
TEST_F(PlayedGameTest, PatrolsChangeNoLaneInTheRunnersLastSecond) {
    ASSERT_TRUE(Install(1) && PressPlay() && RunUntil([] { return Zolt::Tracker()->PastStartLine(); }));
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
                EXPECT_GT(ahead / speed, 1);
                ++changes;
            }
            return changes >= 5;
        },
        240));
}
