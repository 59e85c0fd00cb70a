#pragma once
#include "core/Engine.h"
#include "engine/graphics/renderers/Drawable.h"

namespace Quovell {

// Draws lines in the scene for developers. Other objects never hide them. The first call of Add creates the only
// FrontLines object.
class FrontLines : public Drawable {
public:
    // Draws a line for this frame, in development builds only. A thickness of 1 is 0.02 units.
    static void Add(Vector3 from, Vector3 to, Colour colour, float thickness);

    void AddDraws(DrawList& list) override;

protected:
    void OnLateUpdate() override { DropOldLines(); }

private:
    struct Line {
        Vector3 from, to;
        Colour colour;
        float width;
    };

    void DropOldLines();

    std::vector<Line> m_lines;
    int m_frame = -1; // frame in which m_lines were added

    DESCRIBE(FrontLines, Drawable)
};

}
