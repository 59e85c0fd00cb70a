#pragma once
#include "engine/ui/Canvas.h"

namespace engine {

// All canvases of the World. Get the list with Shared<CanvasList>().
class CanvasList : public Tracked {
public:
    CanvasList();

    void Add(Canvas& canvas);
    Ref<Camera> DefaultCamera() const { return m_defaultCamera; }
    void SetDefaultCamera(Ref<Camera> camera);
    // Fits the root canvases to the screen if its size has changed.
    void FollowScreen();

    // Returns the visible canvases in the order in which they are drawn. Leaves out nested canvases that are drawn
    // together with their parent.
    PooledList<Ref<Canvas>> InDrawingOrder() const;
    // Sets the drawing order of the canvases and updates their vertex buffers. Called in each drawn frame, and again if
    // a text in the scene has cleared the GlyphAtlas.
    void PrepareDrawing();

private:
    void FitAll();

    std::vector<Ref<Canvas>> m_canvases;
    Ref<Camera> m_defaultCamera;
    Vector2 m_screenSize;
    int m_preparedFrame = -1, m_glyphRevision = -1;
};

}
