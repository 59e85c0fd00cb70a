/*
 * Keeps a shared list of the enabled waters and searches it for the one nearest to the eye. The
 * list holds plain pointers, so OnDisable must run before a water is destroyed.
 */
#include "engine/graphics/renderers/Water.h"
#include "engine/scene/Object.h"

namespace engine {
namespace {

struct ActiveWaters {
    std::vector<const Water*> all;
};

}

REGISTER_TYPE(Water);

const Water* Water::Nearest(Vector3 eye, LayerMask layers) {
    const auto distance = [&](const Water& water) { return Distance(water.GetObject().Position(), eye); };
    const Water* nearest = nullptr;
    for (const Water* water : Shared<ActiveWaters>().all) {
        if (water->m_mode == Mode::Simple || !layers.Has(water->GetObject().Layer())) continue;
        // At equal distance, the water that was enabled first wins.
        if (!nearest || distance(*water) < distance(*nearest)) nearest = water;
    }
    return nearest;
}

void Water::OnEnable() { Shared<ActiveWaters>().all.push_back(this); }

void Water::OnDisable() { std::erase(Shared<ActiveWaters>().all, this); }

}
