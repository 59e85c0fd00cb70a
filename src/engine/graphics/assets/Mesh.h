#pragma once
#include "engine/base/Asset.h"
#include "engine/base/Authored.h"
#include "engine/base/Loader.h"
#include "engine/maths/Bounds.h"
#include "engine/maths/Colour.h"

namespace engine {

struct Vertex {
    Vector3 position;
    Vector3 normal = Direction::back;
    Vector2 uv; // (0, 0) is the bottom left
    Colour32 colour{255, 255, 255, 255};
};

// A range of a mesh's indices, or of its vertices if it has no indices.
struct IndexRange {
    std::uint32_t first = 0, count = 0;

    bool operator==(const IndexRange&) const = default;
};

// The triangles of a mesh. Each is visible from the side on which its corners run clockwise.
struct MeshData {
    struct Bone {
        std::string name;
        Matrix bindPose; // transforms from mesh space to bone space in the rest pose
    };
    struct Influence {
        std::array<std::uint8_t, 4> bones{};
        Vector4 weights{1, 0, 0, 0}; // their sum is 1
    };

    void Clear(); // keeps the capacity
    // The corners must be in this order: bottom left, bottom right, top left, top right.
    void AddQuad(const std::array<Vertex, 4>& corners);

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices; // if empty, every three vertices are a triangle
    std::vector<IndexRange> subMeshes;  // one for each material slot; if empty, the whole mesh is a single sub-mesh
    std::vector<Bone> bones;
    std::vector<Influence> influences; // one for each vertex, if there are bones
};

// Converts the data to the form in which a Mesh asset is stored. Used by the content builder.
Authored ToAuthored(const MeshData& data);
void LoadAuthored(MeshData& mesh, const Authored& data, Loader& loader);

// A shape for drawing or collisions. Its data stays in main memory. Code creates a mesh with Asset::Make<Mesh>() and
// must destroy it.
class Mesh : public Asset {
public:
    static Mesh& Quad(); // a 1 × 1 square around the origin, visible from -z; shared by all

    const MeshData& Data() const { return m_data; }
    // Returns the data, which the caller may change. Call Edit() again for each change: the call makes sure that the
    // new data is drawn.
    MeshData& Edit() {
        ++m_revision;
        m_bounds.reset();
        return m_data;
    }
    std::uint32_t Revision() const { return m_revision; }

    const Bounds& GetBounds() const;
    IndexRange Whole() const;
    int SubMeshCount() const { return m_data.subMeshes.empty() ? 1 : int(m_data.subMeshes.size()); }
    IndexRange SubMesh(int index) const { return m_data.subMeshes.empty() ? Whole() : m_data.subMeshes.at(index); }

private:
    MeshData m_data;

    std::uint32_t m_revision = 0;
    mutable std::optional<Bounds> m_bounds;

    DESCRIBE(Mesh, Asset, m_data)
};

}
