#pragma once
#include "engine/scene/Component.h"

namespace engine {

// How many pixels a canvas unit has. It counts for the canvases on its object and below; a canvas without one is scaled
// as by the defaults.
class CanvasScaler final : public Component {
public:
    ENUMERATION(Mode, Match, Expand, Shrink)

    static float PixelsPerUnit(const Object& canvas, Vector2 screenSize);

    Vector2 Reference() const { return m_reference; }
    Mode GetMode() const { return m_mode; }
    float MatchShare() const { return m_match; } // 0 follows the width, 1 the height

private:
    static constexpr Vector2 usualReference{1280, 1920};

    Vector2 m_reference = usualReference;
    Mode m_mode = Mode::Expand;
    float m_match = 0;

    DESCRIBE(CanvasScaler, Component, m_reference, m_mode, m_match)
};

}
