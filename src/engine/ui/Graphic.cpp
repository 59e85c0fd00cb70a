/*
 * Makes a graphic's vertices on demand and keeps them until it is marked or outdated.
 * MarkForRebuild() sets the mark and has the canvas redrawn; Vertices() then builds the mesh, lets
 * the effects change it and appends the backing.
 */
#include "engine/ui/Graphic.h"
#include "engine/base/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/effects/MeshEffect.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

REGISTER_TYPE(Graphic);
DOWNLOADABLE(Graphic, SetColour);

void Graphic::MarkForRebuild() {
    m_marked = true;
    OnMoved();
    m_onMarked();
}

void Graphic::MarkWithLayout() {
    if (Active()) Layout::Mark(GetRectangle());
    MarkForRebuild();
}

const UiVertices& Graphic::Vertices() {
    if (!m_marked && !Outdated()) return m_vertices;
    m_marked = false;
    m_placed.valid = false;
    m_vertices.clear();
    try {
        BuildVertices(m_vertices);
        for (const Ref<MeshEffect>& effect : GetObject().FindAll<MeshEffect>()) effect->ModifyMesh(m_vertices);
        // Rounds down to whole triangles, so 8 vertices become 6. The backing follows them, which
        // lets m_backingCount describe the end of the list.
        const std::size_t count = m_vertices.size() / 3 * 3;
        m_vertices.resize(count);
        AddBacking(m_vertices);
        m_backingCount = m_vertices.size() - count;
    } catch (...) {
        // Drops a half-built mesh. The mark is already cleared, so a failed build isn't repeated
        // on every call.
        m_vertices.clear();
        LogCaught(ToText());
    }
    return m_vertices;
}

void Graphic::OnEnable() {
    Canvas::RedrawAbove(GetObject());
    MarkWithLayout();
}

void Graphic::OnDisable() {
    RedrawCanvases();
    Layout::Mark(GetRectangle());
}

// Marks the canvas for redrawing, unless this graphic has already done so since the last drawing.
void Graphic::OnMoved() {
    if (std::exchange(m_placed.valid, false) && m_placed.canvas) m_placed.canvas->Redraw();
}

void Graphic::OnHierarchyChanged(HierarchyChange change) {
    if (change != HierarchyChange::Children) RedrawCanvases();
}

void Graphic::RedrawCanvases() {
    // After a change of parent, the canvas that last used the graphic may not be the one above it
    // now, so both are told.
    if (m_placed.canvas) m_placed.canvas->Redraw();
    Canvas::RedrawAbove(GetObject());
}

}
