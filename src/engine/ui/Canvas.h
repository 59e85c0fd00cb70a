#pragma once
#include "engine/graphics/Camera.h"
#include "engine/graphics/renderers/Drawable.h"
#include "engine/ui/Rectangle.h"
#include <memory>

namespace engine {

class CanvasPicture;

// Draws the images and texts on its object and on all objects below it. A root canvas fills the screen. It lies in the
// plane z = 0, and a canvas unit is a world unit.
// Put things that move all the time on a nested canvas, so that only its own small vertex buffer is rebuilt.
// Nothing is drawn below an opaque image that fills the screen, not even the 3D scene.
// A disabled canvas neither draws nor takes touches, but its objects stay active.
// A canvas from a downloaded bundle is only shown below another canvas. Its sorting order, and that of a downloaded
// renderer, counts from the canvas above. The sum of these orders is at most `highestDownloadedOrder`, because a bundle
// could otherwise cover the whole game.
class Canvas final : public Drawable, public SortingHost {
public:
    static constexpr int highestDownloadedOrder = 10;

    Canvas();
    ~Canvas() override;

    Rectangle& GetRectangle() const { return Rectangle::Of(*this); }

    // Returns the nearest canvas: the one on the object, or else the first above it in the hierarchy.
    static Ref<Canvas> Above(const Object& object) { return object.FindAbove<Canvas>(); }
    // Returns the canvas that is highest in the hierarchy, on the object or above it.
    static Ref<Canvas> RootAbove(const Object& object);
    bool IsRoot() const { return !ParentCanvas(); }
    Ref<Canvas> ParentCanvas() const;
    // True if this canvas, all canvases above it in the hierarchy and its camera are active.
    bool Shown() const;

    // Returns the root canvas's camera, or else the default camera. If there is no default camera either, returns null,
    // and the canvas is drawn over everything that the cameras draw.
    Ref<Camera> GetCamera() const;
    void SetCamera(Ref<Camera> camera);
    // Sets the camera for all root canvases that have none of their own, including canvases that are created later.
    static void SetDefaultCamera(Ref<Camera> camera);

    // Returns the layer that decides when the canvas is drawn. A nested canvas returns its parent's layer, unless
    // OverridesSorting() is true.
    int SortingLayer() const { return GetSorting().layer; }
    int SortingOrder() const { return GetSorting().order; }
    bool OverridesSorting() const { return m_overrideSorting; }
    void SetSortingLayer(int layer) { m_sortingLayer = layer; }
    void SetSortingOrder(int order) { m_sortingOrder = order; }
    void SetOverrideSorting(bool overrides);

    float PixelsPerUnit() const;
    // Returns the screen point in pixels, counted from the bottom left.
    Vector2 WorldToScreen(const Vector3& point) const;
    Vector3 ScreenToWorld(Vector2 point) const;

    // Redraws the object's canvas in the next frame. Call this after the look of the object, or of an object below it
    // in the hierarchy, has changed.
    static void RedrawAbove(const Object& object);
    void Redraw() { m_changed = true; }
    bool SortsItself() const { return m_overrideSorting || IsRoot(); }
    // Updates and returns the CanvasPicture, which holds the canvas's vertex buffer.
    CanvasPicture& Picture();

    bool IsShownBy(const Camera* camera) const override { return ShowsGuests(camera) && SortsItself(); }
    void AddDraws(DrawList& list) override;
    bool FillsScreen() const override;
    Sorting HostSorting() const override;
    Sorting DownloadedSorting(int order) const override;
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

    Sorting GetSorting() const;
    Vector2 Centre() const;
    void Enlist();
    void FitScreen();
    void RedrawWithParent();

    Ref<Camera> m_camera;
    int m_sortingLayer = 0, m_sortingOrder = 0;
    bool m_overrideSorting = false;

    bool m_enlisted = false, m_changed = true;
    int m_place = 0;                          // position in the drawing order of this frame
    std::unique_ptr<CanvasPicture> m_picture; // null until the first drawing

    DESCRIBE(Canvas, Drawable, m_camera, m_sortingLayer, m_sortingOrder, m_overrideSorting)
};

}
