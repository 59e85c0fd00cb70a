#pragma once
#include "engine/base/Enumeration.h"
#include "engine/base/Listeners.h"
#include "engine/maths/Vector.h"
#include <cstdint>
#include <span>
#include <string_view>

namespace engine {

ENUMERATION(TouchPhase, Began, Moved, Stationary, Ended, Cancelled)
// Escape is the back key of a phone. SelectAll to Paste stand for the shortcuts Ctrl+A, C, X and V.
ENUMERATION(KeyName, Escape, Left, Right, Up, Down, Space, RightControl, Keypad0, F8, Backspace, Return, F1, F2, F3,
            Shift, Home, End, Delete, SelectAll, Copy, Cut, Paste)

// One finger in one frame. Positions are in the pixels of `Screen`, with y up.
struct Touch {
    bool IsOver() const { return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled; }

    int finger = 0; // the lowest number that was free when it began
    TouchPhase phase = TouchPhase::Began;
    Vector2 position;
    Vector2 movement; // since the last frame
    bool isMouse = false;
};

// What fingers and keys do in this frame. It is raw: neither pointer events nor input blocks take anything out of it.
namespace Input {

// In order of arrival. Every touch is listed as begun in one frame, and as ended or cancelled in a later one.
std::span<const Touch> Touches();

// A key that came and went between two frames is pressed in one and released in the next.
bool Pressed(KeyName key);
bool Held(KeyName key);
bool Released(KeyName key);
inline bool BackReleased() { return Released(KeyName::Escape); }
// For who waits for a key and has no step of his own. They hear it at the start of the frame.
Listeners<KeyName>& OnPressed();

// How far the mouse's wheel has turned since the last frame, to the right and upwards, and where the mouse is.
struct Wheel {
    Vector2 notches;
    Vector2 position;
};
Wheel TurnedWheel();

// The characters typed since the last frame, for input fields. Backspace, Return and other editing keys are not in it.
std::string_view TypedText();
// Whether an input field has the focus: a phone then shows its keyboard.
void SetTyping(bool typing);
bool Typing();

// While something outside the game covers the screen, nothing reaches the game. Touches under way are cancelled.
void SetSuspended(bool suspended);

// Where the window, scripts and tests enter; it counts from the next frame. `source` is any number that tells one
// finger from the others. Places are shares of the screen's width and height, from the lower left.
inline constexpr std::int64_t mouseSource = -1;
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
