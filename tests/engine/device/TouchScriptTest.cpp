/*
 * Parses small scripts of touches, wheel turns and keys, plays them in a running world and watches
 * the input that the game would see. Parsing either fails with a message that names the line or
 * gives a script, whose Play returns a reference that is empty once playing has ended.
 */
#include "engine/device/TouchScript.h"
#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "support/WorldTest.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class TouchScriptTest : public WorldTest {
protected:
    static Ref<Running> Play(std::string_view text) { return TouchScript::Parse(text).value().Play(); }

    // Waits for a touch in this phase and returns it.
    Touch Await(TouchPhase phase) {
        // A phase is there only while frames run, so calls must follow the order in which the
        // script brings the phases about.
        EXPECT_TRUE(RunUntil([phase] { return !Input::Touches().empty() && Input::Touches()[0].phase == phase; }));
        return Input::Touches().empty() ? Touch() : Input::Touches()[0];
    }
};

TEST_F(TouchScriptTest, TellsMistakesWithTheirLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"1 poke 0 0", "there are tap"}, {"1 tap", "name of an element"}, {"1 tap 300 400", "from 0 to 1"},
        {"1 swipe back", "left, right"}, {"1 drag 0 0 1 1", "seconds"},   {"1 key Enter", "Return"},
        {"-1 tap Play", "from 0 up"},
    };
    for (const auto& [line, hint] : cases) {
        // The remark and the empty line count too, which puts the faulty line third.
        const auto script = TouchScript::Parse(fmt::format("# a remark\n\n{}", line), "run.txt");
        ASSERT_FALSE(script) << line;
        EXPECT_THAT(script.error(), testing::AllOf(testing::StartsWith("run.txt:3: "), HasSubstr(hint)));
    }
}

TEST_F(TouchScriptTest, KeepsItsTimesWhileTheGameIsPaused) {
    // This stops the scaled clock, so the script has to go by the unscaled one.
    Clock::SetScale(0);
    const Ref<Running> playing =
        Play("1 tap 0.5 0.25 \n 2 drag 0 0 1 0.5 0.5 \n swipe left \n 4 wheel 0.5 0.5 -2 \n key Escape");

    EXPECT_EQ(Await(TouchPhase::Ended).position, Screen::Size() * Vector2(0.5f, 0.25f));
    // The tap begins at 1 and ends shortly after. The drag begins at 2 and takes 0.5, hence about
    // 2.55 below.
    EXPECT_NEAR(Clock::UnscaledTime(), 1.05, 0.05);
    EXPECT_EQ(Await(TouchPhase::Began).position, Vector2());
    EXPECT_EQ(Await(TouchPhase::Ended).position, Screen::Size() * Vector2(1, 0.5f));
    EXPECT_NEAR(Clock::UnscaledTime(), 2.55, 0.05);

    const Vector2 start = Await(TouchPhase::Began).position;
    EXPECT_LT(Await(TouchPhase::Ended).position.x, start.x - Screen::Width() / 4);
    EXPECT_TRUE(RunUntil([] { return Input::TurnedWheel().notches == Vector2(0, -2); }));
    EXPECT_TRUE(RunUntil(&Input::BackReleased));
    EXPECT_FALSE(playing);
}

TEST_F(TouchScriptTest, WaitsUntilAnElementCanBeTouched) {
    Canvas& canvas = Make<Canvas>();
    Object& button = Object::Make("Play", canvas.GetObject());
    Rectangle::Of(button).SetSize({200, 100});
    Rectangle::Of(button).SetAnchoredPosition({300, -500});
    button.Add<Image>();
    canvas.SetEnabled(false);

    Play("0 tap Play");
    // The element exists, but its canvas is disabled, so the tap has to wait.
    EXPECT_FALSE(RunUntil([] { return !Input::Touches().empty(); }, 3));
    canvas.SetEnabled(true);
    EXPECT_TRUE(Rectangle::Of(button).ContainsScreenPoint(Await(TouchPhase::Ended).position));
}

TEST_F(TouchScriptTest, GivesUpOnAnElementThatNeverComes) {
    const ExpectedErrors errors;
    const Ref<Running> playing = Play("0 tap Nowhere \n 1 key Space");
    // Giving up on the first step drops the rest, so the key of the second step is not pressed
    // either.
    EXPECT_FALSE(RunUntil([] { return Input::Pressed(KeyName::Space); }, 11));
    EXPECT_FALSE(playing);
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("script:1: \"Nowhere\"")));
}

}
