#pragma once
#include "engine/ui/pointers/PointerHandler.h"

namespace engine {

// Turns touches into pointer events at the start of each frame. If there are several PointerSystems, only the one that
// was enabled most recently works. Without any, the user interface takes no touches.
class PointerSystem final : public Component {
public:
    static Ref<PointerSystem> Current();

    float DragThreshold() const { return m_dragThreshold; } // in pixels
    void SetDragThreshold(float pixels) { m_dragThreshold = pixels; }

    // True for 0.3 seconds after a tap, near its place, if the tapped object has gone or is covered. A touch that
    // begins now is the second half of a double tap, and isn't meant for what has appeared there. It can drag, but
    // presses nothing.
    static bool IgnoresTap(Vector2 position);

    // Calls the object's click handlers, as a tap does. Does nothing while the object is inactive.
    static void Click(Object& object);

    // Returns the selected object, or null. Only one object can be selected.
    static Ref<Object> Selected();
    // Deselects the old object, then selects this one, which may be null. Ignored if called from OnSelect() or
    // OnDeselect().
    static void Select(Ref<Object> object);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    float m_dragThreshold = 10;

    DESCRIBE(PointerSystem, Component, m_dragThreshold)
};

}
