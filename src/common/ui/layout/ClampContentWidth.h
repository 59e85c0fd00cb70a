#pragma once
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"
#include <optional>

namespace engine {
class Rectangle;
}

// Limits the width of a rectangle. Checks the width when this component is enabled, and when SetTransformOffsets is
// called.
class ClampContentWidth : public UiComponent {
public:
    void SetTransformOffsets();

protected:
    void OnEnable() override { SetTransformOffsets(); }

private:
    Ref<Rectangle> m_target; // if null, this object's own rectangle is used
    float m_maximumWidth = 0;

    std::optional<Vector2> m_authoredSides; // left and right offset as set in the content files

    DESCRIBE(ClampContentWidth, UiComponent, m_target, m_maximumWidth, SetTransformOffsets)
};
