#include "engine/base/Shared.h"
#include <vector>

namespace engine {

static std::vector<void (*)()>& Destroyers() {
    static auto& destroyers = *new std::vector<void (*)()>;
    return destroyers;
}

void detail::KeepShared(void (*destroy)()) { Destroyers().push_back(destroy); }

void DestroyShared() {
    // Repeat until the list is empty, because a destructor may call Shared<T>(), which can add a new object to the
    // list.
    while (!Destroyers().empty()) {
        const auto destroy = Destroyers().back();
        Destroyers().pop_back();
        destroy();
    }
}

}
