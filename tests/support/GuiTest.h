#pragma once
#include "engine/device/TouchScript.h"
#include "engine/device/Window.h"
#include "engine/ui/gui/Gui.h"
#include "engine/ui/text/Font.h"
#include "support/CoreTest.h"

// A world whose developer GUI is used by touches, on a screen of 480 x 800: a pixel is a unit.
class GuiTest : public CoreTest {
protected:
    GuiTest() {
        Window::SetSize(480, 800);
        Font::SetDefault({}); // the game's would need the package
    }

    void Play(std::string_view script) {
        const Ref<Running> playing = TouchScript::Parse(script).value().Play();
        while (playing) RunFrames(1);
        RunFrames(3); // what was switched on is laid out
    }
    void Tap(std::string_view control) { // also one whose text is a number
        RunFrames(3);
        const Vector2 place = Gui::FindTouchPoint(control).value() / Vector2(480, 800);
        Play(fmt::format("tap {} {}", place.x, place.y));
    }
    static bool Shows(std::string_view control) { return bool(Gui::FindTouchPoint(control)); }
};
