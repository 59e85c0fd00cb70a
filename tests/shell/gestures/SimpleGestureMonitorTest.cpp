/*
 * Drives a SimpleGestureMonitor with simulated fingers and compares the gestures it reports with
 * the expected ones. A test changes the input, then Poll() runs a frame, updates the monitor and
 * adds what it reports to m_seen. The input has to change before the frame runs. Distances are in
 * swipe lengths, which Place() turns into screen positions.
 */
#include "shell/gestures/SimpleGestureMonitor.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "shell/gestures/DetectClickOrTap.h"
#include "shell/gestures/GestureMonitorBlocker.h"
#include "support/WorldTest.h"

namespace {

// Test fixture that polls a SimpleGestureMonitor in every frame and records the gestures in m_seen.
class SimpleGestureMonitorTest : public WorldTest {
protected:
    // Puts a finger down, moves it to the next point in each frame and lifts it at the last one. Points are relative to
    // the start, in swipe lengths.
    void Drag(const std::vector<Vector2>& way) {
        Input::PutFingerDown(1, Place({}));
        Poll();
        for (const Vector2& point : way) {
            Input::MoveFinger(1, Place(point));
            // Compares addresses, because many rows repeat their last point. The final move isn't
            // polled by itself, so the monitor gets it in the same frame as the lift.
            if (&point != &way.back()) Poll();
        }
        Input::LiftFinger(1);
        Poll(3);
    }
    void Poll(int frames = 1) {
        for (int i = 0; i < frames; ++i) {
            RunFrames(1);
            m_monitor.Update();
            // Noted in every frame in which it is reported, so a repeated report shows up as a
            // second entry.
            if (m_monitor.Swipe() != CartesianDir::None) m_seen.emplace_back(NameOf(m_monitor.Swipe()));
            if (m_monitor.TapDetected()) m_seen.emplace_back("Tap");
            if (m_monitor.LongPressDetected()) m_seen.emplace_back("Held");
            if (m_monitor.LongPressFinished()) m_seen.emplace_back("LetGo");
        }
    }
    static Vector2 Place(Vector2 swipes) {
        // A swipe is 3 mm long, with 25.4 mm to the inch: 30 pixels at 254 dots per inch. Without
        // a known density it is a tenth of the shorter side. Dividing by the size gives fractions
        // of the screen, counted from its centre.
        const float length = Screen::DotsPerInch() > 0 ? Screen::DotsPerInch() * 3 / 25.4f
                                                       : glm::min(Screen::Size().x, Screen::Size().y) / 10;
        return Vector2(0.5f) + swipes * length / Screen::Size();
    }

