/*
 * Empties SDL's event queue and translates the events into calls of Input, the World and the
 * Device. The PassOn for SDL_Event picks the valid member of the union by the event's type, and
 * the overload for that member does the rest. Mouse and touch places both become shares of the
 * window from the lower left, whereas SDL counts from the top. Before the queue is read,
 * TellWishes reports to SDL what the game wants.
 */
#include "engine/device/WindowEvents.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include <SDL.h>
#include <algorithm>
#include <span>

namespace engine {
namespace {

constexpr std::int64_t mouse = Input::mouseSource;

// Several codes may stand for one key: Android's back button works as Escape, and both Shift keys
// are one.
constexpr std::pair<SDL_Keycode, KeyName> keys[] = {
    {SDLK_ESCAPE, KeyName::Escape},
    {SDLK_AC_BACK, KeyName::Escape},
    {SDLK_LEFT, KeyName::Left},
    {SDLK_RIGHT, KeyName::Right},
    {SDLK_UP, KeyName::Up},
    {SDLK_DOWN, KeyName::Down},
    {SDLK_SPACE, KeyName::Space},
    {SDLK_KP_0, KeyName::Keypad0},
    {SDLK_F8, KeyName::F8},
    {SDLK_RCTRL, KeyName::RightControl},
    {SDLK_RETURN, KeyName::Return},
    {SDLK_KP_ENTER, KeyName::Return},
    {SDLK_BACKSPACE, KeyName::Backspace},
    {SDLK_F1, KeyName::F1},
    {SDLK_F2, KeyName::F2},
    {SDLK_F3, KeyName::F3},
    {SDLK_LSHIFT, KeyName::Shift},
    {SDLK_RSHIFT, KeyName::Shift},
    {SDLK_HOME, KeyName::Home},
    {SDLK_END, KeyName::End},
    {SDLK_DELETE, KeyName::Delete},
};

constexpr std::pair<SDL_Keycode, KeyName> keysWithControl[] = {
    {SDLK_a, KeyName::SelectAll}, {SDLK_c, KeyName::Copy}, {SDLK_x, KeyName::Cut}, {SDLK_v, KeyName::Paste}};

// Aims at the middle of the pixel, so the result stays inside 0 to 1: in a window 720 wide, x 0
// gives 0.0007 and x 719 gives 0.9993. Uses SDL's window size rather than Window::Width(), because
// mouse events are in the same units, which can differ from pixels.
Vector2 PlaceOfMouse(Uint32 window, int x, int y) {
    int width = 1, height = 1;
    SDL_GetWindowSize(SDL_GetWindowFromID(window), &width, &height);
    return {(x + 0.5f) / std::max(width, 1), 1 - (y + 0.5f) / std::max(height, 1)};
}

void PassOn(const SDL_MouseButtonEvent& event) {
    // Only the left button acts as a finger.
    if (event.button != SDL_BUTTON_LEFT) return;
    if (event.state == SDL_PRESSED) Input::PutFingerDown(mouse, PlaceOfMouse(event.windowID, event.x, event.y));
    else Input::LiftFinger(mouse);
}

void PassOn(const SDL_MouseMotionEvent& event) {
    // A mouse that moves without the left button held touches nothing.
    if (event.state & SDL_BUTTON_LMASK) Input::MoveFinger(mouse, PlaceOfMouse(event.windowID, event.x, event.y));
}

void PassOn(const SDL_MouseWheelEvent& event) {
    int x = 0, y = 0;
    // The event's own x and y are amounts of scrolling, so the place of the mouse must be asked
    // for separately.
    SDL_GetMouseState(&x, &y);
    Input::TurnWheel({event.preciseX, event.preciseY}, PlaceOfMouse(event.windowID, x, y));
}

void PassOn(const SDL_TouchFingerEvent& event) {
    // Ignore touch pads: their fingers move the mouse, and are not on the screen.
    if (SDL_GetTouchDeviceType(event.touchId) != SDL_TOUCH_DEVICE_DIRECT) return;
    // SDL already gives fingers as shares from 0 to 1, so only y must be turned over.
    const Vector2 place(event.x, 1 - event.y);
    if (event.type == SDL_FINGERDOWN) Input::PutFingerDown(event.fingerId, place);
    else Input::MoveFinger(event.fingerId, place);
    // The branch above has already moved the finger to its last place, so it is lifted where it
    // really left the screen.
    if (event.type == SDL_FINGERUP) Input::LiftFinger(event.fingerId);
}

// Passes a key event on to Input. Repeated events of a held key count only while the player types into an input field.
void PassOn(const SDL_KeyboardEvent& event, std::span<const std::pair<SDL_Keycode, KeyName>> keys) {
    for (const auto& [code, key] : keys) {
        if (code != event.keysym.sym) continue;
        if (event.state == SDL_RELEASED) Input::ReleaseKey(key);
        else if (!event.repeat || Input::Typing()) Input::PressKey(key);
    }
}

void PassOn(const SDL_KeyboardEvent& event) {
    PassOn(event, keys);
    // A release is passed on even without Control, because the player may let go of Control before
    // the letter. Otherwise Copy, for example, would stay pressed.
    if (event.state == SDL_RELEASED || event.keysym.mod & KMOD_CTRL) PassOn(event, keysWithControl);
}

// Losing the focus doesn't pause the World; only hiding or minimising the window does. Other
// window events are ignored.
void PassOn(const SDL_WindowEvent& event) {
    switch (event.event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED: return World::SetFocus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST: return World::SetFocus(false);
    case SDL_WINDOWEVENT_HIDDEN:
    case SDL_WINDOWEVENT_MINIMIZED: return World::SetPaused(true);
    case SDL_WINDOWEVENT_SHOWN:
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED: return World::SetPaused(false);
    }
}

void PassOn(const SDL_Event& event) {
    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: return PassOn(event.button);
    case SDL_MOUSEMOTION: return PassOn(event.motion);
    case SDL_MOUSEWHEEL: return PassOn(event.wheel);
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: return PassOn(event.tfinger);
    case SDL_KEYDOWN:
    case SDL_KEYUP: return PassOn(event.key);
    case SDL_TEXTINPUT: return Input::Type(event.text.text);
    case SDL_WINDOWEVENT: return PassOn(event.window);
    // OnLowMemory() returns something callable, and the second pair of brackets calls it.
    case SDL_APP_LOWMEMORY: return Device::OnLowMemory()();
    case SDL_QUIT: return World::RequestQuit();
    }
}

void TellWishes() {
    // Calls SDL only when the wish and SDL's state differ, because starting text input can bring
    // up the on-screen keyboard.
    if (Input::Typing() != bool(SDL_IsTextInputActive())) Input::Typing() ? SDL_StartTextInput() : SDL_StopTextInput();
    Screen::NeverSleeps() ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

}

void PassOnWindowEvents() {
    // If an event below changes whether the player is typing, SDL hears of it at the next call.
    TellWishes();
    for (SDL_Event event; SDL_PollEvent(&event);) {
        // Caught inside the loop, so that a handler that throws loses only its own event and the
        // rest are still passed on.
        try {
            PassOn(event);
        } catch (...) {
            LogCaught("a notice of the window");
        }
    }
}

}
