#pragma once
#include "engine/device/TouchScript.h"
#include "engine/device/Window.h"
#include "engine/ui/gui/Gui.h"
#include "engine/ui/text/Font.h"
#include "support/CoreTest.h"

// Test fixture for the developers' GUI, which it operates by touches. The screen has 480 x 800 pixels, and a pixel is
// one unit of the GUI.
class GuiTest : public CoreTest {
protected:
    GuiTest() {
        Window::SetSize(480, 800);
        Font::SetDefault({}); // the game's font would need the package
    }

    void Play(std::string_view script) {
        const Ref<Running> playing = TouchScript::Parse(script).value().Play();
        while (playing) RunFrames(1);
        RunFrames(3); // until new controls have been laid out
    }
    // Taps a control with this text. The script gets the position of the control, because it would read "tap 5" as a
    // position and not as a control with the text "5".
    void Tap(std::string_view control) {
        RunFrames(3);
        const Vector2 place = Gui::FindTouchPoint(control).value() / Vector2(480, 800);
        Play(fmt::format("tap {} {}", place.x, place.y));
    }
    static bool Shows(std::string_view control) { return bool(Gui::FindTouchPoint(control)); }
};
