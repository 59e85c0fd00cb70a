#pragma once
#include "engine/scene/Component.h"

namespace engine {

// Sets how many pixels a canvas unit has, for the canvases on and below its object. A canvas without a scaler uses the
// default values.
class CanvasScaler final : public Component {
public:
    ENUMERATION(Mode, Match, Expand, Shrink)

    static float PixelsPerUnit(const Object& canvas, Vector2 screenSize);

    Vector2 Reference() const { return m_reference; }
    Mode GetMode() const { return m_mode; }
    // Used in the mode Match. 0: the UI is scaled with the screen's width. 1: with the screen's height.
    float MatchShare() const { return m_match; }

private:
    static constexpr Vector2 usualReference{1280, 1920};

    Vector2 m_reference = usualReference;
    Mode m_mode = Mode::Expand;
    float m_match = 0;

    DESCRIBE(CanvasScaler, Component, m_reference, m_mode, m_match)
};

}
