#pragma once
#include "engine/base/Result.h"
#include "engine/base/Routine.h"
#include "engine/device/Input.h"
#include <string>
#include <vector>

namespace engine {

// Touches and keys written down, one a line after its time in seconds. They enter where the window's do.
//   3.5 tap PlayButton             an element by name: waits until it can be touched, 10 s at most
//   3.8 tap Log window             a control of the developers' GUI, by its text
//   4 tap 0.5 0.3                  shares of width and height, from the lower left
//   5 swipe left                   or right, up, down
//   6 drag 0.5 0.2 0.5 0.8 0.4     from, to, seconds
//   6.5 wheel 0.5 0.5 -3           where the mouse is, and the notches by which its wheel turns upwards
//   7 key Escape
//   8 type Some text               # and this is a comment
// The time runs on while the game is paused. A line waits for the one before it, so its time may be left out.
class TouchScript {
public:
    struct Line {
        enum class Action { TapElement, Stroke, Wheel, Key, Type };

        std::string where; // "file:line"
        double time = 0;
        Action action = Action::Stroke;
        std::string text;
        Vector2 from, to;
        float seconds = 0, notches = 0;
        KeyName key = KeyName::Escape;
    };

    static Result<TouchScript> Parse(std::string_view text, std::string_view fileName = "script");

    // Its times count from now. It runs until the game has seen its last line; an element that does not come is logged
    // as an error and ends it.
    Ref<Running> Play() const;

    const std::vector<Line>& Lines() const { return m_lines; }

private:
    std::vector<Line> m_lines;
};

}
