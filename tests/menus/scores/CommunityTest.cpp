#include "services/social/Community.h"
#include "menus/scores/Dialog_Achievements.h"
#include "menus/scores/HighScorePopulator.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/rewards/RewardingGameTest.h"
#include "progress/stats/PlayerStats.h"
#include "services/consent/AgeRestriction.h"
#include "services/social/Achievements.h"
#include "services/social/OfflineLeaderboard.h"
#include "services/social/QVSociaIImageHelper.h"
#include "services/social/QVSocialPlatform.h"
#include "support/Reports.h"

using namespace testing;

namespace {

using engine::Ref;

class CommunityTest : public RewardingGameTest {
protected:
    void Send(std::string operation, std::string text) {
        ServiceCalls::Send("Community", std::move(operation), std::move(text));
        RunFrames(10);
    }
    static void Post(std::int64_t score) {
        EventDispatch::GenerateEvent("PostLeaderboardScore", Leaderboards::Types::zqHighestScore, score);
    }
    // Returns the rows of the leaderboard, such as "1 Otto 900". The player's own row ends with a star.
    static std::vector<std::string> Rows() {
        LeaderboardPopulator::cachedEntries().reset();
        EventDispatch::GenerateEvent("RequestLeaderboard", "zqHighestScore");
        std::vector<std::string> lines;
        for (const auto& row : LeaderboardPopulator::cachedEntries().value_or(LeaderboardPopulator::Entries()))
            lines.push_back(!row.m_valid ? "-"
                                         : fmt::format("{} {} {}{}", row.m_rank, row.m_user, row.m_score,
                                                       row.m_playersRank ? "*" : ""));
        return lines;
    }
    void AskForTheBoard() {
        Community::Instance()->CacheLeaderboards();
        RunFrames(2);
    }
};

TEST_F(CommunityTest, ASignInIsToldOnceAndASignOutIsRemembered) {
    using enum Community::Components;
    EXPECT_TRUE(Community::Enabled(Achievements | Leaderboards));
    EXPECT_FALSE(Community::IsAuthenticated() || Community::Enabled(Twitter));
    Send("OnGameCenterAuthenticateComplete", "true\nu1");
    EXPECT_FALSE(Community::IsAuthenticated());

    const int logins = m_events->Count("VriskServerConnectionAttempt");
    for (int message = 0; message < 2; ++message) Send("OnGameCenterAuthenticateComplete", "TRUE\nu1\nMira");
    RunSeconds(1);
    EXPECT_GT(m_events->Count("VriskServerConnectionAttempt"), logins);

    // The page requests the leaderboard, and appears without waiting for the answer.
    OpenPage(MenuEnums::menu_leaderboard);
    RunSeconds(0.5);
    EXPECT_THAT(SdkReports("GameServices.LoadScores"), SizeIs(1));
    EXPECT_THAT(Scene::FindFirst<HighScorePopulator>()->GetObject().Children(),
                Contains(Truly([](Ref<Object> row) { return row->SwitchedOn(); })));
    PressBack();

    OpenPage(MenuEnums::menu_options);
    SavePicture("social-options");
    EXPECT_TRUE(Tap("AchievementsButton") && AwaitDialog(Dialog_Achievements::DialogID));

    for (const char* result : {"maybe", "TRUE"}) Send("OnShareMessageComplete", result);
    EXPECT_EQ(m_events->Count("OnShareMessageComplete"), 1);

    Send("OnGameCenterAuthenticateComplete", "false");
    EXPECT_THAT(m_events->Lines({"OnGameCenterLogin", "OnGameCenterLogout", "OnSocialUserIdChanged"}),
                ElementsAre("OnGameCenterLogin", "OnSocialUserIdChanged", "OnGameCenterLogout"));
    EXPECT_EQ(Community::SocialUserName(), "Mira");
    ASSERT_TRUE(ComeBack());
    EXPECT_FALSE(Community::Enabled(Achievements));
    Community::Instance()->StartSocialLogin(/*overridePlayerChoseLogout=*/true);
    EXPECT_FALSE(Community::AuthenticationCompleted());
    RunSeconds(0.6);
    EXPECT_TRUE(Community::AuthenticationCompleted() && Community::Enabled(Achievements));

    AgeRestriction::Instance()->SetAgeRestrictionStatus(true);
    Send("OnGameCenterAuthenticateComplete", "true\nu1\nMira");
    EXPECT_FALSE(Community::IsAuthenticated());
}

TEST_F(CommunityTest, ABadBoardIsAFailedLoadAndTheNextOneStillComes) {
    Send("OnGameCenterAuthenticateComplete", "true\nu1\nMira");
    for (const char* bad : {"", "x\n-1", "x\n-7", "x\n2000000000\nu2", "x\n1\nu2\nOtto\n900\nfb", "x\nmany",
                            "x\n1\nu2\nOtto\nlots\nfb\n0"}) {
        AskForTheBoard();
        EXPECT_THAT(Rows(), IsEmpty()) << "while it loads";
        Send("OnRefreshSuccess", bad);
        EXPECT_THAT(Rows(), AllOf(SizeIs(31), Each("-"))) << bad;
    }

    PlayerStats::IncreaseLongStat(PlayerStats::LongStatNames::Score_Run_Best, 4500);
    const std::uint64_t picture = QVSociaIImageHelper::AddPicture(std::string(128 * 128 * 4, '\x80'));
    AskForTheBoard();
    Send("OnRefreshSuccess",
         fmt::format("x\n3\nu2\nOtto\n4800\nFB\n{}\nu1\nMira\n4000\ngc\n0\nu3\nIda\n0\n?\n140737488355328", picture));
    EXPECT_THAT(Rows(), ElementsAre("1 Otto 4800", "2 Mira 4000*", "-", "-"));
    const QVSocialPlatform& platform = Shared<QVSocialPlatform>();
    EXPECT_EQ(platform.GetUserProfileFromUserName("Otto")->image->Width(), 128);
    EXPECT_EQ(platform.GetUserProfileFromUserName("Ida")->image, platform.GetUserProfileFromUserName("Mira")->image);
    EXPECT_THAT(ValuesOf(SdkReports("GameServices.ReportScore"), "score"), ElementsAre("4500"));

    Post(5000);
    EXPECT_THAT(Rows(), ElementsAre("1 Mira 5000*", "2 Otto 4800", "-", "-"));

    // A player who signs out before the request is sent can ask for the leaderboard again later.
    Community::Instance()->CacheLeaderboards();
    Send("OnGameCenterAuthenticateComplete", "false");
    EXPECT_THAT(Rows(), IsEmpty());
    Send("OnGameCenterAuthenticateComplete", "true\nu1\nMira");
    AskForTheBoard();
    Send("OnRefreshSuccess", "x\n1\nu2\nOtto\n7\nfb\n0");
    EXPECT_THAT(Rows(), ElementsAre("1 Otto 7", "-"));
}

TEST_F(CommunityTest, AReportedBestHoldsUpNoLaterScoreAndIsNotRepeated) {
    const auto reported = [] { return ValuesOf(SdkReports("GameServices.ReportScore"), "score"); };
    const auto loads = [] { return SdkReports("GameServices.LoadScores").size(); };
    constexpr const char* lateBoard = "x\n1\nu1\nMira\n4000\ngc\n0";
    PlayerStats::IncreaseLongStat(PlayerStats::LongStatNames::Score_Run_Best, 4500);
    Send("OnGameCenterAuthenticateComplete", "true\nu1\nMira");
    AskForTheBoard();
    Send("OnRefreshSuccess", lateBoard);
    EXPECT_THAT(reported(), ElementsAre("4500"));

    for (const char* answer : {"false", "true"}) {
        const std::size_t before = loads();
        Send("OnGameCenterSendScoreComplete", answer);
        if (loads() == before) AskForTheBoard();
        Send("OnRefreshSuccess", lateBoard);
    }
    EXPECT_THAT(reported(), ElementsAre("4500", "4500")) << "only the refused one again";
    Post(6000);
    EXPECT_THAT(reported(), ElementsAre("4500", "4500", "6000"));
}

TEST_F(CommunityTest, BestScoresAndAchievementsNeedNoSignIn) {
    for (const int score : {10, 50, 30, 40, 20}) Post(score);
    for (int download = 0; download < 2; ++download) LoadWith({});
    Post(35);
    PlayerStats::IncreaseDistance(PlayerStats::DistanceNames::DistanceRun_Total, 25000);
    PlayerStats::SetStat(PlayerStats::StatNames::RingsCollected_Total, 4000);
    PropertyStore::SaveImmediate();
    ASSERT_TRUE(ComeBack());
    EXPECT_THAT(OfflineLeaderboard::Instance()->HighScores(), ElementsAre(50, 40, 35, 30, 20));

    ASSERT_TRUE(Tap("LeaderboardButton") && ReachPage(MenuEnums::menu_leaderboard));
    RunSeconds(1);
    SavePicture("social-leaderboard");
    ASSERT_TRUE(Tap("AchievementsButton") && AwaitDialog(Dialog_Achievements::DialogID));
    SavePicture("social-achievements");
    EXPECT_EQ(DialogSays("Body"), "1 of 40 earned");
    const auto rows = DialogStack::CurrentDialog()->GetObject().FindAllBelow<AchievementRow>();
    EXPECT_EQ(rows.front()->m_goal, "Collect 5,000 rings in all.");
    EXPECT_FLOAT_EQ(rows.front()->m_share, 0.8f);
    EXPECT_EQ(rows.back()->m_title, "First Steps");
}

TEST_F(CommunityTest, AHeroEarnsTheAchievementsOfTheCountersThatHeHasInherited) {
    CharacterState::UnlockCharacter("Brinza", "Test");
    Carousel::SetFrontCharacterID("Brinza");
    PropertyStore::SaveImmediate();
    ASSERT_TRUE(ComeBack() && PressPlay());
    ASSERT_TRUE(FlyUntil([] { return RingStorage::HeldRings() > 0; }, 30) && Die() && PassTheAnimals());

    using enum Achievements::Types;
    EXPECT_FLOAT_EQ(Achievements::PercentCompleted(PyrrasTreasure), Achievements::PercentCompleted(RingKeeper));
    EXPECT_GT(Achievements::PercentCompleted(PyrrasBlaze), 0);
    EXPECT_EQ(Achievements::PercentCompleted(PomellsPurse), 0);
}

}
