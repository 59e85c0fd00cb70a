/*
 * Draws a mesh whose vertices follow objects in the scene. AddDraws first tests the posed bounds
 * for visibility, then bends the vertices unless that has happened in this frame. Bend reads
 * m_poses, so PoseBones must run before it: AddDraws gets this through WorldBounds. PoseBones in
 * turn calls FindBones when the mesh or its revision has changed.
 */
#include "engine/graphics/renderers/SkinnedRenderer.h"
#include "engine/base/Clock.h"
#include "engine/scene/Object.h"

namespace engine {
namespace {

Ref<Object> FindNamed(const Object& root, std::string_view name) {
    Ref<Object> found;
    root.Walk(Include::Inactive, [&](Object& object) {
        if (object.Name() == name) found = object;
        return !found;
    });
    return found;
}

void Grow(std::optional<Bounds>& bounds, const Bounds& by) {
    if (bounds) bounds->Include(by);
    else bounds = by;
}

// A bone without weighted vertices keeps an empty entry, so that it can't stretch the box in
// PosedBounds.
std::vector<std::optional<Bounds>> BoundsOfBones(const MeshData& mesh) {
    std::vector<std::optional<Bounds>> bounds(mesh.bones.size());
    for (std::size_t i = 0; i < mesh.influences.size(); ++i)
        for (int k = 0; k < 4; ++k)
            if (mesh.influences[i].weights[k] > 0)
                Grow(bounds.at(mesh.influences[i].bones[k]), {mesh.vertices.at(i).position});
    return bounds;
}

}

REGISTER_TYPE(SkinnedRenderer);
DOWNLOADABLE(SkinnedRenderer);

SkinnedRenderer::~SkinnedRenderer() {
    if (m_bent) m_bent->Destroy();
}

Bounds SkinnedRenderer::WorldBounds() {
    if (!m_mesh) return {GetObject().Position()};
    PoseBones();
    return PosedBounds();
}

void SkinnedRenderer::AddDraws(DrawList& list) {
    if (!m_mesh) return;
    if (m_mesh->Data().bones.empty()) return AddSubMeshes(list, *m_mesh, GetObject().LocalToWorld());
    if (!list.Sees(WorldBounds())) return;
    if (m_bentFrame != Clock::Frame()) Bend();
    AddSubMeshes(list, *m_bent, Matrix());
}

void SkinnedRenderer::FindBones() {
    const MeshData& mesh = m_mesh->Data();
    m_boundMesh = m_mesh;
    m_boundRevision = m_mesh->Revision();
    m_boneBounds = BoundsOfBones(mesh);
    m_bones.clear();
    if (m_bent) m_bent->Destroy();
    // Forces a new Bend even if the old mesh was already bent in this frame.
    m_bentFrame = -1;
    if (mesh.bones.empty()) return;

    // Climbs until the first bone is found below `model`, or to the root. All bones are then
    // searched from there. One that isn't found stays null, and PoseBones gives it this object's
    // own matrix.
    Ref<Object> model = GetObject();
    while (model->Parent() && !FindNamed(*model, mesh.bones[0].name)) model = model->Parent();
    for (const MeshData::Bone& bone : mesh.bones) m_bones.push_back(FindNamed(*model, bone.name));
}

void SkinnedRenderer::PoseBones() {
    if (m_boundMesh != m_mesh || m_boundRevision != m_mesh->Revision()) FindBones();
    m_poses.resize(m_bones.size());
    for (std::size_t i = 0; i < m_bones.size(); ++i)
        m_poses[i] =
            m_bones[i] ? m_bones[i]->LocalToWorld() * m_mesh->Data().bones[i].bindPose : GetObject().LocalToWorld();
}

// If the weights of a vertex sum to 1, it lies between the places where its bones would put it, so
// the union of the moved boxes contains it.
Bounds SkinnedRenderer::PosedBounds() const {
    std::optional<Bounds> bounds;
    for (std::size_t i = 0; i < m_poses.size(); ++i)
        if (m_boneBounds[i]) Grow(bounds, m_boneBounds[i]->Transformed(m_poses[i]));
    return bounds ? *bounds : m_mesh->GetBounds().Transformed(GetObject().LocalToWorld());
}

// Deforms the mesh on the processor, so that any shader can draw it. This is fast enough, because our models have few
// vertices.
void SkinnedRenderer::Bend() {
    const MeshData& rest = m_mesh->Data();
    if (!m_bent) {
        m_bent = Asset::Make<Mesh>(m_mesh->Name());
        // Later frames overwrite only positions and normals. The other vertex data, the indices
        // and the submeshes stay as copied here.
        m_bent->Edit() = {rest.vertices, rest.indices, rest.subMeshes};
    }
    m_bentFrame = Clock::Frame();
    std::vector<Vertex>& bent = m_bent->Edit().vertices;
    for (std::size_t i = 0; i < rest.influences.size(); ++i) {
        const MeshData::Influence& influence = rest.influences[i];
        // Starts at zero because the weighted poses are summed: weights 0.75 and 0.25 give three
        // quarters of one pose plus a quarter of the other.
        Matrix pose(0);
        for (int k = 0; k < 4; ++k)
            if (influence.weights[k] > 0) pose += m_poses[influence.bones[k]] * influence.weights[k];
        bent[i].position = TransformPoint(pose, rest.vertices[i].position);
        bent[i].normal = TransformVector(pose, rest.vertices[i].normal);
    }
}

}
