#include "spare/services/social/library/AchievementsManager.h"
#include "core/systems/ProcessManager.h"
#include "services/social/SlowPlatform.h"
#include "spare/services/social/library/SocialUtils.h"
#include "support/CoreTest.h"

using testing::ElementsAre;
using AchievementsManagerTest = CoreTest;

TEST_F(AchievementsManagerTest, TheLibrarysOwnReportOneAtATime) {
    SlowPlatform platform;
    Quovell::AchievementsManager manager;
    ProcessManager::ProcessSystemAction(SystemAction::Initialise);
    platform.loads.at(0)({{"rolls", 100, /*completed=*/true}});

    Quovell::FastAction<> moved;
    int count = 0;
    for (const char* id : {"jumps", "rolls"}) manager.AddBehaviour(id, 10, moved, [&] { return count; }, 5);
    for (const int now : {4, 5, 7, 15}) {
        count = now;
        moved.Invoke();
    }
    platform.reports.at(0)(true);
    EXPECT_THAT(platform.reported, ElementsAre("jumps 50", "jumps 100"));
    EXPECT_FALSE(manager.Achievements().at("jumps").ReportedComplete());
    platform.reports.at(1)(true);
    EXPECT_TRUE(manager.Achievements().at("jumps").ReportedComplete());

    Quovell::FastAction<> once;
    const Quovell::Achievement single("single", 0, 0, once, {}, [&](Callback<void()> listener) { once -= listener; });
    once.Invoke();
    EXPECT_EQ(platform.reported.back(), "single 100");
    EXPECT_TRUE(once.Empty());

    std::vector<std::string> names;
    for (const char* id : {"u1", "u2"})
        Quovell::SocialUtils::GetUsername(id, [&](auto name) { names.push_back(name.value_or("nobody")); });
    EXPECT_THAT(names, ElementsAre("Mira", "nobody"));
    Quovell::SocialUtils::GetUsernames(std::array<std::string, 1>{"u1"}, [&](const auto& all) { names = all; });
    EXPECT_THAT(names, ElementsAre("Mira"));
}
