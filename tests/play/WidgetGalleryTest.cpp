/*
 * Feeds random touches of two fingers to the scene of widgets, then checks that taps still work:
 * Confirm must be gone at first and appear after a tap on Play.
 */
#include "engine/device/Input.h"
#include "engine/maths/Random.h"
#include "engine/scene/World.h"
#include "engine/ui/pointers/HitTest.h"
#include "support/GameTest.h"

using namespace engine;

namespace {

using WidgetGalleryTest = GameTest;

TEST_F(WidgetGalleryTest, EveryWidgetBearsTwoRestlessFingers) {
    Start({"--scene", "widgets", "--size", "540x960"});
    // The fixed seed repeats the same touches in each test run.
    RandomGenerator chance(7);
    for (int i = 0; i < 3000; ++i) {
        const int finger = chance.Next(2), deed = chance.Next(4);
        const Vector2 place(chance.NextFloat(0, 1), chance.NextFloat(0, 1));
        if (deed == 0) Input::MoveFinger(finger, place);
        else if (deed == 1) Input::PutFingerDown(finger, place);
        else Input::LiftFinger(finger);
        RunFrames(chance.Next(1, 4));
    }
    Input::CancelTouches();
    RunSeconds(1);

    // The random touches may have left either button on the screen, so both taps depend on what is
    // there.
    if (FindTouchPoint("Confirm")) Play("tap Confirm");
    RunSeconds(1);
    if (FindTouchPoint("Leave")) Play("tap Leave");
    EXPECT_FALSE(FindTouchPoint("Confirm"));
    Play("tap Play");
    RunSeconds(1);
    EXPECT_TRUE(FindTouchPoint("Confirm"));
}

}
