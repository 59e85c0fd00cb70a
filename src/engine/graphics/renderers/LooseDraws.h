#pragma once
#include "engine/graphics/renderers/DrawList.h"
#include "engine/scene/WorldSettings.h"

namespace engine {

// Draws a mesh without an object, only in this frame, for all cameras that show the layer. `overrides` can replace
// shader values of the material, and is copied.
void DrawMesh(Ref<Mesh> mesh, Ref<Material> material, const Matrix& matrix, int layer = 0,
              const ShaderValues* overrides = nullptr);

// Collects the meshes of all DrawMesh() calls of a frame. Owned by the Painter.
class LooseDraws {
public:
    void Add(Ref<Mesh> mesh, Ref<Material> material, const Matrix& matrix, int layer, const ShaderValues* overrides);
    void AddTo(DrawList& list, LayerMask layers) const;
    void Clear() { m_count = 0; }

private:
    struct Entry {
        Ref<Mesh> mesh;
        Ref<Material> material;
        Matrix matrix;
        int layer = 0;
        ShaderValues overrides;
    };

    std::vector<Entry> m_entries; // entries from m_count on are unused, but keep their memory for the next frame
    std::size_t m_count = 0;
};

}
