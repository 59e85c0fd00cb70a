#pragma once
#include "engine/scene/Object.h"

namespace engine {

struct PointerEvent {
    static constexpr int madeUp = -1;

    int pointer = madeUp; // the finger's number
    // In pixels from the lower left.
    Vector2 position, movement, pressPosition;
    Vector2 wheel;           // how far it has turned, in notches to the right and upwards
    Ref<Object> hit;         // the topmost graphic under the finger
    Ref<Object> pressTarget; // what took the down; still set during up and click
    bool dragging = false;
};

FLAG_ENUMERATION(PointerEvents, None = 0, Hover = 1, Press = 2, Click = 4, Drag = 8, Selection = 16, Wheel = 32)

// For components that react to touches. An event goes to the nearest object at or above the touched graphic that has an
// active handler of its kind, and there to all of them.
class PointerHandler {
public:
    virtual PointerEvents Handles() const = 0;

    // Hover. The exit from what a touch ended on waits for the next touch.
    virtual void OnPointerEnter(const PointerEvent&) {}
    virtual void OnPointerExit(const PointerEvent&) {}
    // Press
    virtual void OnPointerDown(const PointerEvent&) {}
    virtual void OnPointerUp(const PointerEvent&) {}
    // Click
    virtual void OnPointerClick(const PointerEvent&) {}
    // Drag
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnEndDrag(const PointerEvent&) {}
    // Wheel: the mouse's, turned above the object
    virtual void OnWheel(const PointerEvent&) {}
    // Selection: of this very object
    virtual void OnSelect(const PointerEvent&) {}
    virtual void OnDeselect(const PointerEvent&) {}

protected:
    ~PointerHandler() = default;
};

}
