/*
 * Runs the front end with hand-made live events and checks the news page, the news button on the
 * main menu, its announcement banner and the button of a running event. The fake effects below
 * implement the interfaces through which the game asks for articles, banners and progress, so a
 * test can change their fields and read back what the game did. Each hand-made event gets its
 * effects before it starts. Positions and widths are animated, so the tests let game time pass
 * before they look at them.
 */
#include "common/messages/schema/MenuEffectMessages.h"
#include "common/time/TimeValidation.h"
#include "core/systems/ProcessManager.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "menus/mainmenu/FrontEndTest.h"
#include "menus/news/NewsfeedDailyCollectible.h"
#include "menus/news/NewsfeedDailyCollectibleVisual.h"
#include "menus/news/NewsfeedGeneralAnnouncement.h"
#include "menus/news/NewsfeedMainMenuButton.h"
#include "menus/news/NewsfeedPageButton.h"
#include "menus/news/NewsfeedScrollComposer.h"
#include "menus/news/TicketEventButtonContent.h"
#include "progress/collectables/DailyCollectibleReward.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/store/StoreContent.h"
#include "support/FlowText.h"
#include "support/LiveEvents.h"

namespace {

// The weight and the read flag are plain fields, so a test sets the one and sees the game set the
// other. A test can also follow the life of the page's object, because the Ref tests false both
// before the article is built and after its object is destroyed.
struct Article : EventEffect, IEventEffectNewsfeedArticle {
    Ref<Object> GenerateArticlePrefab() override {
        // The text goes onto a copy, so the prefab that the system hands out stays as it was for
        // the next article.
        NewsfeedGeneralAnnouncement& article =
            CopyOf(*ProcessManager::GetSystem<NewsfeedSystem>()->GeneralAnnouncement());
        article.SetText("NEW_CONTENT_TITLE", "XP_TOOLTIP_DESC_01");
        // The page gets the object as the result, and the same assignment leaves a handle to it
        // for the test.
        return object = article.GetObject();
    }
    int ArticleWeighting() const override { return weighting; }
    bool ArticleHasBeenRead() const override { return isRead; }
    void SetArticleRead() override { isRead = true; }

    // Pages stand in ascending order of weight: 1 comes before 3, and 3 before 5. An article with
    // a negative weight is left out and never built.
    int weighting = 0;
    bool isRead = false;
    Ref<Object> object;
};

// An article about a live event with a reward for each of its seven days. Today is the last day.
struct Calendar : Article {
    Ref<Object> GenerateArticlePrefab() override {
        std::vector<std::shared_ptr<DailyCollectibleReward>> rewards;
        // Odd days give a character card and even days rings, so both kinds of row are on the
        // page. Day 6 gives 600 rings, and only day 7 has another character than the other odd
        // days.
        for (int day = 1; day <= 7; ++day) {
            DailyCollectibleReward& reward = *rewards.emplace_back(std::make_shared<DailyCollectibleReward>());
            if (day % 2) reward.InitialiseCharacterCardReward(day == 7 ? "Ottel" : "Scutt", day);
            else reward.InitialiseShopReward("Builder Reward Rings", day * 100);
        }
        NewsfeedDailyCollectible& article =
            CopyOf(*ProcessManager::GetSystem<NewsfeedSystem>()->DailyCollectibleArticle());
        article.SetTitleText("Shell week");
        article.SetHintText("Find all four each day.");
        article.SetTimeRemaining("3 hours left");
        // The 6 is an index that counts from zero, so it makes day 7 today.
        article.SetDailyRewards(rewards, 6);
        return object = article.GetObject();
    }
};

// Offers the event button both a banner and progress, the two things it shows in turn.
struct Hunt : EventEffect, IEventBannerProvider, IEventEffectProgress {
    bool ShouldShowMainMenuEventBanner() const override { return true; }
    void ShowDialogFromEventBanner() override {}
    Ref<Texture> GetBannerIcon() const override { return {}; }
    std::string GetTextTitle() const override { return "Hunt"; }
    double Progress() const override { return caught; }
    double Total() const override { return 12; }
    std::string ProgressString() const override { return "3/12"; }
    int CurrentSpringSectionProgress() const override { return 0; }
    double RaceSessionProgress() const override { return 0; }
    bool EffectActiveDuringLastRace() const override { return false; }
    int Steps() const override { return 1; }

