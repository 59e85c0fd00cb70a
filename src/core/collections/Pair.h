#pragma once
#include "engine/base/Shared.h"
#include <utility>

template <class First, class Second> using Pair = std::pair<First, Second>;

namespace Quovell::Generics {

template <class First, class Second> struct Pair {
    // Stores both values in a shared object, and returns the object. The next call overwrites the values.
    static Pair& Instance(First first, Second second) {
        return engine::Shared<Pair>() = {std::move(first), std::move(second)};
    }

    First first{};
    Second second{};
};

}
