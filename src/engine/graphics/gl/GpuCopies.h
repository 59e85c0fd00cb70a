#pragma once
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Texture.h"
#include <unordered_map>

namespace engine {

// The graphics card's copies of meshes and textures: made at the first use, renewed after a change. The Gpu owns them.
class GpuCopies {
public:
    void Select(const Mesh& mesh);
    void Select(Texture& texture, int unit);
    void FreeUnused(); // those whose asset has gone

private:
    struct MeshCopy {
        Ref<const Mesh> mesh;
        std::uint32_t revision = 0;
        unsigned layout = 0, vertices = 0, indices = 0;
    };
    struct TextureCopy {
        Ref<Texture> texture;
        unsigned name = 0;
    };

    static MeshCopy Create(const Mesh& mesh);
    static TextureCopy Create(Texture& texture);

    // By instance id.
    std::unordered_map<std::uint32_t, MeshCopy> m_meshes;
    std::unordered_map<std::uint32_t, TextureCopy> m_textures;
};

}
