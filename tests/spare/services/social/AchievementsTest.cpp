#include "services/social/Achievements.h"
#include "core/systems/ProcessManager.h"
#include "services/social/FallbackSocialPlatform.h"
#include "spare/services/social/library/AchievementsManager.h"
#include "spare/services/social/library/SocialUtils.h"
#include "support/CoreTest.h"

using namespace testing;

namespace {

// Somebody is signed in, and the test answers when it likes.
struct SlowPlatform : FallbackSocialPlatform {
    SlowPlatform() {
        m_user.authenticated = true;
        SetActive(*this);
    }
    void LoadAchievementDescriptions(ListAnswer<SocialAchievementDescription> answer) override {
        answer({{"jumps"}, {"rolls"}});
    }
    void LoadAchievements(ListAnswer<SocialAchievement> answer) override { loads.push_back(answer); }
    void ReportProgress(std::string_view id, double percent, Answer<bool> answer) override {
        reported.push_back(fmt::format("{} {:.0f}", id, percent));
        reports.push_back(answer);
    }
    void LoadUsers(std::span<const std::string> ids, ListAnswer<SocialUserProfile> answer) override {
        answer(ids[0] == "u1" ? std::vector<SocialUserProfile>{{"u1", "Mira"}} : std::vector<SocialUserProfile>());
    }

    std::deque<ListAnswer<SocialAchievement>> loads;
    std::deque<Answer<bool>> reports;
    std::vector<std::string> reported;
};

using AchievementsTest = CoreTest;

TEST_F(AchievementsTest, LoadsThatOverlapBecomeOneMoreAndThePlatformsWordCounts) {
    using enum Achievements::Types;
    SlowPlatform platform;
    Achievements achievements;
    for (int call = 0; call < 3; ++call) achievements.LoadAchievements();
    ASSERT_THAT(platform.loads, SizeIs(1));
    platform.loads[0]({{"zqAchievement41", 60, /*completed=*/true}});
    ASSERT_THAT(platform.loads, SizeIs(2));
    platform.loads[1]({});
    EXPECT_THAT(platform.loads, SizeIs(2));
    EXPECT_TRUE(Achievements::TryAwardAchievement(SkivosChain, 10));
    EXPECT_FALSE(Achievements::TryAwardAchievement(FirstSteps, 99.9f));
}

TEST_F(AchievementsTest, TheLibrarysOwnReportOneAtATime) {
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

}
