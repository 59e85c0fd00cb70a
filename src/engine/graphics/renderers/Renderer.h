#pragma once
#include "engine/graphics/renderers/Drawable.h"

namespace engine {

// A drawable with numbered material slots and a sorting order: meshes, skinned meshes, particles.
class Renderer : public Drawable, public KeyReader {
public:
    int SlotCount() const { return int(m_materials.size()); }
    // Returns the material asset, which other renderers may use too. Returns null for an empty slot.
    Ref<Material> SharedMaterial(int slot = 0) const;
    // Returns this renderer's own copy of the material. It is made at the first call and destroyed with the renderer.
    Material& OwnMaterial(int slot = 0);
    // Uses this material without copying it. Adds the slot if necessary.
    void SetMaterial(Ref<Material> material, int slot = 0);

    // Returns the shader values that this renderer uses in place of those of its materials.
    ShaderValues& Overrides() { return m_overrides; }
    void SetTint(Colour tint) { m_tint = tint; } // multiplies the material's shader property "_Color"

    int SortingOrder() const { return m_sortingOrder.value_or(0); }
    void SetSortingOrder(int order) { m_sortingOrder = order; }
    int SortingLayer() const { return m_sortingLayer; }
    void SetSortingLayer(int layer) { m_sortingLayer = layer; }

    bool IsShownBy(const Camera* camera) const override;
    // Reads the key "material", which content files may use instead of "materials" if there is only one.
    bool LoadKey(const Authored& item, Loader& loader) override;
    ~Renderer() override;

protected:
    void OnHierarchyChanged(HierarchyChange change) override;
    // Returns a Draw with the material, the overrides, the sorting and the object's matrix. The caller must set the
    // mesh and the range.
    Draw StartDraw(int slot = 0, Shader byDefault = Shader::Lit) const;
    // Adds a draw for each sub-mesh. If there are more materials than sub-meshes, each further material draws the whole
    // mesh.
    void AddSubMeshes(DrawList& list, const Mesh& mesh, const Matrix& matrix) const;

private:
    const SortingHost* Host() const;

    std::vector<Ref<Material>> m_materials;
    int m_sortingLayer = 0;
    std::optional<int> m_sortingOrder;
    Colour m_tint = Colours::white;

    ShaderValues m_overrides;
    std::vector<Ref<Material>> m_copies; // made by OwnMaterial(), destroyed with the renderer
    mutable std::optional<Ref<SortingHost>> m_host;

    DESCRIBE(Renderer, Drawable, m_materials, m_sortingLayer, m_sortingOrder, m_tint)
};

}
