#pragma once
#include "engine/ui/Rectangle.h"

namespace engine {

// The sizes that an element asks for along one axis.
struct Extent {
    float min = 0, preferred = 0;
    std::optional<float> flexible; // its weight when spare room is shared out
};

// Lays out what has been marked, in every frame before the drawing: notices, then widths, then heights. What that marks
// again is laid out in the same frame, in at most four rounds.
class Layout : public Tracked {
public:
    Layout();

    // What it asks for, or what lies in it, has changed.
    static void Mark(Rectangle& rectangle);
    // At once: everything on and below it; all that is marked, with every canvas fitted to the screen.
    static void Now(Rectangle& rectangle);
    static void AllNow();
    // At once, but only what is marked, and without notices. It costs nothing when nothing is.
    static void Flush();

    // From its layout element where that is set, else from its group, text or sprite.
    static Extent ExtentOf(const Rectangle& rectangle, Axis axis);

private:
    friend class Rectangle;
    static void NoteResized(Rectangle& rectangle);
    static void NoteChildrenChanged(Rectangle& rectangle);

    void Run();
    void SendNotices();
    void SolveMarked();
    static void Solve(Rectangle& root);

    std::vector<Ref<Rectangle>> m_marked, m_noticed;
    int m_round = 0;
    bool m_solving = false, m_running = false;
};

}
