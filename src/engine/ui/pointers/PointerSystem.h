#pragma once
#include "engine/ui/pointers/PointerHandler.h"

namespace engine {

// Turns touches into pointer events at the start of each frame. Of several, the one enabled last works; without any,
// screens take no touches.
class PointerSystem final : public Component {
public:
    static Ref<PointerSystem> Current();

    float DragThreshold() const { return m_dragThreshold; } // in pixels
    void SetDragThreshold(float pixels) { m_dragThreshold = pixels; }

    // Runs the object's click handlers as a tap does; nothing while it is inactive.
    static void Click(Object& object);

    // One object is selected, or none. The old one is told, then the new one; meanwhile another change is refused.
    static Ref<Object> Selected();
    static void Select(Ref<Object> object);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    float m_dragThreshold = 10;

    DESCRIBE(PointerSystem, Component, m_dragThreshold)
};

}
