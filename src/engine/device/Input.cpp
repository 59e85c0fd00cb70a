/*
 * Turns input events into a picture of touches, keys, text and wheel that holds for one frame. The
 * functions that report events only add them to a queue. In the input stage, Advance() clears what
 * belonged to the last frame, then takes events in order until one would hide something already
 * taken. That event and all behind it wait for the next frame, so their order is kept. The
 * functions that read input return the state left by this step, except that SetSuspended() changes
 * the held keys at once.
 */
#include "engine/device/Input.h"
#include "engine/base/Shared.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <bitset>
#include <string>
#include <vector>

namespace engine {
namespace {

struct Happening {
    enum class Kind { FingerDown, FingerMove, FingerUp, Cancel, KeyDown, KeyUp, Text, WheelTurn };

    Kind kind;
    std::int64_t source = 0; // number that identifies the finger; for a key event, the KeyName
    // A fraction of the screen: Take() multiplies it by the screen's size, so 0.5 becomes 540 on a
    // width of 1080. The size at the time of taking counts, not that of the event.
    Vector2 place;
    std::string text;
    Vector2 notches;
};
using enum Happening::Kind;

// Collects input events, and reports them to the game in the next frame. If a key is pressed and released within one
// frame, the release waits for another frame, so that the game misses neither.
struct InputState : Tracked {
    InputState() {
        World::During(Stage::Input, Bind<&InputState::Advance>(this));
        World::OnFocus().Add(Bind<&InputState::OnFocus>(this));
    }

    void Add(Happening happening) {
        if (!suspended) waiting.push_back(std::move(happening));
    }

    void OnFocus(bool gained) {
        if (!gained) Add({Cancel});
    }

    void Advance() {
        ForgetLastFrame();
        auto next = waiting.begin();
        while (next != waiting.end() && Take(*next)) ++next;
        // Erase before calling the listeners: one of them may call SetSuspended(), which replaces
        // this list and would make `next` invalid.
        waiting.erase(waiting.begin(), next);
        for (std::size_t key = 0; pressed.any() && key < pressed.size(); ++key)
            if (pressed[key]) onPressed(KeyName(key));
    }

    void ForgetLastFrame() {
        // Goes backwards, so that erasing doesn't shift the touches still to be visited. `sources`
        // must lose the same index to stay in step.
        for (std::size_t i = touches.size(); i-- > 0;) {
            if (touches[i].IsOver()) {
                touches.erase(touches.begin() + i);
                sources.erase(sources.begin() + i);
                continue;
            }
            // This also ends the Began phase, which lets a waiting move, lift or cancellation be
            // taken in this frame.
            touches[i].phase = TouchPhase::Stationary;
            touches[i].movement = {};
        }
        pressed = released = 0;
        typed.clear();
        wheel = {};
    }

    bool Take(const Happening& happening) {
        switch (happening.kind) {
        case FingerDown: return Begin(happening.source, happening.place * Screen::Size());
        case FingerMove: return Move(happening.source, happening.place * Screen::Size());
        case FingerUp: return End(happening.source);
        case Cancel: return CancelAll();
        case KeyDown: return Press(happening.source);
        case KeyUp: return Release(happening.source);
        case Text: return Append(happening.text);
        // Turns within one frame add up, and the last place wins.
        case WheelTurn: wheel = {wheel.notches + happening.notches, happening.place * Screen::Size()}; return true;
        }
        std::unreachable();
    }

    // Ignores touches that are over, so late events of a lifted finger find nothing.
    Touch* Find(std::int64_t source) {
        const auto found = std::ranges::find(sources, source);
        Touch* touch = found == sources.end() ? nullptr : &touches[found - sources.begin()];
        return touch && !touch->IsOver() ? touch : nullptr;
    }

    bool Begin(std::int64_t source, Vector2 position) {
        // A touch that has ended keeps its finger number until the next frame. Wait until then, so that two quick taps
        // both get the finger number 0.
        if (std::ranges::any_of(touches, &Touch::IsOver)) return false;
        if (Find(source)) return true;
        // Takes the lowest free number: while fingers 0 and 2 are down, a new one becomes 1.
        int finger = 0;
        while (std::ranges::count(touches, finger, &Touch::finger)) ++finger;
        touches.push_back({.finger = finger, .position = position, .isMouse = source == Input::mouseSource});
        sources.push_back(source);
        return true;
    }

