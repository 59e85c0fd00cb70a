#include "engine/base/Shared.h"
#include <vector>

namespace engine {

static std::vector<void (*)()>& Destroyers() {
    static auto& destroyers = *new std::vector<void (*)()>;
    return destroyers;
}

void detail::KeepShared(void (*destroy)()) { Destroyers().push_back(destroy); }

void DestroyShared() {
    // A destructor may ask for one that has gone already: that is made anew, and goes next.
    while (!Destroyers().empty()) {
        const auto destroy = Destroyers().back();
        Destroyers().pop_back();
        destroy();
    }
}

}
