#pragma once
#include "engine/base/Tracked.h"

namespace Quovell {

// For a class of which there is one object at a time: it is found as Difficulty::Instance(). The object sets s_instance
// itself, usually in OnCreate, so a second one takes the place of the first. A MonoSingleton refuses the second.
template <class T> class HasInstance {
public:
    static engine::Ref<T> Instance() { return s_instance; }

protected:
    // Reads none in the next world, so it needs no place among the shared state.
    static inline engine::Ref<T> s_instance;
};

}

using Quovell::HasInstance;
