#pragma once
#include "engine/graphics/renderers/DrawList.h"
#include "engine/scene/WorldSettings.h"

namespace engine {

// Draws a mesh without an object, in this frame only, for all cameras that see the layer. The overrides are copied.
// Equal meshes and materials go out as one draw call, also with a "_Color" each. In an undrawn frame it does nothing.
void DrawMesh(Ref<Mesh> mesh, Ref<Material> material, const Matrix& matrix, int layer = 0,
              const ShaderValues* overrides = nullptr);

// What DrawMesh has gathered in this frame. One for the world.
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

    std::vector<Entry> m_entries; // those past the count keep their memory for the next frame
    std::size_t m_count = 0;
};

}
