#pragma once
#include "engine/ui/Canvas.h"

namespace engine {

// All canvases of the world, and what they do together: Shared<CanvasList>().
class CanvasList : public Tracked {
public:
    CanvasList();

    void Add(Canvas& canvas);
    Ref<Camera> DefaultCamera() const { return m_defaultCamera; }
    void SetDefaultCamera(Ref<Camera> camera);
    // Fits the root canvases to the screen if its size has changed.
    void FollowScreen();

    // Those that are shown and sort themselves, the lowest first.
    PooledList<Ref<Canvas>> InDrawingOrder() const;
    // Once in a frame that is drawn: gives each its place and brings its buffer up to date.
    void PrepareDrawing();

private:
    void FitAll();

    std::vector<Ref<Canvas>> m_canvases;
    Ref<Camera> m_defaultCamera;
    Vector2 m_screenSize;
    int m_preparedFrame = -1;
};

}
