#pragma once
#include "engine/ui/Rectangle.h"

namespace engine {

// The minimum and preferred size of an element along one axis.
struct Extent {
    float min = 0, preferred = 0;
    std::optional<float> flexible; // the element's weight when free space is divided
};

// Updates the layout of the user interface before each frame is drawn. Calls the RectangleWatchers, then sets the size
// of each element for which Mark() was called.
// If more elements are marked meanwhile, updates again: up to four times in a frame.
class Layout : public Tracked {
public:
    Layout();

    // Call this when the element needs another size, or when its children have changed.
    static void Mark(Rectangle& rectangle);
    // Immediately updates the layout of the rectangle's object and of all objects below it in the hierarchy.
    static void Now(Rectangle& rectangle);
    // Immediately does all layout updates that are due, and fits all canvases to the screen.
    static void AllNow();
    // Immediately does all layout updates that are due, but doesn't call RectangleWatchers. Costs nothing if no update
    // is due.
    static void Flush();

    // Returns the size that a rectangle needs for its text, its image, or the children in its LayoutGroup. A
    // LayoutElement on the same object can set another size.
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
