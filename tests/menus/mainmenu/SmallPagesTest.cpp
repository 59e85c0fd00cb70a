#include "common/audio/Audio.h"
#include "common/messages/schema/FeatureMessages.h"
#include "engine/device/Device.h"
#include "menus/boosters/BoostersHelpController.h"
#include "menus/mainmenu/FrontEndTest.h"
#include "menus/newsletter/MenuEmailRegistration.h"
#include "menus/scores/StatsUI_PageContent.h"
#include "progress/newsletter/VriskEmailRegistrationPlugin.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/score/ScoreTracker.h"
#include "services/social/LeaderBoardEntryConnection.h"
#include "services/social/Leaderboards.h"
#include "shell/stacks/DialogRoot.h"
#include "support/Reports.h"
#include "support/ServerTuning.h"
#include "support/TextsBelow.h"

namespace {

using testing::Contains, testing::ElementsAre;

class SmallPagesTest : public FrontEndTest {
protected:
    static std::vector<std::string> Rows() {
        std::vector<std::string> rows;
        for (const auto row : Page(menu_leaderboard)->GetObject().FindAllBelow<LeaderBoardEntryConnection>())
            rows.push_back(fmt::format("{} {} {}", row->m_rank, row->m_playerName, row->m_playerScore));
        return rows;
    }
};

TEST_F(SmallPagesTest, TheOptionsKeepASwitchAndOpenADocument) {
    ASSERT_TRUE(Tap("OptionsButton") && Reach(menu_options));
    RunSeconds(0.5);
    ASSERT_TRUE(Tap("Music") && Tap("Privacy"));
    EXPECT_THAT(ValuesOf(SdkReports("Publisher.ShowDocument"), "kind"), testing::ElementsAre("PRIVACY_POLICY"));

    Restart();
    EXPECT_FALSE(Audio::MusicEnabled());
    ASSERT_TRUE(Tap("OptionsButton") && Reach(menu_options));
    RunSeconds(0.5);
    EXPECT_FALSE(Find(Element(menu_options, "Music"), "Lit")->Active());
    EXPECT_TRUE(Find(Element(menu_options, "Sounds"), "Lit")->Active());
    for (const char* unserved :
         {"PlatformScoresButton", "AchievementsButton", "SetAge", "WithdrawConsent", "DeleteData"})
        EXPECT_FALSE(Element(menu_options, unserved).Active()) << unserved;
}

TEST_F(SmallPagesTest, HelpIsATapAwayAndClosesOntoItsPage) {
    const struct {
        MenuEnums page;
        const char *way, *button;
        std::string_view dialog;
    } cases[] = {{menu_options, "OptionsButton", "ControlsButton", "Controls Review Dialog"},
                 {menu_options, "OptionsButton", "GiftCodeButton", "s_qz_dialog_gift_code"},
                 {menu_rewards, "RewardsButton", "OddsButton", "s_dialog_probability"},
                 {menu_boosters, "BoostersButton", "HelpButton", "Boosters Help"}};
    for (const auto& help : cases) {
        SCOPED_TRACE(help.button);
        ASSERT_TRUE(Tap(help.way) && Reach(help.page));
        RunSeconds(0.5);
        ASSERT_TRUE(Tap(help.button) && RunUntil([&] { return DialogStack::GetDialogShown() == help.dialog; }));
        RunSeconds(0.5);
        Back();
        ASSERT_TRUE(Reach(help.page));
        Back();
        ASSERT_TRUE(Reach(menu_main));
    }
}

// The score boost triples the score, so it adds 200%.
TEST_F(SmallPagesTest, BothHelpsSayWhatTheScoreBoostAddsToAScore) {
    constexpr auto text = "Adds 200% to your final score.";
    ASSERT_TRUE(Tap("BoostersButton") && Reach(menu_boosters));
    In<BoostersHelpController>(menu_boosters).ShowHelpForBooster(4);
    std::vector<std::string> texts;
    for (const Ref<Text>& label : Page(menu_boosters)->GetObject().FindAllBelow<Text>(Include::Inactive))
        texts.push_back(label->GetText());
    EXPECT_THAT(texts, Contains(text));
    ASSERT_TRUE(Tap("HelpButton") && RunUntil(&DialogStack::IsDialogShown));
    EXPECT_THAT(TextsBelow(*DialogStack::CurrentDialog()), Contains(text));
}

TEST_F(SmallPagesTest, TheTopBarExplainsTheLevelAndLeadsToTheShop) {
    ASSERT_TRUE(Tap("Bar/Level"));
    RunSeconds(0.5);
    EXPECT_TRUE(Scene::FindByName("Level")->FindChild("Tip")->Active());
    ASSERT_TRUE(Tap("Bar/Rings"));
    EXPECT_TRUE(Reach(menu_store_rings));
}

TEST_F(SmallPagesTest, TheTutorialCanBePlayedAgain) {
    ASSERT_TRUE(Tap("OptionsButton") && Reach(menu_options));
    RunSeconds(0.5);
    ASSERT_TRUE(Tap("TutorialButton") && ReachMenu());
    EXPECT_TRUE(TutorialProgress::IsTrackTutorialEnabled());
    EXPECT_FALSE(Element(menu_main, "Dock").Active());
}

TEST_F(SmallPagesTest, TheLeaderboardRanksThePlayerAmongHisRivalsAndKeepsHisBestRuns) {
    ASSERT_TRUE(Tap("LeaderboardButton") && Reach(menu_leaderboard));
    EXPECT_EQ(Rows().size(), 10u) << "without a score he has no row";
    EXPECT_EQ(PlayerStats::GetStat(PlayerStats::StatNames::LeaderBoard_Rank), 0);

    for (const std::int64_t score : {500, 200'000, 300, 100, 400, 50})
        EventDispatch::GenerateEvent("PostLeaderboardScore", Leaderboards::Types::zqHighestScore, score);
    Restart({{std::string(ScoreTracker::HighestScoreSavedProperty), "200000"}});
    ASSERT_TRUE(Tap("LeaderboardButton") && Reach(menu_leaderboard));
    EXPECT_EQ(Rows().at(6), "7 You 200,000");
    EXPECT_EQ(PlayerStats::GetStat(PlayerStats::StatNames::LeaderBoard_Rank), 7);

    m_events->Clear();
    const std::string board(NameOf(Leaderboards::Types::zqHighestScore));
    EventDispatch::GenerateEvent("LeaderboardCacheComplete", board, true);
    EventDispatch::GenerateEvent("LeaderboardRequestComplete", board, std::vector<Leaderboards::Entry>());
    EXPECT_TRUE(m_events->Has("RequestLeaderboard") && m_events->Has("OnLeaderboardPopulated"));

    ASSERT_TRUE(Tap("OwnTab"));
    RunSeconds(0.5);
    EXPECT_THAT(Rows(), ElementsAre("1 You 200,000", "2 You 500", "3 You 400", "4 You 300", "5 You 100"));
}

TEST_F(SmallPagesTest, TheTimePlayedIsToldInItsTwoLargestUnits) {
    const struct {
        double minutes;
        const char* text;
    } cases[] = {{0, "0 min"}, {59.9, "59 min"}, {61, "1 h 1 min"}, {25.5 * 60, "1 d 1 h"}};
    for (const auto& [minutes, text] : cases)
        EXPECT_EQ(StatsUI_PageContent::PlayedTimeText(TimeSpan::FromMinutes(minutes)), text);
}

// A newsletter service that answers when the test says so.
struct SlowService : IEmailRegistrationController {
    std::string DatePattern() const override { return "M/D/YYYY"; }
    void Subscribe(bool onlyValidate, Callback<void(const ValidationResult&, const SubscribeResult&)> answer) override {
        requests.push_back(onlyValidate ? "validate" : "subscribe");
        subscribed = answer;
    }
    void CheckSubscriptionStatus(Callback<void(const SubscribeResult&)> answer) override {
        requests.push_back("status");
        status = answer;
    }

    std::vector<std::string> requests;
    Callback<void(const ValidationResult&, const SubscribeResult&)> subscribed;
    Callback<void(const SubscribeResult&)> status;
};

TEST_F(SmallPagesTest, TheNewslettersFormLeadsFromTypingToAConfirmedAddress) {
    using enum MenuEmailRegistration::DisplayStates;
    static SlowService service;
    service = {};
    VriskEmailRegistrationPlugin& plugin = *ProcessManager::GetSystem<VriskEmailRegistrationPlugin>();
    plugin.SetController(service);
    TuneFromServer({GameServerAPI::GameDataEmailRegistration{.allowAccess = true,
                                                             .countryLocalisationPrefix = "",
                                                             .languageLocalisationPrefix = "",
                                                             .priorityCountries = {{}},
                                                             .excludedCountries = {{}},
                                                             .languageCultureIDs = {{"en-US", "zh-CN"}}}});
    MenuStack::MoveToPage(menu_email_registration);
    MenuEmailRegistration& page = In<MenuEmailRegistration>(menu_email_registration);

    Play("tap Email \n type zolt@example.org \n tap Country \n 1.5 tap Left \n 2.5 tap Platforms \n 3.5 tap Toggle \n "
         "key Escape");
    ASSERT_TRUE(Reach(menu_email_registration));
    EXPECT_EQ(plugin.Email(), "zolt@example.org");
    EXPECT_EQ(plugin.CountryCode.size(), 2u);
    EXPECT_EQ(plugin.PreferredPlatforms.size(), 1u);
    Play("tap Language \n 1.5 tap Left");
    ASSERT_TRUE(Reach(menu_email_registration));
    EXPECT_EQ(plugin.Language, "en-US");
    ASSERT_TRUE(Tap("Privacy"));
    EXPECT_TRUE(RunUntil([] { return !Device::OpenedAddresses().empty(); }));

    ASSERT_TRUE(Tap("SubscribeButton"));
    page.Action_Subscribe();
    EXPECT_EQ(page.CurrentState(), Busy);
    service.subscribed(
        {.IsDateOfBirthInvalid = true, .DateOfBirthErrorCode = EmailRegistrationErrorCode::InvalidDateOfBirthErrorCode},
        {});
    EXPECT_EQ(page.CurrentState(), Subscribe);
    EXPECT_TRUE(Element(menu_email_registration, "BirthdayError").Active());
    EXPECT_TRUE(Find(Element(menu_email_registration, "Agreement"), "Wrong")->Active());

    ASSERT_TRUE(Tap("Agreement") && Tap("SubscribeButton"));
    service.subscribed({}, {.Success = true});
    EXPECT_EQ(page.CurrentState(), PendingVerification);
    RunFrames(2); // until the card has been laid out
    ASSERT_TRUE(Tap("ChangeButton"));
    EXPECT_EQ(page.CurrentState(), Subscribe);
    EXPECT_EQ(plugin.Email(), "");
    plugin.SetEmail("zolt@example.org");
    page.Action_CheckSubscriptionStatus();
    service.status({.Success = true});
    EXPECT_EQ(page.CurrentState(), PendingVerification);
    DialogStack::HideDialog();

    ASSERT_TRUE(Tap("CheckButton"));
    service.status({.Success = true});
    ASSERT_TRUE(RunUntil(&DialogStack::IsDialogShown)) << "he has not opened the mail yet";
    DialogStack::HideDialog();
    page.Action_CheckSubscriptionStatus();
    service.status({.Success = true, .IsVerified = true});
    EXPECT_EQ(page.CurrentState(), Verified);
    EXPECT_THAT(service.requests, ElementsAre("validate", "subscribe", "status", "status", "status"));

    Back();
    ASSERT_TRUE(RunUntil(&DialogStack::IsDialogShown));
    EXPECT_EQ(DialogStack::GetDialogShown(), VriskEmailRegistrationPlugin::EmailRewardDialog);
}

}
