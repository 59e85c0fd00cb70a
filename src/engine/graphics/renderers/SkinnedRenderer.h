#pragma once
#include "engine/graphics/renderers/Renderer.h"

namespace engine {

// Shows a mesh bent by its bones: the objects of their names below the model, which is the nearest object, from its own
// upwards, that has the first of them below it. What hangs on a bone that is missing stays at rest.
class SkinnedRenderer : public Renderer {
public:
    Ref<Mesh> GetMesh() const { return m_mesh; }
    void SetMesh(Ref<Mesh> mesh) { m_mesh = mesh; }
    Bounds WorldBounds(); // in the present pose

    void AddDraws(DrawList& list) override;
    ~SkinnedRenderer() override;

private:
    void FindBones();
    void PoseBones();
    Bounds PosedBounds() const;
    void Bend();

    Ref<Mesh> m_mesh;

    Ref<Mesh> m_boundMesh; // the one whose bones were looked up
    std::uint32_t m_boundRevision = 0;
    std::vector<Ref<Object>> m_bones;
    std::vector<std::optional<Bounds>> m_boneBounds; // of the vertices that each one moves, at rest
    std::vector<Matrix> m_poses;                     // from the mesh at rest into the world
    Ref<Mesh> m_bent;                                // owned; in world space
    int m_bentFrame = -1;

    DESCRIBE(SkinnedRenderer, Renderer, m_mesh)
};

}