    SimpleGestureMonitor m_monitor;
    std::vector<std::string> m_seen;
};

TEST_F(SimpleGestureMonitorTest, TellsSwipesTapsAndLongPressesApart) {
    const struct {
        const char* name;
        std::vector<Vector2> way;
        std::vector<std::string> seen;
    } cases[] = {
        {"a wobbly tap", {{0.3, 0}, {0, 0.5}}, {"Tap"}},
        {"too long for a tap, too short for a swipe", {{0.95, 0}, {0.95, 0}}, {}},
        {"slowly left", {{-0.5, 0}, {-1.1, 0.2}, {-1.1, 0.2}}, {"Left"}},
        {"mostly down", {{1, -1.2}, {1, -1.2}}, {"Down"}},
        {"a flick in the last frame is no tap", {{0, 0.2}, {0, 2}}, {"Up"}},
        {"further the same way", {{2, 0}, {2, 0}, {4, 0}, {4, 0}}, {"Right"}},
        {"two turns: the third needs a new touch",
         {{-2, 0}, {-2, 0}, {-2, 0}, {-2, 2}, {-2, 2}, {-2, 2}, {1, 2}, {1, 2}},
         {"Left", "Up"}},
        {"between a tap and a long press", std::vector<Vector2>(22), {}},
        {"a long press", std::vector<Vector2>(30), {"Held", "LetGo"}},
    };
    // The slow swipe moves by 0.5 and then by 0.6, so distance must add up over frames. Resting
    // for 22 points is too long for a tap and too short for a long press.
    for (const auto& row : cases) {
        m_seen.clear();
        Drag(row.way);
        EXPECT_EQ(m_seen, row.seen) << row.name;
    }
}

// One thumb swipes twice and moves only in every second frame. The other thumb touches the screen meanwhile.
TEST_F(SimpleGestureMonitorTest, AnotherFingerNeitherRepeatsNorHidesASwipe) {
    constexpr int swipe = 12, end = 2 * swipe; // in frames
    // The two loops try every stay of the second finger that starts and ends within the swipes, 24
    // + 23 + ... + 1 = 300 in all.
    for (int comes = 0; comes < end; ++comes) {
        for (int leaves = comes + 1; leaves <= end; ++leaves) {
            m_seen.clear();
            for (int frame = 0; frame <= end; ++frame) {
                // Lies four swipe lengths to the left of the thumb's start, so confusing the
                // fingers would look like a long swipe.
                if (frame == comes) Input::PutFingerDown(2, Place({-4, 0}));
                if (frame == leaves) Input::LiftFinger(2);
                // The division step / 2 below drops the remainder, so the thumb goes 0, 0, 0.6,
                // 0.6, 1.2 and so on. In frame 12 it is lifted and put down again with no frame
                // between.
                const int step = frame % swipe;
                if (step == 0) Input::LiftFinger(1);
                if (step == 0 && frame < end) Input::PutFingerDown(1, Place({}));
                Input::MoveFinger(1, Place({0.6f * (step / 2), 0}));
                Poll();
            }
            Poll(3);
            // The second finger may well count as a tap or a long press, which doesn't matter
            // here.
            std::erase_if(m_seen, [](const std::string& seen) { return seen != "Left" && seen != "Right"; });
            EXPECT_THAT(m_seen, testing::ElementsAre("Right", "Right")) << "from " << comes << " to " << leaves;
        }
    }
}

TEST_F(SimpleGestureMonitorTest, ASwipeFollowsTheShorterSideOfAResizedWindow) {
    Window::SetSize(1920, 400);
    // Without a known density a swipe is 40 pixels in this window. Going by the width it would be
    // 192, and this drag of 44 would be missed.
    Drag({{-1.1, 0}, {-1.1, 0}});
    EXPECT_THAT(m_seen, testing::ElementsAre("Left"));
}

TEST_F(SimpleGestureMonitorTest, BlockingStopsSwipesButNotTaps) {
    GestureMonitorBlocker::BlockGestures();
    Drag({{2, 0}, {2, 0}});
    Drag({{}});
    EXPECT_THAT(m_seen, testing::ElementsAre("Tap"));
}

TEST_F(SimpleGestureMonitorTest, TheMouseIsToldFromAFinger) {
    // The finger comes second, so the answer for the mouse must not stick.
    for (const std::int64_t source : {Input::mouseSource, std::int64_t(1)}) {
        Input::PutFingerDown(source, Place({}));
        Input::LiftFinger(source);
        Poll(2);
        Object::Make("Play").Add<DetectClickOrTap>().OnPress();
        EXPECT_EQ(DetectClickOrTap::PlayerPressedPlayWithMouse(), source == Input::mouseSource);
    }
}

TEST_F(SimpleGestureMonitorTest, ACancelledTouchIsNoTap) {
    Input::PutFingerDown(1, Place({}));
    Poll();
    Input::CancelTouches();
    Poll(3);
    EXPECT_THAT(m_seen, testing::IsEmpty());
}

TEST_F(SimpleGestureMonitorTest, TheFingersOfAPauseAreNoTaps) {
    // The first finger presses the pause button. It is lifted during the pause, when the SimpleGestureMonitor isn't
    // updated.
    Input::PutFingerDown(1, Place({}));
    Poll();
    Input::LiftFinger(1);
    RunFrames(5);
    // The second finger presses "resume", and is lifted after the run has continued.
    Input::PutFingerDown(2, Place({}));
    RunFrames(2);
    // Makes the monitor forget the touches of the pause, or the lift that follows could end a tap.
    m_monitor.Reset();
    Input::LiftFinger(2);
    Poll(3);
    EXPECT_THAT(m_seen, testing::IsEmpty());
}

}
