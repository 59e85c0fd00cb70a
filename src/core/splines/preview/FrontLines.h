#pragma once
#include "core/Engine.h"
#include "engine/graphics/renderers/Drawable.h"

namespace Quovell {

// Developers' lines in the scene that nothing hides. The first line makes the one object that draws them all.
class FrontLines : public Drawable {
public:
    // For this frame, in development builds. A thickness of 1 is a fiftieth of a unit.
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
    int m_frame = -1; // of these lines

    DESCRIBE(FrontLines, Drawable)
};

}
