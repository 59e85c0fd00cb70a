#include "run/track/scenery/ProceduralMesh_SystemConfig.h"

REGISTER_TYPE(ProceduralMesh_SystemConfig);
