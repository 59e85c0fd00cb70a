/*
 * Lists the lights while they are enabled, as plain pointers that OnDisable must take out again,
 * and picks the brightest from that list on request.
 */
#include "engine/graphics/Light.h"
#include "engine/base/Shared.h"
#include <algorithm>

namespace engine {
namespace {

struct ActiveLights {
    std::vector<const Light*> all;
};

}

REGISTER_TYPE(Light);

std::array<const Light*, Light::mostAtOnce> Light::Brightest() {
    // The braces set the entries to null, and the sort overwrites only as many as there are
    // lights.
    std::array<const Light*, mostAtOnce> brightest{};
    const std::vector<const Light*>& all = Shared<ActiveLights>().all;
    std::partial_sort_copy(all.begin(), all.end(), brightest.begin(), brightest.end(),
                           [](const Light* a, const Light* b) { return a->Brightness() > b->Brightness(); });
    return brightest;
}

void Light::OnEnable() { Shared<ActiveLights>().all.push_back(this); }

void Light::OnDisable() { std::erase(Shared<ActiveLights>().all, this); }

}
