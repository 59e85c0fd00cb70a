#pragma once
#include "engine/base/Enumeration.h"
#include "engine/base/Listeners.h"
#include "engine/maths/Vector.h"
#include <cstdint>
#include <span>
#include <string_view>

namespace engine {

ENUMERATION(TouchPhase, Began, Moved, Stationary, Ended, Cancelled)
// On a phone, Escape is the back key. SelectAll, Copy, Cut and Paste are the shortcuts Ctrl+A, Ctrl+C, Ctrl+X and
// Ctrl+V.
ENUMERATION(KeyName, Escape, Left, Right, Up, Down, Space, RightControl, Keypad0, F8, Backspace, Return, F1, F2, F3,
            Shift, Home, End, Delete, SelectAll, Copy, Cut, Paste)

// One finger in one frame. Positions are in the pixels of `Screen`, with y up.
struct Touch {
    bool IsOver() const { return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled; }

    int finger = 0; // the lowest number that was free when the touch began
    TouchPhase phase = TouchPhase::Began;
    Vector2 position;
    Vector2 movement; // since the last frame
    bool isMouse = false;
};

// Touches and keys of the present frame. They are always listed, even if the UI has handled them or if input is
// blocked.
namespace Input {

// Returns the touches in the order in which they began. Each touch has the phase Began in one frame, and Ended or
// Cancelled in a later frame.
std::span<const Touch> Touches();

// True only in the frame in which the key goes down. Pressed and Released are never true in the same frame, even if the
// player releases the key at once.
bool Pressed(KeyName key);
bool Held(KeyName key);
bool Released(KeyName key);
inline bool BackReleased() { return Released(KeyName::Escape); }
// Called at the start of a frame for each key that has just been pressed. For code that has no OnUpdate.
Listeners<KeyName>& OnPressed();

// How far the mouse wheel was turned since the last frame, to the right and upwards, and where the mouse is.
struct Wheel {
    Vector2 notches;
    Vector2 position;
};
Wheel TurnedWheel();

// The characters typed since the last frame, for input fields. Doesn't contain editing keys, such as Backspace and
// Return.
std::string_view TypedText();
// Input fields call this when they get or lose the focus. A phone then shows or hides its keyboard.
void SetTyping(bool typing);
bool Typing();

// Stops all input while something outside the game covers the screen. Cancels the present touches.
void SetSuspended(bool suspended);

inline constexpr std::int64_t mouseSource = -1;
// Reports input, which the game gets in the next frame. `source` identifies the finger. `place` is a position on the
// screen, from (0, 0) at the lower left to (1, 1) at the upper right.
void PutFingerDown(std::int64_t source, Vector2 place);
void MoveFinger(std::int64_t source, Vector2 place);
void LiftFinger(std::int64_t source);
void CancelTouches();
void TurnWheel(Vector2 notches, Vector2 place);
void PressKey(KeyName key);
void ReleaseKey(KeyName key);
void Type(std::string_view text);

}

}
