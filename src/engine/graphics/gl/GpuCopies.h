#pragma once
#include "engine/graphics/assets/Mesh.h"
#include "engine/graphics/assets/Texture.h"
#include <deque>
#include <unordered_map>

namespace engine {

// The graphics card's copies of meshes and textures: made at the first use, renewed after a change. The Gpu owns them.
class GpuCopies {
public:
    void Select(const Mesh& mesh); // into the vertex array that is bound
    void Select(Texture& texture, int unit);
    // Of a loaded texture that has not been drawn yet, as long as there is memory to spare: most will be.
    void CopyNext();
    void FreeUnused(); // those whose asset has gone

private:
    struct MeshCopy {
        Ref<const Mesh> mesh;
        std::uint32_t revision = 0;
        unsigned vertices = 0, indices = 0;
    };
    struct TextureCopy {
        Ref<Texture> texture;
        unsigned name = 0;
    };

    static TextureCopy Create(Texture& texture);

    // By instance id.
    std::unordered_map<std::uint32_t, MeshCopy> m_meshes;
    std::unordered_map<std::uint32_t, TextureCopy> m_textures;
    std::deque<Ref<Texture>> m_ahead; // loaded and not yet drawn
    Ref<Texture> m_unpacked;          // a large one, which is copied in the next frame
    std::int64_t m_bytes = 0;         // of all textures, at the last look
    int m_nextLook = 0;               // the frame
    std::uint64_t m_assetsAtLastLook = 0;
};

}
