/*
 * Turns material slots, tint, overrides and sorting into Draw objects. StartDraw() fills in what
 * doesn't depend on the mesh, and AddSubMeshes() completes one Draw per slot. A canvas above the
 * object decides which cameras show the renderer, and also affects its drawing order.
 */
#include "engine/graphics/renderers/Renderer.h"
#include "engine/scene/Object.h"
#include <algorithm>
#include <limits>

namespace engine {

REGISTER_TYPE(Renderer);

Renderer::~Renderer() {
    for (const Ref<Material>& copy : m_copies)
        if (copy) copy->Destroy();
}

Ref<Material> Renderer::SharedMaterial(int slot) const {
    return slot >= 0 && slot < SlotCount() ? m_materials[slot] : nullptr;
}

Material& Renderer::OwnMaterial(int slot) {
    const Ref<Material> present = SharedMaterial(slot);
    // Only materials in m_copies belong to this renderer; one given to SetMaterial() is copied
    // first.
    if (present && std::ranges::find(m_copies, present) != m_copies.end()) return *present;
    Material& copy = Asset::Copy(present ? *present : Material::Default());
    m_copies.push_back(copy);
    SetMaterial(copy, slot);
    return copy;
}

void Renderer::SetMaterial(Ref<Material> material, int slot) {
    // New slots in between stay empty. A negative slot isn't added, and at() throws.
    if (slot >= SlotCount()) m_materials.resize(slot + 1);
    m_materials.at(slot) = material;
}

bool Renderer::IsShownBy(const Camera* camera) const {
    const SortingHost* host = Host();
    return host ? host->ShowsGuests(camera) : Drawable::IsShownBy(camera);
}

bool Renderer::LoadKey(const Authored& item, Loader& loader) {
    if (item.name != "material") return false;
    m_materials.resize(1);
    loader.Load(m_materials[0], item);
    return true;
}

void Renderer::OnHierarchyChanged(HierarchyChange change) {
    // A change among the children can't alter which canvas is above.
    if (change != HierarchyChange::Children) m_host.reset();
}

const SortingHost* Renderer::Host() const {
    // A search that finds no canvas is remembered too, as a null reference, so it isn't repeated
    // for each draw.
    if (!m_host) m_host = GetObject().FindAbove<SortingHost>();
    return m_host->Get();
}

Draw Renderer::StartDraw(int slot, Shader byDefault) const {
    const Ref<Material> material = SharedMaterial(slot);
    Draw draw{.material = material ? material.Get() : &Material::Default(byDefault),
              .matrix = GetObject().LocalToWorld(),
              .sorting = {m_sortingLayer, SortingOrder()},
              .overrides = &m_overrides,
              .tint = m_tint};
    if (const SortingHost* host = Host()) {
        draw.kind = Draw::Kind::OnCanvas;
        if (!m_sortingOrder) draw.sorting = host->HostSorting();
        else if (GetObject().IsDownloaded()) draw.sorting = host->DownloadedSorting(*m_sortingOrder);
        else draw.sorting.place = std::numeric_limits<int>::max();
    }
    return draw;
}

void Renderer::AddSubMeshes(DrawList& list, const Mesh& mesh, const Matrix& matrix) const {
    // With 2 sub-meshes and 3 materials, slot 2 draws the whole mesh again. With 1 material, slot
    // 1 gets the default one.
    for (int slot = 0; slot < std::max(mesh.SubMeshCount(), SlotCount()); ++slot) {
        Draw draw = StartDraw(slot);
        draw.mesh = &mesh;
        draw.range = slot < mesh.SubMeshCount() ? mesh.SubMesh(slot) : mesh.Whole();
        draw.matrix = matrix;
        list.Add(draw);
    }
}

}
