/*
 * Adds the sub-meshes of one mesh to the draw list, placed by the object's matrix; without a mesh,
 * it adds nothing.
 */
#include "engine/graphics/renderers/MeshRenderer.h"
#include "engine/scene/Object.h"

namespace engine {

REGISTER_TYPE(MeshRenderer);
DOWNLOADABLE(MeshRenderer);

Bounds MeshRenderer::WorldBounds() const {
    return (m_mesh ? m_mesh->GetBounds() : Bounds()).Transformed(GetObject().LocalToWorld());
}

void MeshRenderer::AddDraws(DrawList& list) {
    if (m_mesh) AddSubMeshes(list, *m_mesh, GetObject().LocalToWorld());
}

}
