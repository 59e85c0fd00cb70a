#pragma once
#include "engine/scene/Object.h"

namespace engine {

struct PointerEvent {
    static constexpr int madeUp = -1;

    int pointer = madeUp; // number of the finger; -1 for the mouse wheel and for events made by code
    // In pixels. The positions are from the bottom left of the screen.
    Vector2 position, movement, pressPosition;
    Vector2 wheel;           // how far the mouse wheel has turned, in notches to the right and upwards
    Ref<Object> hit;         // the topmost graphic under the finger
    Ref<Object> pressTarget; // the object that was pressed; still set in OnPointerUp() and OnPointerClick()
    bool dragging = false;
};

FLAG_ENUMERATION(PointerEvents, None = 0, Hover = 1, Press = 2, Click = 4, Drag = 8, Selection = 16, Wheel = 32)

// Base of components that react to touches. An event goes to the touched object or its nearest parent that has an
// active handler for this kind of event.
class PointerHandler {
public:
    virtual PointerEvents Handles() const = 0;

    // Called when a finger comes onto the object, if Handles() includes PointerEvents::Hover.
    virtual void OnPointerEnter(const PointerEvent&) {}
    // Called when the finger moves off the object. If the finger is lifted instead, called only when the next touch
    // begins.
    virtual void OnPointerExit(const PointerEvent&) {}
    // Called when a finger touches the object, if Handles() includes PointerEvents::Press.
    virtual void OnPointerDown(const PointerEvent&) {}
    // Called when the finger is lifted, or when it begins to drag something else, such as the scroll view around this
    // object.
    virtual void OnPointerUp(const PointerEvent&) {}
    // Called when the player taps the object, if Handles() includes PointerEvents::Click.
    virtual void OnPointerClick(const PointerEvent&) {}
    // Called when the player begins to drag the object, if Handles() includes PointerEvents::Drag.
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnEndDrag(const PointerEvent&) {}
    // Called when the mouse wheel turns above the object, if Handles() includes PointerEvents::Wheel.
    virtual void OnWheel(const PointerEvent&) {}
    // Called when this object is selected, if Handles() includes PointerEvents::Selection. Not called when a child
    // object is selected.
    virtual void OnSelect(const PointerEvent&) {}
    virtual void OnDeselect(const PointerEvent&) {}

protected:
    ~PointerHandler() = default;
};

}
