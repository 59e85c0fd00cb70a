#include "engine/ui/pointers/HitTest.h"
#include "play/PlayedGameTest.h"
#include "progress/levels/XpSystem.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "support/Reports.h"

namespace {

// Nothing is skipped, and nothing is done but by touches. A tap waits for its button, and fails if that does not come.
class FirstSessionTest : public PlayedGameTest {
protected:
    static std::vector<std::string> At(std::string time) {
        return {"--size", "360x640",    "--set", "skip-tutorial=false", "--set", "skip-calendar=false",
                "--set",  "now=" + time};
    }
    static bool Offers(std::string_view button) { return FindTouchPoint(button).has_value(); }
    // Gold rings, star rings, gems.
    static std::array<int, 3> Wallets() {
        return {RingStorage::TotalBankedRings(), RingStorage::TotalStarRings(), GemStorage::TotalCount()};
    }
    // The first-time steps that were reported since the program's start.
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
    EXPECT_THAT(ValuesOf(SdkReports("PublisherEvent"), "id"), testing::ElementsAre("133")); // no video is on offer yet
    ASSERT_NO_FATAL_FAILURE(Press({"PlayButton"}));
    ASSERT_TRUE(FollowTheLessons());

    // The tutorial's friends and the welcome's gems make one building; the next is a reason to run.
    ASSERT_NO_FATAL_FAILURE(Press({"NextButton", "BuildButton", "Confirm", "Pin_UI/Ready", "BuildWithGems"}));
    ASSERT_TRUE(RunUntilEvent("FtueFirstBuildSequenceCompleted"));
    EXPECT_EQ(Wallets(), (std::array{500, 5, 10}));
    EXPECT_TRUE(Offers("Pin_UI/Locked"));
    EXPECT_FALSE(Offers("Pin_UI/Ready"));
    ASSERT_NO_FATAL_FAILURE(Press({"BuilderBackButton"}));
    EXPECT_FALSE(Offers("ShopButton"));

    ASSERT_NO_FATAL_FAILURE(Press({"PlayButton"}));
    ASSERT_TRUE(FlyUntil([] { return RingStorage::RunBankedRings() >= 200; }, 90) && Die());
    ASSERT_NO_FATAL_FAILURE(Press({"DeclineButton", "NextButton"}));
    RunSeconds(3);
    Tap("Confirm"); // the reward, if it was a best score
    ASSERT_NO_FATAL_FAILURE(Press({"HomeButton"}));
    ASSERT_NO_FATAL_FAILURE(Press({"Day1/ClaimButton", "Confirm", "NextButton"}));

    // That run has completed both missions, whose gems go towards the next building.
    ASSERT_NO_FATAL_FAILURE(Press({"RewardsButton", "CollectButton", "CollectButton"}));
    EXPECT_EQ(GemStorage::TotalCount(), 26);
    ASSERT_NO_FATAL_FAILURE(Press({"FreeSpinButton", "Confirm", "BackButton"}));
    ASSERT_NO_FATAL_FAILURE(Press({"HeroesButton", "MagnetBar/Buy", "ShieldBar/Buy", "HeroesBackButton"}));
    EXPECT_EQ(XpSystem::XpAmount(), 300);
    EXPECT_EQ(Funnel(), "050 110 111 112 113 115 120 121 122 150 205 220 230 240 250 260 310 830 350 420 430 440 860 "
                        "880 870 850 ");

    const auto [rings, stars, gems] = Wallets();
    std::vector<std::string> morning = At("2027-01-05T08:00Z");
    morning.insert(morning.end(), {"--data", DataFolder()});
    Launch(morning);
    m_hand = {};
    ASSERT_NO_FATAL_FAILURE(Press({"Day2/ClaimButton", "DeclineButton", "NextButton"}));
    EXPECT_EQ(Wallets(), (std::array{rings, stars + 2, gems}));
    EXPECT_EQ(XpSystem::XpAmount(), 300);
    ASSERT_NO_FATAL_FAILURE(Press({"RewardsButton", "FreeSpinButton", "Confirm", "BackButton", "PlayButton"}));
    EXPECT_TRUE(RunUntil([this] { return m_events->Has("OnNewGameStarted"); }));
    EXPECT_FALSE(TutorialProgress::IsTrackTutorialEnabled());
    EXPECT_EQ(Funnel(), "510 ");

    // The star ring for coming back has not stood between him and that run.
    ASSERT_TRUE(Die());
    const int starsBefore = RingStorage::TotalStarRings();
    ASSERT_NO_FATAL_FAILURE(Press({"DeclineButton", "NextButton", "Confirm", "HomeButton"}));
    EXPECT_EQ(RingStorage::TotalStarRings(), starsBefore + 1);
}

}
