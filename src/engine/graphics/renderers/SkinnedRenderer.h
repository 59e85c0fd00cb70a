#pragma once
#include "engine/graphics/renderers/Renderer.h"

namespace engine {

// Draws a mesh that is deformed by its bones. The bones are objects in the scene, which the renderer finds by the names
// in the mesh. It looks for them below its own object, then below the object's parents.
// Vertices of missing bones stay in the rest pose.
class SkinnedRenderer : public Renderer {
public:
    Ref<Mesh> GetMesh() const { return m_mesh; }
    void SetMesh(Ref<Mesh> mesh) { m_mesh = mesh; }
    Bounds WorldBounds(); // in the current pose

    void AddDraws(DrawList& list) override;
    ~SkinnedRenderer() override;

private:
    void FindBones();
    void PoseBones();
    Bounds PosedBounds() const;
    void Bend();

    Ref<Mesh> m_mesh;

    Ref<Mesh> m_boundMesh; // the mesh whose bones are in m_bones
    std::uint32_t m_boundRevision = 0;
    std::vector<Ref<Object>> m_bones;
    std::vector<std::optional<Bounds>> m_boneBounds; // bounds of the vertices that each bone moves, in the rest pose
    std::vector<Matrix> m_poses; // for each bone, transforms vertices from the rest pose to world space
    Ref<Mesh> m_bent;            // the deformed mesh in world space; destroyed with this renderer
    int m_bentFrame = -1;

    DESCRIBE(SkinnedRenderer, Renderer, m_mesh)
};

}