    // Progress returns this at the moment of the call. After a change the button shows the old
    // value until something makes it ask again.
    int caught = 3;
};

class NewsfeedTest : public FrontEndTest {
protected:
    // The result follows the order of the weights passed in, not the order of the pages. The
    // effects outlive the local HandMadeEvent, because the started event keeps them. A test that
    // removes the event should first take what it needs from them.
    std::vector<Article*> Publish(std::initializer_list<int> weightings) {
        HandMadeEvent event({.id = "news"});
        std::vector<Article*> articles;
        for (const int weighting : weightings)
            articles.emplace_back(&event.AddEffect<Article>())->weighting = weighting;
        event.Start();
        return articles;
    }
    // The announcement belongs to an event of its own, so it goes on when the "news" event is
    // removed.
    static void Announce() {
        const GameServerAPI::ConditionalHandlerData always{"always",
                                                           std::vector<GameServerAPI::ConditionalHandlerOptions>()};
        StartEvent({"banner", {GameServerAPI::EventEffectNewsfeedAnnouncement{"ZONE_REVEAL_TITLE", always, 4}}});
    }
    static NewsfeedMainMenuButton& Button() { return In<NewsfeedMainMenuButton>(menu_main); }
    // The strip brings the page on view to about x = 0, so this tells which article is shown. The
    // article must have been built and its object must still exist.
    static bool IsInTheMiddle(const Article& article) { return std::abs(article.object->Position().x) < 2; }
};

// The weights 5, 1, -1 and 3 give three pages in the order articles[1], articles[3], articles[0].
// The button stays highlighted until each of the three has been on view.
TEST_F(NewsfeedTest, PagesThroughTheArticlesByWeightAndMarksThoseSeen) {
    EXPECT_FALSE(Element(menu_main, "NewsButton").Active());
    const std::vector<Article*> articles = Publish({5, 1, -1, 3});
    EXPECT_TRUE(Button().ButtonHighlightActive());
    ASSERT_TRUE(Tap("NewsButton") && Reach(menu_newsfeed));
    RunSeconds(0.5);
    SavePicture("news");
    EXPECT_FALSE(articles[2]->object);
    EXPECT_TRUE(IsInTheMiddle(*articles[1]));

    // Each step starts from the page that the one before it left. The strip begins at its first
    // page, so the swipe to the right has nowhere to go and article 1 stays. The swipe to the left
    // brings article 3, and then the wheel goes back with 1 and forward with -1.
    for (const auto& [swipe, shown] :
         {std::pair{"swipe right", 1}, {"swipe left", 3}, {"wheel 0.5 0.5 1", 1}, {"wheel 0.5 0.5 -1", 3}}) {
        Play(swipe);
        RunSeconds(0.5);
        EXPECT_TRUE(IsInTheMiddle(*articles[shown])) << swipe;
    }
    Back();
    ASSERT_TRUE(Reach(menu_main));
    EXPECT_TRUE(Button().ButtonHighlightActive()) << "the last one is unread";
    // Leaving the page destroys the objects but not the effects, so the next visit has to build
    // the articles again.
    EXPECT_FALSE(articles[1]->object);

    ASSERT_TRUE(Tap("NewsButton") && Reach(menu_newsfeed));
    // Page 2 is the last one and holds the weight 5, the one article not seen so far.
    In<NewsfeedScrollComposer>(menu_newsfeed).SwipeToPage(2);
    RunSeconds(0.7);
    EXPECT_TRUE(IsInTheMiddle(*articles[0]));
    Back();
    ASSERT_TRUE(Reach(menu_main));
    EXPECT_FALSE(Button().ButtonHighlightActive());
}

TEST_F(NewsfeedTest, TheDotsOfTheNewsCanFollowAStripThatIsDragged) {
    MenuStack::MoveToPage(menu_newsfeed);
    ASSERT_TRUE(Reach(menu_newsfeed));
    NewsfeedScrollComposer& strip = In<NewsfeedScrollComposer>(menu_newsfeed);
    // The field is loaded into the live strip before it gets its articles. With it, the dots
    // follow the scroll position itself and need no swipe to a page.
    Loader().LoadFields(strip, FromFlowText("{ pollCurrentPageIndex: true }"));
    std::vector<NewsfeedArticle> articles(3);
    // Only the object of each article is filled in, so the strip works here without an event or an
    // effect behind it.
    for (NewsfeedArticle& article : articles)
        article.object = CopyOf(*ProcessManager::GetSystem<NewsfeedSystem>()->GeneralAnnouncement()).GetObject();
    strip.DisplayNewsfeedArticles(articles);

    const auto dots = Page(menu_newsfeed)->GetObject().FindAllBelow<NewsfeedPageButton>();
    // Three pages rest at 0, 0.5 and 1, and the nearest one counts: 0.7 is 0.2 away from the
    // middle page and 0.3 from the last, so it belongs to page 1. Cutting the strip into equal
    // thirds would give page 2 there.
    for (const auto& [position, page] : {std::pair(0.0f, 0), {0.2f, 0}, {0.45f, 1}, {0.7f, 1}, {0.95f, 2}, {1.0f, 2}}) {
        In<ScrollView>(menu_newsfeed).SetPosition(Axis::Horizontal, position);
        RunFrames(1);
        // Each dot is compared, so a second dot that stays selected fails the test too.
        for (int dot = 0; dot < 3; ++dot)
            EXPECT_EQ(dots[dot]->PageState() == NewsfeedPageButton::PageButtonState::Selected, dot == page) << position;
    }
}

TEST_F(NewsfeedTest, ASingleArticleStandsInTheMiddleEvenIfItsEventEnds) {
    // The lambda hands out the object and not the effect, because the event is removed next. It
    // uses EXPECT_TRUE, as the ASSERT macros of GoogleTest can't stand in a function that returns
    // a value.
    const Ref<Object> article = [&] {
        const Article& only = *Publish({0})[0];
        EXPECT_TRUE(Tap("NewsButton") && Reach(menu_newsfeed));
        return only.object;
    }();
    RemoveEvent("news");
    // The open page has to keep working with an article whose event is gone, and a swipe to the
    // page already on view must not push it aside.
    In<NewsfeedScrollComposer>(menu_newsfeed).SwipeToPage(0);
    RunSeconds(0.5);
    EXPECT_NEAR(article->Position().x, 0, 2);
    Back();
    ASSERT_TRUE(Reach(menu_main));
    EXPECT_FALSE(Element(menu_main, "NewsButton").Active());
}

TEST_F(NewsfeedTest, AWeeksArticleOpensAtTodaysRow) {
    HandMadeEvent event({.id = "week"});
    const Calendar& calendar = event.AddEffect<Calendar>();
    event.Start();
    ASSERT_TRUE(Tap("NewsButton") && Reach(menu_newsfeed));
    RunSeconds(0.5);
    SavePicture("news-week");

    const auto rows = calendar.object->FindAllBelow<NewsfeedDailyCollectibleVisual>();
    ASSERT_EQ(rows.size(), 7u);
    EXPECT_TRUE(Find(rows[6]->GetObject(), "Today")->Active());
    // The last row is the furthest from the start of the list, so its place against the "Days"
    // area shows whether the list has scrolled to today.
    EXPECT_GT(Rectangle::Of(*rows[6]).WorldBounds().y, Rectangle::Of(*Find(*calendar.object, "Days")).WorldBounds().y);
}

TEST_F(NewsfeedTest, AnAnnouncementStaysOutForItsTime) {
    Publish({0});
    Announce();
    const Rectangle& banner = Rectangle::Of(Element(menu_main, "Banner"));
    // The two waits enclose the end of the announcement's time: after 3.8 seconds the banner is
    // still at its full width, after 4.8 it is back at zero.
    RunSeconds(3.8);
    SavePicture("news-banner");
    EXPECT_EQ(banner.Width(), NewsfeedMainMenuButton::AnnouncementWidth);
    RunSeconds(1);
    EXPECT_EQ(banner.Width(), 0);
}

TEST_F(NewsfeedTest, ADialogHoldsAnAnnouncementThatIsHalfOut) {
    Publish({0});
    Announce();
    const Rectangle& banner = Rectangle::Of(Element(menu_main, "Banner"));
    // Stops at the first sign of the banner, so the dialog opens while the banner is still
    // growing.
    ASSERT_TRUE(RunUntil([&] { return banner.Width() > 0; }, 1));
    ASSERT_TRUE(DialogStack::ShowDialog("Controls Review Dialog") && DialogStack::IsDialogShown());
    const float width = banner.Width();
    RunSeconds(5); // longer than the announcement's time
    EXPECT_EQ(banner.Width(), width);
    DialogStack::HideDialog();
    // The time behind the dialog must not count. If it did, the banner would be on its way back
    // now instead of growing to its full width.
    RunSeconds(1);
    EXPECT_EQ(banner.Width(), NewsfeedMainMenuButton::AnnouncementWidth);
    RunSeconds(4);
    EXPECT_EQ(banner.Width(), 0);
}

TEST_F(NewsfeedTest, AnAnnouncementOnItsWayOutGoesWithTheLastArticle) {
    Publish({0});
    Announce();
    // This short wait catches the banner while it is still coming out. The event "banner" goes on
    // after the next line, but the button no longer has an article to announce anything for.
    RunSeconds(0.1);
    RemoveEvent("news");
    RunSeconds(1);
    EXPECT_EQ(Element(menu_main, "Banner").Get<Rectangle>().Width(), 0);
}

TEST_F(NewsfeedTest, AnEventsButtonShowsItsProgressInTurnUntilThatIsComplete) {
    // The time is in seconds, so 30 * 60 makes the button say "30 minutes left".
    HandMadeEvent event({.id = "hunt", .endsIn = 30 * 60});
    Hunt& hunt = event.AddEffect<Hunt>();
    event.Start();
    TicketEventButtonContent& button =
        CopyOf(In<TicketEventButtonContent>(menu_main), Ref<Object>(Element(menu_main, "Content")));
    button.GetObject().SetActive(true);
    Element(menu_main, "Logo").SetActive(false); // as in the game, where the button replaces the logo
    button.LookAtEffect(hunt);
    EXPECT_EQ(button.m_timeRemainingStr, "30 minutes left");
    // Three of twelve are caught, and 3 / 12 is 0.25.
    EXPECT_FLOAT_EQ(button.m_itemsCollectedAmmount, 0.25f);

    RunSeconds(4.2);
    SavePicture("event-button");
    // The content slides between two places: -1 here means that it has turned once, and 0 is where
    // it starts. Once the effect is complete it has to stay at 0. That is checked after two more
    // turns, because a content that still turned could be at 0 by chance at one of them.
    EXPECT_EQ(button.m_anchorMin.x, -1);
    hunt.NotifyEffectCompleted();
    for (const double seconds : {4.2, 4.2}) {
        RunSeconds(seconds);
        EXPECT_EQ(button.m_anchorMin.x, 0);
    }

    // Changing the count alone tells the button nothing. The purchase event makes it read the
    // progress again, and 6 / 12 is 0.5.
    hunt.caught = 6;
    EventDispatch::GenerateEvent("OnStorePurchaseCompleted", StoreContent::GetStoreEntryForCharacter("Ottel"),
                                 StorePurchases::Result::Success);
    EXPECT_FLOAT_EQ(button.m_itemsCollectedAmmount, 0.5f);
    EventManager::GetEvent("hunt")->SetStatus(EventStatus::Ended);
    // The button notices the end of the event with a delay, so it gets a little more than a second
    // to clear its text.
    RunSeconds(1.1);
    EXPECT_EQ(button.m_timeRemainingStr, "");
}

}
