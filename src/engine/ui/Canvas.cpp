/*
 * Fits root canvases to the screen, works out where each canvas sorts, and hands its picture to
 * the draw list. Camera, scale and visibility are looked up through the hierarchy at each call, so
 * a nested canvas follows its root. Changes only set a flag, which Picture() consumes when it
 * updates the vertex buffer. A canvas must be enlisted in the shared CanvasList before FitScreen()
 * has an effect.
 */
#include "engine/ui/Canvas.h"
#include "engine/device/Screen.h"
#include "engine/ui/CanvasList.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/drawing/CanvasPicture.h"
#include <algorithm>
#include <limits>

namespace engine {

REGISTER_TYPE(Canvas);
DOWNLOADABLE(Canvas);

Canvas::Canvas() = default;
Canvas::~Canvas() = default;

Ref<Canvas> Canvas::RootAbove(const Object& object) {
    Ref<Canvas> root;
    for (Ref<Canvas> canvas = Above(object); canvas; canvas = canvas->ParentCanvas()) root = canvas;
    return root;
}

Ref<Canvas> Canvas::ParentCanvas() const {
    const Ref<Object> parent = GetObject().Parent();
    // Starts at the parent object, because Above() on the canvas's own object would find this
    // canvas again.
    return parent ? Above(*parent) : nullptr;
}

bool Canvas::Shown() const {
    if (!Active()) return false;
    // The recursion ends at the root, so the checks below apply to the root alone.
    if (const Ref<Canvas> parent = ParentCanvas()) return parent->Shown();
    if (GetObject().IsDownloaded()) return false;
    const Ref<Camera> camera = GetCamera();
    return !camera || camera->Active();
}

Ref<Camera> Canvas::GetCamera() const {
    // Reads the root's field, so a camera set on a nested canvas has no effect while it is nested.
    const Ref<Camera> own = RootAbove(GetObject())->m_camera;
    return own ? own : Shared<CanvasList>().DefaultCamera();
}

void Canvas::SetCamera(Ref<Camera> camera) {
    m_camera = camera;
    FitScreen();
}

void Canvas::SetDefaultCamera(Ref<Camera> camera) { Shared<CanvasList>().SetDefaultCamera(camera); }

void Canvas::SetOverrideSorting(bool overrides) {
    if (std::exchange(m_overrideSorting, overrides) != overrides) RedrawWithParent();
}

float Canvas::PixelsPerUnit() const {
    return CanvasScaler::PixelsPerUnit(RootAbove(GetObject())->GetObject(), Screen::Size());
}

Vector2 Canvas::WorldToScreen(const Vector3& point) const {
    // The camera's centre lands in the middle of the screen. With the camera at x = 10, 2 pixels
    // per unit and a screen 800 wide, x = 15 gives 5 * 2 + 400 = 410.
    return (Vector2(point) - Centre()) * PixelsPerUnit() + Screen::Size() / 2.0f;
}

Vector3 Canvas::ScreenToWorld(Vector2 point) const {
    return {(point - Screen::Size() / 2.0f) / PixelsPerUnit() + Centre(), 0};
}

void Canvas::RedrawAbove(const Object& object) {
    if (const Ref<Canvas> canvas = Above(object)) canvas->Redraw();
}

CanvasPicture& Canvas::Picture() {
    if (!m_picture) m_picture = std::make_unique<CanvasPicture>(*this);
    // The flag is cleared before Update() runs, so a Redraw() during the update counts for the
    // next one.
    m_picture->Update(std::exchange(m_changed, false));
    return *m_picture;
}

void Canvas::AddDraws(DrawList& list) {
    Draw draw{.kind = Draw::Kind::Canvas, .sorting = HostSorting()};
    // Without a camera, the matrix itself turns canvas units into pixels and moves the origin to
    // the middle of the screen.
    if (!list.GetCamera()) {
        draw.matrix[0][0] = draw.matrix[1][1] = PixelsPerUnit();
        draw.matrix[3] = {Screen::Size() / 2.0f, 0, 1};
    }
    if (m_picture) m_picture->AddDraws(list, draw);
}

bool Canvas::FillsScreen() const {
    // Must come before the test of `m_picture`, which is null until Picture() has run.
    Shared<CanvasList>().PrepareDrawing();
    return m_picture && m_picture->FillsScreen();
}

Sorting Canvas::HostSorting() const {
    Shared<CanvasList>().PrepareDrawing();
    return GetSorting();
}

Sorting Canvas::DownloadedSorting(int order) const {
    const auto bounded = [](int value) { return std::clamp(value, 0, highestDownloadedOrder); };
    const Ref<Canvas> parent = GetObject().IsDownloaded() ? ParentCanvas() : nullptr;
    // Each level adds its own order and the next one bounds the sum. An order of 7 on a downloaded
    // canvas that overrides with 6 passes 13 up; a root of the game with order 5 bounds that to 10
    // and returns 15. Negative orders count as 0, so downloaded content can't go below its host's
    // order.
    if (parent) return parent->DownloadedSorting(bounded(order) + (m_overrideSorting ? bounded(m_sortingOrder) : 0));
    const Sorting own = GetSorting();
    return {own.layer, own.order + bounded(order), std::numeric_limits<int>::max()};
}

void Canvas::OnCreate() {
    GetRectangle();
    Enlist();
}

void Canvas::OnEnable() {
    Drawable::OnEnable();
    FitScreen();
    RedrawWithParent();
}

void Canvas::OnDisable() {
    Drawable::OnDisable();
    RedrawWithParent();
}

// Fits the canvas to the screen before any OnCreate() runs, so that all components can already use its size.
void Canvas::OnLoaded() {
    // A template isn't enlisted here. For other objects, OnCreate() calls Enlist() a second time,
    // which then does nothing.
    if (!GetObject().IsTemplate()) Enlist();
}

void Canvas::OnValuesWritten() {
    FitScreen();
    RedrawWithParent();
}

void Canvas::OnHierarchyChanged(HierarchyChange change) {
    // A change among the children doesn't alter which canvas is the root.
    if (change == HierarchyChange::Children) return;
    FitScreen();
    RedrawWithParent();
}

Sorting Canvas::GetSorting() const {
    // A canvas that doesn't sort itself isn't a root, so its parent exists.
    if (!SortsItself()) return ParentCanvas()->GetSorting();
    const Ref<Canvas> parent = GetObject().IsDownloaded() ? ParentCanvas() : nullptr;
    if (!parent) return {m_sortingLayer, m_sortingOrder, m_place};
    const Sorting sorting = parent->DownloadedSorting(m_sortingOrder);
    // Takes layer and bounded order from above but keeps its own place, instead of the maximum
    // that DownloadedSorting() returns for guests.
    return {sorting.layer, sorting.order, m_place};
}

Vector2 Canvas::Centre() const {
    const Ref<Camera> camera = GetCamera();
    return camera ? Vector2(camera->GetObject().Position()) : Vector2();
}

void Canvas::Enlist() {
    // Sets the flag first, because FitScreen() below returns at once while it is false.
    if (std::exchange(m_enlisted, true)) return;
    Shared<CanvasList>().Add(*this);
    FitScreen();
}

void Canvas::FitScreen() {
    // Nested canvases keep the rectangle they were given.
    if (!m_enlisted || !IsRoot()) return;
    const Vector2 size = Screen::Size() / PixelsPerUnit();
    Rectangle& rectangle = GetRectangle();
    rectangle.SetAnchors(Vector2(0.5f), Vector2(0.5f));
    rectangle.SetPivot(Vector2(0.5f));
    rectangle.SetSizeDelta(size);
    GetObject().SetPosition({Centre(), 0});
    // A screen 1080 pixels high at 2 pixels per unit gives a canvas 540 units high and a half
    // height of 270, so camera and canvas cover the same height.
    if (const Ref<Camera> camera = GetCamera()) camera->SetHalfHeight(size.y / 2);
}

void Canvas::RedrawWithParent() {
    Redraw();
    if (const Ref<Canvas> parent = ParentCanvas()) parent->Redraw();
}

}
