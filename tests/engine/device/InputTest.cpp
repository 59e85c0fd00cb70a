/*
 * Feeds fingers, keys and text into Input and checks what each frame then shows. Events come in
 * between frames with positions as fractions of the window, and Input hands them out in pixels,
 * spread over several frames if one cannot show them all. Frames runs the world and writes down
 * each frame through Shown, so that a test compares whole sequences, including the empty frame at
 * the end.
 */
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "support/WorldTest.h"

using namespace engine;
using testing::ElementsAre;

namespace {

class InputTest : public WorldTest {
protected:
    // With 100 by 200 pixels, a fraction turns into easy numbers that differ by axis: (0.5, 0.25)
    // is 50,50.
    InputTest() { Window::SetSize(100, 200); }

    // Runs frames and returns the touches and keys of each.
    std::vector<std::string> Frames(int count) {
        std::vector<std::string> frames;
        for (int i = 0; i < count; ++i) {
            RunFrames(1);
            frames.push_back(Shown());
        }
        return frames;
    }

    // Joins touches, keys and typed text of the current frame into one line, which is empty if
    // nothing happened. It goes through all members of KeyName, so an unexpected key shows up too.
    static std::string Shown() {
        std::vector<std::string> parts;
        for (const Touch& touch : Input::Touches())
            parts.push_back(fmt::format("{} {} {},{} by {},{}", touch.finger, NameOf(touch.phase), touch.position.x,
                                        touch.position.y, touch.movement.x, touch.movement.y));
        for (const auto& [name, value] : EnumerationOf<KeyName>().Members()) {
            if (Input::Pressed(KeyName(value))) parts.push_back(fmt::format("{} pressed", name));
            if (Input::Released(KeyName(value))) parts.push_back(fmt::format("{} released", name));
        }
        if (!Input::TypedText().empty()) parts.emplace_back(Input::TypedText());
        return fmt::to_string(fmt::join(parts, "; "));
    }
};

TEST_F(InputTest, ATouchGoesThroughItsPhases) {
    Input::PutFingerDown(7, {0.5f, 0.25f});
    EXPECT_THAT(Frames(2), ElementsAre("0 Began 50,50 by 0,0", "0 Stationary 50,50 by 0,0"));
    // Two moves before one frame are joined into one: from 50,50 to 100,100, which is a movement
    // of 50,50. The finger's own number 7 appears as 0.
    Input::MoveFinger(7, {0.75f, 0.25f});
    Input::MoveFinger(7, {1, 0.5f});
    EXPECT_THAT(Frames(1), ElementsAre("0 Moved 100,100 by 50,50"));
    Input::LiftFinger(7);
    EXPECT_THAT(Frames(2), ElementsAre("0 Ended 100,100 by 0,0", ""));
}

// Beginning and ending never share a frame, so a quick tap takes two. The move is joined with the
// end, and the second finger begins only after the first has ended, again as number 0.
TEST_F(InputTest, NothingIsLostBetweenTwoFrames) {
    Input::PutFingerDown(1, {0, 0});
    Input::MoveFinger(1, {1, 0});
    Input::LiftFinger(1);
    Input::PutFingerDown(2, {0, 1});
    Input::LiftFinger(2);
    EXPECT_THAT(Frames(5), ElementsAre("0 Began 0,0 by 0,0", "0 Ended 100,0 by 100,0", "0 Began 0,200 by 0,0",
                                       "0 Ended 0,200 by 0,0", ""));
}

// Finger 10 gets 0 and finger 20 gets 1. Once 10 has ended, 30 takes over the 0, while 20 keeps
// its number. Touches are listed by arrival and not by number.
TEST_F(InputTest, AFingerGetsTheLowestFreeNumber) {
    Input::PutFingerDown(10, {0, 0});
    Input::PutFingerDown(20, {1, 0});
    RunFrames(1);
    Input::LiftFinger(10);
    RunFrames(1);
    Input::PutFingerDown(30, {0, 1});
    EXPECT_THAT(Frames(1), ElementsAre("1 Stationary 100,0 by 0,0; 0 Began 0,200 by 0,0"));
}

// The touch still begins, since it came before the loss, and is then cancelled where it was.
// Moving and lifting the same finger afterwards has no effect.
TEST_F(InputTest, LosingTheFocusCancelsTouches) {
    Input::PutFingerDown(1, {0, 0});
    World::SetFocus(false);
    Input::MoveFinger(1, {1, 1});
    Input::LiftFinger(1);
    EXPECT_THAT(Frames(3), ElementsAre("0 Began 0,0 by 0,0", "0 Cancelled 0,0 by 0,0", ""));
}

// Suspending cancels the touch but reports no release of the held key. What began before or during
// the suspension stays silent afterwards too: neither the late release of Escape nor the lifting
// of finger 2 shows up.
TEST_F(InputTest, NothingArrivesWhileSuspended) {
    Input::PutFingerDown(1, {0, 0});
    Input::PressKey(KeyName::Escape);
    RunFrames(1);
    Input::SetSuspended(true);
    Input::PutFingerDown(2, {1, 1});
    EXPECT_THAT(Frames(2), ElementsAre("0 Cancelled 0,0 by 0,0", ""));
    Input::SetSuspended(false);
    Input::ReleaseKey(KeyName::Escape);
    Input::LiftFinger(2);
    EXPECT_THAT(Frames(1), ElementsAre(""));
}

// A key press after text waits for the next frame, and so does the release after the press. Text
// that follows the release can share its frame.
TEST_F(InputTest, KeysAndTextKeepTheirOrder) {
    Input::Type("ab");
    Input::PressKey(KeyName::Backspace);
    Input::ReleaseKey(KeyName::Backspace);
    Input::Type("é");
    EXPECT_THAT(Frames(4), ElementsAre("ab", "Backspace pressed", "Backspace released; é", ""));
}

TEST_F(InputTest, AllCountsInThePixelsOfASmallerResolution) {
    // The resolution is three quarters of the window, so the insets of 8 and 40 become 6 and 30,
    // which leaves 150 - 6 - 30 = 114 of the height. The 400 dots per inch become 300 in the same
    // way, while Window keeps its real width.
    SettingBase::SetByName("notch", "0,8,0,40").value();
    SettingBase::SetByName("dpi", "400").value();
    Screen::SetResolution(75, 150);
    Input::PutFingerDown(1, {1, 1});
    EXPECT_THAT(Frames(1), ElementsAre("0 Began 75,150 by 0,0"));
    EXPECT_EQ(Screen::SafeArea(), (Rect{0, 6, 75, 114}));
    EXPECT_EQ(Screen::DotsPerInch(), 300);
    EXPECT_EQ(Window::Width(), 100);

    // The scale of three quarters outlasts the new window size, so 400 by 200 gives 300 by 150.
    // The window is now wider than high, which changes the turn.
    Window::SetSize(400, 200);
    EXPECT_EQ(Screen::Size(), Vector2(300, 150));
    EXPECT_EQ(Screen::Turn(), ScreenTurn::LandscapeLeft);
}

}
