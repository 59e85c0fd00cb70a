#pragma once
#include "engine/base/Tracked.h"

namespace Quovell {

// Base of a class with one object at a time, which Instance() returns. The object must set s_instance itself, usually
// in OnCreate. To reject a second object, use MonoSingleton.
template <class T> class HasInstance {
public:
    static engine::Ref<T> Instance() { return s_instance; }

protected:
    // Static variables outlive the World. This one is safe, because a Ref becomes empty when its object is destroyed.
    static inline engine::Ref<T> s_instance;
};

}

using Quovell::HasInstance;
