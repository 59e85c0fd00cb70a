#include "app/loading/SplashScreenHandler.h"
#include "core/systems/ProcessManager.h"
#include "engine/ui/Rectangle.h"
#include "menus/news/NewsfeedMainMenuButton.h"
#include "menus/zones/SelectedZoneView.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/liveevents/EffectsTest.h"
#include "progress/zones/SelectedZone.h"
#include "run/track/generation/TrackGenerator.h"

namespace {

const Messages::EventEffectNewsfeedArticle news{.articleType = Messages::NewsfeedArticle::GenericAnnouncement,
                                                .genericAnnouncement = {{"NEW_CONTENT_TITLE", "XP_TOOLTIP_DESC_01"}}};
const Messages::EventEffectTakeoverZone fungmoor{TrackZone::Fungmoor};

class MenuEffectsTest : public EffectsTest {
protected:
    static NewsfeedMainMenuButton& NewsButton() { return In<NewsfeedMainMenuButton>(menu_main); }
    static bool IsFungmoorOpen() { return ProgressionManager::IsZoneAvailable(TrackZone::Fungmoor); }
};

TEST_F(MenuEffectsTest, AnOpenArticleHoldsItsEventAndStaysRead) {
    m_bundle->effectNewsfeedArticle = {{{"poster", Template("news_article")}}};
    const Messages::EventEffectNewsfeedArticle poster{1, Messages::NewsfeedArticle::CustomPrefab, {{"poster"}}};
    const Messages::EventEffectTrackCards cards{.uniqueId = "", .localisationIdentifier = "", .newsfeedWeighting = 2};
    const EventPlan plan{"news", {news, poster, cards, Messages::EventEffectNewsfeedArticle{}}, {}, -hour, hour};
    Begin(plan);
    ASSERT_TRUE(Tap("NewsButton") && Reach(menu_newsfeed));
    EXPECT_EQ(Element(menu_newsfeed, "Articles").Children().size(), 3u);
    Play("0.6 swipe left \n 1.2 swipe left \n 2 key Escape");
    ASSERT_TRUE(Reach(menu_main));
    const Ref<Event> event = Restore(plan);
    EXPECT_FALSE(NewsButton().ButtonHighlightActive()) << "one without content counts as read";

    ASSERT_TRUE(Tap("NewsButton") && Reach(menu_newsfeed));
    Pass(2 * hour);
    EXPECT_EQ(event->Status(), Ongoing);
    Back();
    EXPECT_TRUE(RunUntil([&] { return !event; }, 2));
}

TEST_F(MenuEffectsTest, AnAnnouncementForOneShowingLastsTheWholeVisit) {
    const Messages::ConditionalHandlerData once{
        .uniqueId = "once",
        .selectedOptions = {{Messages::ConditionalHandlerOptions::SessionCounter}},
        .sessionCounter = {{.maxEvaluationCount = 1, .timeBeforeResetMins = 600}}};
    Begin({"news", {news, Messages::EventEffectNewsfeedAnnouncement{"ZONE_REVEAL_TITLE", once}}});
    Begin({"another", {news}});
    const auto isOut = [this] {
        RunSeconds(1.5);
        return Rectangle::Of(Element(menu_main, "Banner")).Width() > 0;
    };
    EXPECT_TRUE(isOut());
    Arrive();
    EXPECT_FALSE(isOut());
}

TEST_F(MenuEffectsTest, ASplashShowsInTheStagesThatAreListed) {
    const Messages::EventEffectLoadingScreen teaser{"splash_lilies", {Scheduled}};
    const SplashScreenHandler& splash = *ProcessManager::GetSystem<SplashScreenHandler>();
    Begin({"fair", {teaser}, {}, hour});
    EXPECT_TRUE(RunUntil([&] { return bool(splash.ActiveSplashScreen()); }));
    Pass(2 * hour);
    EXPECT_FALSE(splash.ActiveSplashScreen());
}

TEST_F(MenuEffectsTest, ABackgroundGoesBeforeItsEventCloses) {
    Object& tent = Object::Make("Tent");
    m_bundle->effectMainMenuBackground = {tent};
    const auto isUp = [] { return bool(Scene::FindByName("Tent(Clone)")); };
    const Ref<Event> event = Begin({"fair", {Messages::EventEffectMainMenuBackground{}}, {}, -hour, hour});
    ASSERT_TRUE(RunUntil(isUp) && Reach(menu_main));
    Pass(2 * hour);
    EXPECT_TRUE(isUp() && event->Status() == Ended);
    EXPECT_TRUE(RunUntil([&] { return !isUp() && !event; }) && Reach(menu_main));
}

TEST_F(MenuEffectsTest, ABackgroundThatComesWithARunIsUpWhenThePlayerReturns) {
    m_bundle->effectMainMenuBackground = {Object::Make("Tent")};
    Play("tap PlayButton");
    ASSERT_TRUE(RunUntil(&AppModes::PreparingGame));
    Begin({"fair", {Messages::EventEffectMainMenuBackground{}}});
    ASSERT_TRUE(RunUntil(&AppModes::InGame) && GoHome());
    EXPECT_TRUE(Scene::FindByName("Tent(Clone)"));
}

TEST_F(MenuEffectsTest, AVisitingZoneComesAndGoesOnlyOnTheMainMenu) {
    const Ref<Event> event = Begin({"takeover", {fungmoor}, {}, hour, 3 * hour});
    ASSERT_TRUE(StartUnharmed());
    m_events->Clear();
    Pass(2 * hour);
    EXPECT_FALSE(IsFungmoorOpen() || m_events->Has("ResetTrackState"));

    ASSERT_TRUE(GoHome() && RunUntil(&IsFungmoorOpen));
    RunSeconds(0.5);
    ASSERT_TRUE(Reach(menu_main));
    EXPECT_EQ(SelectedZone::ID(), TrackZone::Fungmoor);

    ASSERT_TRUE(StartUnharmed());
    Pass(2 * hour);
    m_events->Clear();
    RunSeconds(3);
    EXPECT_TRUE(IsFungmoorOpen());
    EXPECT_FALSE(m_events->Has("ResetTrackState") || m_events->Has("OnGameDataSaveRequest"));

    ASSERT_TRUE(GoHome() && RunUntil([&] { return !event; }) && Reach(menu_main));
    EXPECT_FALSE(IsFungmoorOpen());
    EXPECT_EQ(SelectedZone::ID(), TrackZone(0));
    EXPECT_TRUE(PressPlay());
}

TEST_F(MenuEffectsTest, AVisitingZoneAppearsBehindAClosedCurtain) {
    const auto isInView = [] {
        return Scene::FindAll<SelectedZoneView>().at(0)->GetObject().FindChild("Fungmoor")->Active();
    };
    Begin({"takeover", {fungmoor}});
    ASSERT_TRUE(RunUntil(&ZoneTransitionOverlay::IsTransitioning));
    EXPECT_FALSE(isInView());
    EXPECT_TRUE(Reach(menu_main) && isInView());
}

TEST_F(MenuEffectsTest, AVisitingZoneIsBackAfterTheTutorialIsReplayed) {
    const auto isThere = [] { return SelectedZone::ID() == TrackZone::Fungmoor; };
    Begin({"takeover", {fungmoor}});
    ASSERT_TRUE(RunUntil(isThere) && Reach(menu_main));
    ASSERT_TRUE(Tap("OptionsButton"));
    RunSeconds(0.5); // until the page has appeared
    ASSERT_TRUE(Tap("TutorialButton") && ReachMenu());
    ASSERT_TRUE(StartUnharmed());
    EXPECT_FALSE(isThere());

    TutorialSystem::Disable();
    ASSERT_TRUE(GoHome() && RunUntil(isThere) && Reach(menu_main));
    ASSERT_TRUE(PressPlay());
    EXPECT_EQ(TrackGenerator::Instance()->CurrentZoneID(), TrackZone::Fungmoor);
}

TEST_F(MenuEffectsTest, AVisitingZoneThatWasOverBeforeThePlayerCameHomeNeverOpens) {
    const Ref<Event> event = Begin({"takeover", {fungmoor}, {}, hour, 3 * hour});
    ASSERT_TRUE(StartUnharmed());
    Pass(2 * hour);
    Pass(2 * hour);
    ASSERT_TRUE(GoHome() && RunUntil([&] { return !event; }));
    EXPECT_FALSE(m_events->Has("TakeoverZoneReveal") || IsFungmoorOpen());
}

TEST_F(MenuEffectsTest, AVisitingZoneIsRevealedOnceAndGoesWithItsEffect) {
    Begin({"takeover", {fungmoor, news}});
    ASSERT_TRUE(RunUntil(&ZoneTransitionOverlay::IsActive) && Reach(menu_main));
    Begin({"takeover", {fungmoor, news}});
    EXPECT_EQ(m_events->Count("TakeoverZoneReveal"), 1);
    Begin({"takeover", {news}});
    EXPECT_TRUE(RunUntil([] { return !IsFungmoorOpen(); }, 1));
}

}
