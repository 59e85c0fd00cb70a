/*
 * Stores the meshes of one frame in slots that are reused: each call fills the next slot, and
 * resetting the count empties the list while the slots keep their memory.
 */
#include "engine/graphics/renderers/LooseDraws.h"
#include "engine/device/Window.h"
#include "engine/graphics/renderers/Painter.h"

namespace engine {

void DrawMesh(Ref<Mesh> mesh, Ref<Material> material, const Matrix& matrix, int layer, const ShaderValues* overrides) {
    if (Window::FrameIsDrawn()) Shared<Painter>().Loose().Add(mesh, material, matrix, layer, overrides);
}

void LooseDraws::Add(Ref<Mesh> mesh, Ref<Material> material, const Matrix& matrix, int layer,
                     const ShaderValues* overrides) {
    if (m_count == m_entries.size()) m_entries.emplace_back();
    Entry& entry = m_entries[m_count++];
    entry.mesh = mesh;
    entry.material = material;
    entry.matrix = matrix;
    entry.layer = layer;
    // A reused slot still holds the values of an earlier mesh, so they must be replaced or
    // cleared.
    if (overrides) entry.overrides = *overrides;
    else entry.overrides.ClearValues();
}

void LooseDraws::AddTo(DrawList& list, LayerMask layers) const {
    for (const Entry& entry : std::span(m_entries).first(m_count)) {
        if (!entry.mesh || !layers.Has(entry.layer)) continue;
        // The Draw points to the entry's own overrides. No mesh may be added until the list is
        // drawn, because growing m_entries would move them.
        list.Add({.mesh = entry.mesh.Get(),
                  .range = entry.mesh->Whole(),
                  .material = entry.material ? entry.material.Get() : &Material::Default(),
                  .matrix = entry.matrix,
                  .kind = Draw::Kind::Grouped,
                  .overrides = &entry.overrides});
    }
}

}
