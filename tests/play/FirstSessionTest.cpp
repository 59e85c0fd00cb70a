#include "engine/ui/pointers/HitTest.h"
#include "play/PlayedGameTest.h"
#include "progress/levels/XpSystem.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "shell/stacks/MenuRoot.h"
#include "support/Reports.h"

namespace {

// Test fixture in which nothing is skipped, and the player only uses touches. A tap waits for its button, and fails if
// the button doesn't appear.
class FirstSessionTest : public PlayedGameTest {
protected:
    static std::vector<std::string> At(std::string time) {
        return {"--size", "360x640",    "--set", "skip-tutorial=false", "--set", "skip-calendar=false",
                "--set",  "now=" + time};
    }
    static bool Offers(std::string_view button) { return FindTouchPoint(button).has_value(); }
    static bool ShowsBadge(std::string_view button) {
        Object& menu = MenuStack::Instance().GetMenuPage(MenuEnums::menu_main)->GetObject();
        return menu.FindChild(fmt::format("SafeZone/Content/Dock/{}/Face/Badge", button))->Active();
    }
    // Returns the player's gold rings, star rings and gems.
    static std::array<int, 3> Wallets() {
        return {RingStorage::TotalBankedRings(), RingStorage::TotalStarRings(), GemStorage::TotalCount()};
    }
    // Returns the codes of all `ftue` reports (first-time user experience) in the player's life.
    static std::string Funnel() {
        std::string codes;
        for (const Report& step : Reports("ftue")) codes += step["ftue_code"] + ' ';
        return codes;
    }

    void Press(std::initializer_list<std::string_view> buttons) {
        for (const std::string_view button : buttons) {
            ASSERT_TRUE(RunUntil([&] { return Offers(button); }, 20) && Tap(button)) << button;
            RunSeconds(1);
        }
    }
};

TEST_F(FirstSessionTest, ANewPlayerLearnsBuildsRunsUpgradesAndIsAwaitedNextMorning) {
    LaunchNew(1, At("2027-01-04T19:00Z"));
    ASSERT_TRUE(ReachMenu());
    // 133 is the arrival in the main menu. There is no report about a video, because no video is on offer yet.
    EXPECT_THAT(ValuesOf(SdkReports("PublisherEvent"), "id"), testing::ElementsAre("133"));
    ASSERT_NO_FATAL_FAILURE(Press({"PlayButton"}));
    ASSERT_TRUE(FollowTheLessons());

    // The animals of the tutorial and the gems of the welcome are enough for one building. For the next, the player
    // must run.
    ASSERT_NO_FATAL_FAILURE(Press({"NextButton"}));
    EXPECT_TRUE(ShowsBadge("BuildButton"));
    ASSERT_NO_FATAL_FAILURE(Press({"BuildButton", "Confirm", "Pin_UI/Ready", "BuildWithGems"}));
    ASSERT_TRUE(RunUntilEvent("FtueFirstBuildSequenceCompleted"));
    EXPECT_EQ(Wallets(), (std::array{500, 5, 10}));
    EXPECT_TRUE(Offers("Pin_UI/Locked"));
    EXPECT_FALSE(Offers("Pin_UI/Ready"));
    ASSERT_NO_FATAL_FAILURE(Press({"BuilderBackButton"}));
    EXPECT_FALSE(Offers("ShopButton"));
    EXPECT_FALSE(ShowsBadge("BuildButton"));

    ASSERT_NO_FATAL_FAILURE(Press({"PlayButton"}));
    ASSERT_TRUE(FlyUntil([] { return RingStorage::RunBankedRings() >= 200; }, 90) && Die());
    ASSERT_NO_FATAL_FAILURE(Press({"DeclineButton", "NextButton"}));
    RunSeconds(3);
    Tap("Confirm"); // closes the reward for a best score, if there is one
    ASSERT_NO_FATAL_FAILURE(Press({"HomeButton"}));
    ASSERT_NO_FATAL_FAILURE(Press({"Day1/ClaimButton", "DeclineButton", "NextButton"}));

    // The run has completed both missions. Their gems help to pay for the next building.
    ASSERT_NO_FATAL_FAILURE(Press({"RewardsButton", "CollectButton", "CollectButton"}));
    EXPECT_EQ(GemStorage::TotalCount(), 26);
    ASSERT_NO_FATAL_FAILURE(Press({"FreeSpinButton", "Confirm", "BackButton"}));
    ASSERT_NO_FATAL_FAILURE(Press({"HeroesButton", "MagnetBar/Buy", "ShieldBar/Buy", "HeroesBackButton"}));
    EXPECT_EQ(XpSystem::XpAmount(), 300);
    const std::string firstEvening = Funnel();
    EXPECT_EQ(firstEvening, "050 110 111 112 113 115 120 121 122 150 205 220 230 240 250 260 310 830 350 420 430 440 "
                            "860 880 870 850 ");

    const auto [rings, stars, gems] = Wallets();
    std::vector<std::string> morning = At("2027-01-05T08:00Z");
    morning.insert(morning.end(), {"--data", DataFolder()});
    Launch(morning);
    m_hand = {};
    ASSERT_NO_FATAL_FAILURE(Press({"Day2/ClaimButton", "DeclineButton", "NextButton", "Confirm"}));
    EXPECT_EQ(Wallets(), (std::array{rings, stars + 2 + 1, gems})); // the third is for coming back
    EXPECT_EQ(XpSystem::XpAmount(), 300);
    ASSERT_NO_FATAL_FAILURE(Press({"RewardsButton", "FreeSpinButton", "Confirm", "BackButton", "PlayButton"}));
    EXPECT_TRUE(RunUntil([this] { return m_events->Has("OnNewGameStarted"); }));
    EXPECT_FALSE(TutorialProgress::IsTrackTutorialEnabled());
    EXPECT_EQ(Funnel(), firstEvening + "510 ");
}

}
