#pragma once
#include "engine/base/Result.h"
#include "engine/base/Routine.h"
#include "engine/device/Input.h"
#include <string>
#include <vector>

namespace engine {

// A script of touches and keys, which reach the game like real input. Each line has a time in seconds and an action:
//   3.5 tap PlayButton             an element by name: waits until it can be touched, 10 s at most
//   3.8 tap Log window             a control of the developers' GUI, by its text
//   4 tap 0.5 0.3                  fractions of the screen's width and height, from the lower left
//   5 swipe left                   or right, up, down
//   6 drag 0.5 0.2 0.5 0.8 0.4     start point, end point, seconds
//   6.5 wheel 0.5 0.5 -3           position of the mouse, and notches of the wheel upwards
//   7 key Escape
//   8 type Some text               # and this is a comment
// The time runs on while the game is paused. A line without a time follows the line before it.
class TouchScript {
public:
    struct Line {
        enum class Action { TapElement, Stroke, Wheel, Key, Type };

        std::string where; // place of this line in the script, as "file:line"
        double time = 0;
        Action action = Action::Stroke;
        std::string text;
        Vector2 from, to;
        float seconds = 0, notches = 0;
        KeyName key = KeyName::Escape;
    };

    static Result<TouchScript> Parse(std::string_view text, std::string_view fileName = "script");

    // Simulates the touches and keys that the script lists. If an element can't be touched within 10 seconds, logs an
    // error and ends the script.
    Ref<Running> Play() const;

    const std::vector<Line>& Lines() const { return m_lines; }

private:
    std::vector<Line> m_lines;
};

}
