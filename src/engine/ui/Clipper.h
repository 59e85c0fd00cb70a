#pragma once
#include "engine/ui/UiComponent.h"
#include <optional>

namespace engine {

// Cuts off what lies below its object at the edges of its rectangle, for drawing and for touches.
class Clipper final : public UiComponent, public RectangleWatcher {
public:
    // In the world: what the clippers above an object leave of it. None where nothing clips.
    static std::optional<Rect> AreaAbove(const Object& object);
    Rect Within(const std::optional<Rect>& above) const;

    void OnResized() override { Redraw(); }

protected:
    void OnEnable() override { Redraw(); }
    void OnDisable() override { Redraw(); }
    void OnMoved() override { Redraw(); }

private:
    void Redraw();

    DESCRIBE(Clipper, UiComponent)
};

}
