#pragma once
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/pointers/PointerSystem.h"
#include "support/FlowText.h"
#include "support/TestFont.h"
#include "support/WorldTest.h"

// Test fixture with a font, a canvas and touches. A pixel of the screen is a unit of the canvas.
class ScreenTest : public WorldTest {
protected:
    ScreenTest() {
        engine::Window::SetSize(1280, 1920);
        UseTestFont();
        Make<engine::PointerSystem>();
        m_canvas = Make<engine::Canvas>("Canvas");
    }

    // Makes a rectangle. `corner` is its lower left corner, measured from that of its parent.
    engine::Rectangle& Box(engine::Vector2 corner, engine::Vector2 size, engine::Ref<engine::Component> parent = {},
                           std::string name = "Box") {
        auto& box =
            engine::Rectangle::Of(engine::Object::Make(std::move(name), (parent ? *parent : *m_canvas).GetObject()));
        box.SetAnchors({}, {});
        box.SetOffsets(corner, corner + size);
        return box;
    }
    template <class T> static T& Add(const engine::Component& beside, std::string_view fields = "{}") {
        return AddAuthored<T>(beside.GetObject(), fields);
    }
    // Returns the size of a rectangle and the position of its lower left corner, measured from that of its parent.
    static engine::Rect PlaceOf(const engine::Rectangle& box) {
        const engine::Vector2 corner = box.WorldBounds().Min() - box.ParentRectangle()->WorldBounds().Min();
        return {corner.x, corner.y, box.Width(), box.Height()};
    }

    // Puts a finger down and runs a frame.
    void Down(engine::Vector2 point, int finger = 0) {
        engine::Input::PutFingerDown(finger, point / engine::Screen::Size());
        RunFrames(1);
    }
    void Move(engine::Vector2 point, int finger = 0) {
        engine::Input::MoveFinger(finger, point / engine::Screen::Size());
        RunFrames(1);
    }
    void Up(int finger = 0) {
        engine::Input::LiftFinger(finger);
        RunFrames(1);
    }
    void Tap(engine::Vector2 point) {
        Down(point);
        Up();
    }

    engine::Ref<engine::Canvas> m_canvas;
};

MATCHER_P(IsAbout, expected,
          fmt::format("is about {} {} {} {}", expected.x, expected.y, expected.width, expected.height)) {
    *result_listener << fmt::format("it is {} {} {} {}", arg.x, arg.y, arg.width, arg.height);
    return glm::distance(arg.Min(), expected.Min()) < 0.05f && glm::distance(arg.Size(), expected.Size()) < 0.05f;
}