    bool Move(std::int64_t source, Vector2 position) {
        Touch* touch = Find(source);
        if (!touch || touch->position == position) return true;
        // Wait, or Moved would replace Began before the game has seen it. Later moves in one frame
        // are summed: from x = 10 to 13 and then 18 gives a movement of 8.
        if (touch->phase == TouchPhase::Began) return false;
        touch->phase = TouchPhase::Moved;
        touch->movement += position - touch->position;
        touch->position = position;
        return true;
    }

    bool End(std::int64_t source) {
        Touch* touch = Find(source);
        if (!touch) return true;
        // A quick tap thus spans frames: Began in the first, Ended in the second, gone in the
        // third.
        if (touch->phase == TouchPhase::Began) return false;
        touch->phase = TouchPhase::Ended;
        return true;
    }

    bool CancelAll() {
        if (std::ranges::count(touches, TouchPhase::Began, &Touch::phase)) return false;
        for (Touch& touch : touches)
            if (!touch.IsOver()) touch.phase = TouchPhase::Cancelled;
        return true;
    }

    bool Press(std::size_t key) {
        // The game can't see in which order keys and text came within a frame. So a key after text
        // waits here, and text after a key waits in Append(). A key that is still held may be
        // pressed again, in a later frame.
        if (pressed[key] || released[key] || !typed.empty()) return false;
        pressed[key] = held[key] = true;
        return true;
    }

    bool Release(std::size_t key) {
        if (pressed[key]) return false;
        // A key that isn't held, for example because SetSuspended() cleared it, reports no
        // release.
        if (held[key]) released[key] = true;
        held[key] = false;
        return true;
    }

    bool Append(const std::string& text) {
        if (pressed.any()) return false;
        typed += text;
        return true;
    }

    std::vector<Happening> waiting;
    std::vector<Touch> touches;
    std::vector<std::int64_t> sources; // sources[i] is the number that identifies the finger of touches[i]
    // Indexed by KeyName without a range check, so each KeyName must be below 32. Only `held`
    // outlasts a frame.
    std::bitset<32> pressed, held, released;
    Listeners<KeyName> onPressed;
    std::string typed;
    Input::Wheel wheel;
    bool typing = false, suspended = false;
};

InputState& State() { return Shared<InputState>(); }

}

// Valid until the next Advance(), which may move or erase touches.
std::span<const Touch> Input::Touches() { return State().touches; }

bool Input::Pressed(KeyName key) { return State().pressed[int(key)]; }
bool Input::Held(KeyName key) { return State().held[int(key)]; }
bool Input::Released(KeyName key) { return State().released[int(key)]; }
Listeners<KeyName>& Input::OnPressed() { return State().onPressed; }

Input::Wheel Input::TurnedWheel() { return State().wheel; }

std::string_view Input::TypedText() { return State().typed; }
void Input::SetTyping(bool typing) { State().typing = typing; }
bool Input::Typing() { return State().typing; }

void Input::SetSuspended(bool suspended) {
    InputState& state = State();
    state.suspended = suspended;
    if (!suspended) return;
    // Replaces the queue directly, because Add() drops everything while suspended. The next
    // Advance() then cancels the touches. Held keys are cleared at once, and a key that stays down
    // until input resumes counts as held only after another KeyDown.
    state.waiting = {{Cancel}};
    state.held = 0;
}

void Input::PutFingerDown(std::int64_t source, Vector2 place) { State().Add({FingerDown, source, place}); }
void Input::MoveFinger(std::int64_t source, Vector2 place) { State().Add({FingerMove, source, place}); }
void Input::LiftFinger(std::int64_t source) { State().Add({FingerUp, source}); }
void Input::CancelTouches() { State().Add({Cancel}); }
void Input::TurnWheel(Vector2 notches, Vector2 place) {
    State().Add({.kind = WheelTurn, .place = place, .notches = notches});
}
void Input::PressKey(KeyName key) { State().Add({KeyDown, int(key)}); }
void Input::ReleaseKey(KeyName key) { State().Add({KeyUp, int(key)}); }
void Input::Type(std::string_view text) { State().Add({.kind = Text, .text = std::string(text)}); }

}
