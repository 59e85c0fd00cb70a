#pragma once
#include "engine/graphics/Camera.h"
#include "engine/graphics/renderers/Drawable.h"
#include "engine/ui/Rectangle.h"
#include <memory>

namespace engine {

class CanvasPicture;

// Draws the images and texts on and below its object. A root canvas fills the screen: it lies in the world's plane
// z = 0 before its camera, one world unit to a canvas unit. A nested one has a buffer of its own, for things that move
// all the time. Switched off, it neither draws nor takes touches, and its objects stay active.
class Canvas final : public Drawable, public SortingHost {
public:
    Canvas();
    ~Canvas() override;

    Rectangle& GetRectangle() const { return Rectangle::Of(*this); }

    // The nearest on or above the object; the topmost.
    static Ref<Canvas> Above(const Object& object) { return object.FindAbove<Canvas>(); }
    static Ref<Canvas> RootAbove(const Object& object);
    bool IsRoot() const { return !ParentCanvas(); }
    Ref<Canvas> ParentCanvas() const;
    // It is active, and so are the canvases above it and its camera.
    bool Shown() const;

    // That of its root. Without one it draws after all cameras.
    Ref<Camera> GetCamera() const;
    void SetCamera(Ref<Camera> camera);
    // The camera of all root canvases that have none of their own, present and future.
    static void SetDefaultCamera(Ref<Camera> camera);

    // A nested canvas keeps its place in the hierarchy, and answers with its parent's values, unless it overrides.
    int SortingLayer() const { return Sorter().m_sortingLayer; }
    int SortingOrder() const { return Sorter().m_sortingOrder; }
    bool OverridesSorting() const { return m_overrideSorting; }
    void SetSortingLayer(int layer) { m_sortingLayer = layer; }
    void SetSortingOrder(int order) { m_sortingOrder = order; }
    void SetOverrideSorting(bool overrides);

    // Screen points are pixels from the lower left.
    float PixelsPerUnit() const;
    Vector2 WorldToScreen(const Vector3& point) const;
    Vector3 ScreenToWorld(Vector2 point) const;

    // For the parts of this layer: something on or below the object looks different now.
    static void RedrawAbove(const Object& object);
    void Redraw() { m_changed = true; }
    bool SortsItself() const { return m_overrideSorting || IsRoot(); }
    // Brings its buffer and those of the canvases within up to date.
    CanvasPicture& Picture();

    bool IsShownBy(const Camera* camera) const override { return ShowsGuests(camera) && SortsItself(); }
    void AddDraws(DrawList& list) override;
    Sorting HostSorting() const override;
    bool ShowsGuests(const Camera* camera) const override { return Shown() && GetCamera().Get() == camera; }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { RedrawWithParent(); }
    void OnLoaded() override;
    void OnValuesWritten() override;
    void OnHierarchyChanged(HierarchyChange change) override;

private:
    friend class CanvasList;

    const Canvas& Sorter() const;
    Vector2 Centre() const;
    void Enlist();
    void FitScreen();
    void RedrawWithParent();

    Ref<Camera> m_camera;
    int m_sortingLayer = 0, m_sortingOrder = 0;
    bool m_overrideSorting = false;

    bool m_enlisted = false, m_changed = true;
    int m_place = 0;                          // in the drawing order of this frame
    std::unique_ptr<CanvasPicture> m_picture; // from its first drawing on

    DESCRIBE(Canvas, Drawable, m_camera, m_sortingLayer, m_sortingOrder, m_overrideSorting)
};

}
