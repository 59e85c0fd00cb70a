#pragma once
#include "engine/graphics/renderers/MeshRenderer.h"

namespace engine {

// Promises that these renderers move only together with the root from now on, so that they may be drawn as one mesh.
// The painter makes no use of it: it draws equal meshes in one call as it is, without a second copy of their vertices.
inline void MergeMeshes(std::span<const Ref<MeshRenderer>> /*renderers*/, Ref<Object> /*root*/) {}

}
