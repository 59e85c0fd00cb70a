/*
 * Registers the component that marks props, and their pool.
 */
#include "run/track/scenery/ProceduralMesh_Pool.h"

REGISTER_TYPE(ProceduralMesh);
REGISTER_TYPE(ProceduralMesh_Pool);
