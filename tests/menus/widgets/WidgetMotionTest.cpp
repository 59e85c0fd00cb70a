/*
 * Checks the movements of pops, slides, shakes, looping effects and the throbber. The tests start
 * a movement, interrupt or repeat it in the middle and then check that it ends exactly at its
 * resting place or size. Most elements are copies of game assets in the page's content, often with
 * the tested component added to them. Times are chosen just before or after the moment at which
 * something has to be over.
 */
#include "common/ui/motion/QVPop.h"
#include "common/ui/motion/QVShake.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "common/ui/ornaments/QVSimpleUIEffects.h"
#include "common/ui/widgets/MenuBusyThrobber.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "menus/widgets/WidgetTest.h"

namespace {

using WidgetMotionTest = WidgetTest;

TEST_F(WidgetMotionTest, APopOnANewObjectFinishesOnce) {
    Object& badge = Object::Make("Badge");
    badge.SetActive(false);
    auto& pop = AddAuthored<QVPop>(badge, "{ popOnEnable: true, disableAfterUnpop: true }");
    int finished = 0;
    pop.OnPopFinished().Add(pop, [&] { ++finished; });
    // The badge is inactive, and popOnEnable asks for a pop on activation too. Both requests must
    // end in a single finish.
    pop.Pop();
    // No frame has run since Pop, so the small starting size must be set in the call itself, or
    // the badge would flash at full size.
    EXPECT_LT(badge.LocalScale().x, 0.5f);
    RunSeconds(1);
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(badge.LocalScale(), Vector3(1));

    pop.UnPop();
    RunSeconds(0.4);
    EXPECT_FALSE(badge.Active());
}

TEST_F(WidgetMotionTest, ASlideTurnsRoundWhereItIs) {
    Object& panel = Place("slide_from_right");
    auto& slide = panel.Get<QVSlideAnimator>();
    // 1 is hidden beyond the right edge and 0 fills the parent.
    const auto left = [&] { return Rectangle::Of(panel).AnchorMin().x; };
    EXPECT_EQ(left(), 1);
    slide.SlideOn();
    RunFrames(5);
    const float turnedAt = left();
    slide.SlideOff();
    // SlideOff must already move the panel within the call, as no frame runs in between. It goes
    // on from where it turned and doesn't jump to the hidden end.
    EXPECT_GT(left(), turnedAt);
    EXPECT_LT(left(), 0.9f);
    EXPECT_TRUE(RunUntil([&] { return !slide.IsSliding(); }, 0.15));
    EXPECT_EQ(left(), 1);
}

TEST_F(WidgetMotionTest, EverySlideComesToFillItsParent) {
    Clock::SetScale(0);
    for (const char* name : {"slide_from_left", "slide_from_right", "slide_from_top", "slide_from_bottom"}) {
        Object& panel = Place(name);
        const Rectangle& box = Rectangle::Of(panel);
        EXPECT_FALSE(box.WorldBounds().Overlaps(box.ParentRectangle()->WorldBounds())) << name;
        panel.Get<QVSlideAnimator>().SlideOn();
        RunSeconds(0.4);
        EXPECT_EQ(box.AnchorMin(), Vector2(0)) << name;
        EXPECT_EQ(box.AnchorMax(), Vector2(1)) << name;
    }
}

TEST_F(WidgetMotionTest, ASlideFindsItsWayByItsDirectionAloneAndMayTakeATimeOfItsOwn) {
    for (const char* direction : {"LeftToRight", "RightToLeft", "TopToBottom", "BottomToTop"}) {
        Object& panel = Object::Make(direction, m_content);
        Rectangle& box = Rectangle::Of(panel);
        box.FillParent();
        auto& slide = AddAuthored<QVSlideAnimator>(
            panel, fmt::format("{{ slideOnDirection: {}, slideInOnAwake: false }}", direction));
        // Works out both ends of the slide from the direction alone. Switching the panel off and
        // on then puts it at the hidden end.
        slide.SetAnchorTargetsFromConstants();
        panel.SetActive(false);
        panel.SetActive(true);
        EXPECT_FALSE(box.WorldBounds().Overlaps(box.ParentRectangle()->WorldBounds())) << direction;
        slide.SlideOnWithOverrideTime(0.5f);
        // The time given here is 0.5 s, so the slide must still run at 0.45 s and be over at 0.55
        // s.
        RunSeconds(0.45);
        EXPECT_TRUE(slide.IsSlidingOn()) << direction;
        RunSeconds(0.1);
        EXPECT_EQ(box.WorldBounds(), box.ParentRectangle()->WorldBounds()) << direction;
    }
}

TEST_F(WidgetMotionTest, NobodyWaitsForASlideThatWasSwitchedOff) {
    auto& slide = Place("slide_from_left").Get<QVSlideAnimator>();
    slide.SlideOn();
    // A slide makes no progress on an inactive object, so whoever waits for IsSliding to turn
    // false would wait forever if it stayed true.
    slide.GetObject().SetActive(false);
    EXPECT_FALSE(slide.IsSliding());
}

TEST_F(WidgetMotionTest, AHiddenPanelWaitsBeyondTheUnsafeEdge) {
    const Rectangle& panel = Rectangle::Of(Place("slide_from_bottom"));
    RunFrames(2);
    m_banner.OnCanvasBoundsChanged({.bottom = 150});
    RunFrames(2);
    // The banner lifts the content by 150, but the hidden panel must lie below the screen itself,
    // not just below the content. Otherwise it would show behind the banner.
    EXPECT_NEAR(panel.ScreenBounds().YMax(), 0, 0.1f);

    const Rectangle& side = Rectangle::Of(Place("slide_from_right"));
    Window::SetSize(1920, 1080);
    RunSeconds(1);
    // In the wide window the content is narrower than the screen, and again the screen's edge
    // counts.
    EXPECT_NEAR(side.ScreenBounds().x, 1920, 0.1f);
}

TEST_F(WidgetMotionTest, AShakeDuringAShakeEndsAtTheRestingPlace) {
    Object& card = Place("card");
    auto& shake = AddAuthored<QVShake>(card, "{ shakeIntensity: 20, duration: 0.2 }");
    const Vector3 place = card.Position();
    shake.BeginShake();
    RunFrames(3);
    EXPECT_NEAR(Distance(card.Position(), place), 20, 0.1f);
    // The card is 20 away from its place at this moment. The second shake must not take that for
    // the resting place.
    shake.BeginShake();
    RunSeconds(0.5);
    EXPECT_NEAR(Distance(card.Position(), place), 0, 0.01f);
}

TEST_F(WidgetMotionTest, ALoopingEffectStopsGracefullyAtItsRestingSize) {
    Object& card = Place("card");
    auto& effects =
        AddAuthored<QVSimpleUIEffects>(card, "{ animateScale: true, maxScale: [2, 2], cycleDuration: 1.01 }");
    RunSeconds(0.5);
    EXPECT_NEAR(card.LocalScale().x, 2, 0.02f);
    // Half a cycle is over and the card is at its largest. Stopping gracefully lets the other
    // half, about 0.51 s, run to its end, so 0.8 s are enough, and no new cycle may begin.
    effects.SimpleEffects_StopGracefully();
    RunSeconds(0.8);
    EXPECT_FALSE(effects.HasRoutines());
    EXPECT_EQ(card.LocalScale().x, 1);
}

TEST_F(WidgetMotionTest, AnEffectThatIsSwitchedOffLeavesTheElementAtRest) {
    Object& card = Place("card");
    auto& effects = AddAuthored<QVSimpleUIEffects>(card, "{ bounce: true, bounceHeight: 100 }");
    RunSeconds(0.5);
    EXPECT_GT(Rectangle::Of(card).AnchoredPosition().y, 90);
    effects.SimpleEffects_DisableBounce();
    RunSeconds(0.3);
    // Just before, the card was more than 90 up, so switching off must also bring it down, exactly
    // to 0.
    EXPECT_EQ(Rectangle::Of(card).AnchoredPosition(), Vector2());
}

TEST_F(WidgetMotionTest, AThrobberStartsAgainAfterAStop) {
    auto& throbber = Place("throbber").Get<MenuBusyThrobber>();
    throbber.ThrobberStop();
    // The throbber started by itself when it was placed. Its routines may take a while to end
    // after the stop.
    EXPECT_TRUE(RunUntil([&] { return !throbber.HasRoutines(); }, 3));
    throbber.ThrobberStart();
    RunSeconds(3);
    EXPECT_TRUE(RunUntil([&] { return throbber.GetObject().FindBelow<Image>()->Alpha() > 0.9f; }, 1.2));
}

}
