/*
 * Marks the object's graphic for a rebuild, if it has one.
 */
#include "engine/ui/effects/MeshEffect.h"

namespace engine {

REGISTER_TYPE(MeshEffect);

void MeshEffect::MarkGraphic() {
    if (const Ref<Graphic> graphic = GetGraphic()) graphic->MarkForRebuild();
}

}
