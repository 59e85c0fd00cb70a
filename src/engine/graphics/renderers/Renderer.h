#pragma once
#include "engine/graphics/renderers/Drawable.h"

namespace engine {

// A drawable with numbered material slots and a sorting order: meshes, skinned meshes, particles.
class Renderer : public Drawable, public KeyReader {
public:
    int SlotCount() const { return int(m_materials.size()); }
    // The asset itself; none for an empty slot.
    Ref<Material> SharedMaterial(int slot = 0) const;
    // A copy that is made at the first call and goes with the renderer.
    Material& OwnMaterial(int slot = 0);
    // Stores this very material, and adds the slot if need be.
    void SetMaterial(Ref<Material> material, int slot = 0);

    // They count before the values of all its materials.
    ShaderValues& Overrides() { return m_overrides; }
    void SetTint(Colour tint) { m_tint = tint; } // multiplies "_Color"

    int SortingOrder() const { return m_sortingOrder.value_or(0); }
    void SetSortingOrder(int order) { m_sortingOrder = order; }
    int SortingLayer() const { return m_sortingLayer; }
    void SetSortingLayer(int layer) { m_sortingLayer = layer; }

    bool IsShownBy(const Camera* camera) const override;
    // "material" stands for a list of one.
    bool LoadKey(const Authored& item, Loader& loader) override;
    ~Renderer() override;

protected:
    void OnHierarchyChanged(HierarchyChange change) override;
    // With material, overrides, sorting and the object's matrix; mesh and range are the caller's to fill.
    Draw StartDraw(int slot = 0, Shader byDefault = Shader::Lit) const;
    // One draw for each sub-mesh, and one of the whole mesh for each further material.
    void AddSubMeshes(DrawList& list, const Mesh& mesh, const Matrix& matrix) const;

private:
    const SortingHost* Host() const;

    std::vector<Ref<Material>> m_materials;
    int m_sortingLayer = 0;
    std::optional<int> m_sortingOrder;
    Colour m_tint = Colours::white;

    ShaderValues m_overrides;
    std::vector<Ref<Material>> m_copies; // owned
    mutable std::optional<Ref<SortingHost>> m_host;

    DESCRIBE(Renderer, Drawable, m_materials, m_sortingLayer, m_sortingOrder, m_tint)
};

}
