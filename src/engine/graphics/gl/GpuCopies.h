#pragma once
#include "engine/graphics/assets/Mesh.h"
#include "engine/graphics/assets/Texture.h"
#include <deque>
#include <unordered_map>

namespace engine {

// The graphics card's copies of meshes and textures. They are made at the first use and updated after changes. Owned by
// the Gpu.
class GpuCopies {
public:
    void Select(const Mesh& mesh); // binds the mesh to the current vertex array
    void Select(Texture& texture, int unit);
    // Copies one loaded texture to the graphics card, before the texture is first drawn. Leaves out textures that no
    // longer fit a fixed share of the device's memory.
    void CopyNext();
    // Frees the graphics card's copies of destroyed assets. If the device has little memory, also frees large textures
    // that have not been drawn for a while. They are copied again when they are next drawn.
    void FreeUnused();

private:
    struct MeshCopy {
        Ref<const Mesh> mesh;
        std::uint32_t revision = 0;
        unsigned vertices = 0, indices = 0;
    };
    struct TextureCopy {
        Ref<Texture> texture;
        unsigned name = 0;
        double lastUse = 0; // in drawn time
    };

    static TextureCopy Create(Texture& texture);
    bool IsIdle(const TextureCopy& copy) const;

    // The keys are the instance IDs of the assets.
    std::unordered_map<std::uint32_t, MeshCopy> m_meshes;
    std::unordered_map<std::uint32_t, TextureCopy> m_textures;
    std::deque<Ref<Texture>> m_ahead; // loaded textures that have not been drawn yet
    Ref<Texture> m_unpacked;          // large texture that the next CopyNext() copies to the graphics card
    std::int64_t m_bytes = 0;         // approximate size of all textures on the graphics card
    // The seconds during which the game was drawn. Doesn't count pauses, because the textures on the screen would seem
    // unused after a pause.
    double m_drawnTime = 0;
    double m_lastAhead = 0; // the drawn time of the last CopyNext()
    int m_nextLook = 0;     // CopyNext() doesn't look for new textures before this frame
    std::uint64_t m_assetsAtLastLook = 0;
};

}
