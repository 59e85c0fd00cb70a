#pragma once
#include "engine/ui/UiComponent.h"
#include <optional>

namespace engine {

// Hides the parts of its child objects that are outside its own rectangle. Hidden parts can't be touched either.
class Clipper final : public UiComponent, public RectangleWatcher {
public:
    // Returns the area, in world space, in which an object is visible. Returns nullopt if no object above it in the
    // hierarchy has an active Clipper.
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
