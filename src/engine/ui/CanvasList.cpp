/*
 * Keeps the canvases, fits them to the screen and prepares them for drawing. FollowScreen() runs
 * at an early stage of the frame and refits only after a change of size. PrepareDrawing() sorts
 * the shown canvases, numbers them and updates their pictures, once per frame unless the glyph
 * atlas has a new revision.
 */
#include "engine/ui/CanvasList.h"
#include "engine/base/Clock.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include "engine/ui/text/GlyphAtlas.h"
#include <algorithm>

namespace engine {
namespace {

// Returns an object's position in the hierarchy: the number of its scene, then the sibling index at each level, from
// the root down.
PooledList<int> WayTo(Object& object) {
    PooledList<int> way;
    for (Ref<Object> step = object; step; step = step->Parent()) way.push_back(step->SiblingIndex());
    way.push_back(object.GetScene()->Number());
    std::ranges::reverse(way);
    return way;
}

// Canvases with a camera come first, since false sorts before true. On a full tie the hierarchy
// decides: {0, 1} is less than {0, 1, 2}, so a parent comes before its children.
bool DrawnBefore(const Ref<Canvas>& a, const Ref<Canvas>& b) {
    const auto rank = [](const Canvas& canvas) {
        const Ref<Camera> camera = canvas.GetCamera();
        return std::tuple(!camera, camera ? camera->Order() : 0, canvas.SortingLayer(), canvas.SortingOrder());
    };
    if (const auto order = rank(*a) <=> rank(*b); order != 0) return order < 0;
    return WayTo(a->GetObject()) < WayTo(b->GetObject());
}

}

CanvasList::CanvasList() : m_screenSize(Screen::Size()) {
    // Fit the canvases to the screen early in each frame, before pointer events and OnUpdate() use them.
    World::During(Stage::Answers, Bind<&CanvasList::FollowScreen>(this));
}

void CanvasList::Add(Canvas& canvas) {
    std::erase(m_canvases, Ref<Canvas>());
    m_canvases.push_back(canvas);
}

void CanvasList::SetDefaultCamera(Ref<Camera> camera) {
    m_defaultCamera = camera;
    FitAll();
}

void CanvasList::FollowScreen() {
    if (std::exchange(m_screenSize, Screen::Size()) != m_screenSize) FitAll();
}

void CanvasList::FitAll() {
    // An index stays usable if a canvas is added during the loop; an iterator might not.
    for (std::size_t i = 0; i < m_canvases.size(); ++i)
        if (const Ref<Canvas> canvas = m_canvases[i]) canvas->FitScreen();
}

PooledList<Ref<Canvas>> CanvasList::InDrawingOrder() const {
    PooledList<Ref<Canvas>> shown;
    for (const Ref<Canvas>& canvas : m_canvases)
        if (canvas && canvas->Shown() && canvas->SortsItself()) shown.push_back(canvas);
    std::ranges::sort(shown, DrawnBefore);
    return shown;
}

void CanvasList::PrepareDrawing() {
    GlyphAtlas& glyphs = Shared<GlyphAtlas>();
    if (m_preparedFrame == Clock::Frame() && m_glyphRevision == glyphs.Revision()) return;
    m_preparedFrame = Clock::Frame();
    m_glyphRevision = glyphs.Revision();
    const PooledList<Ref<Canvas>> shown = InDrawingOrder();
    glyphs.FollowWindow();
    // When MakeRoom() returns true, the canvases go through Picture() again before anything is
    // drawn.
    do {
        int place = 0;
        for (const Ref<Canvas>& canvas : shown) {
            canvas->m_place = place++;
            canvas->Picture();
        }
    } while (glyphs.MakeRoom());
    // Stored again because the loop may have changed the revision. Otherwise the next call in this
    // frame would repeat the work.
    m_glyphRevision = glyphs.Revision();
}

}
