#pragma once
#include "engine/graphics/renderers/MeshRenderer.h"

namespace engine {

// Meant to merge the meshes of renderers that move only together with `root`. Does nothing so far, because the Painter
// already draws equal meshes in one call.
inline void MergeMeshes(std::span<const Ref<MeshRenderer>> /*renderers*/, Ref<Object> /*root*/) {}

}
