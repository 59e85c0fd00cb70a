#pragma once
#include "engine/base/Shared.h"
#include <utility>

template <class First, class Second> using Pair = std::pair<First, Second>;

namespace Quovell::Generics {

// A pair of which there is one scratch instance for each two types.
template <class First, class Second> struct Pair {
    // The next call overwrites it.
    static Pair& Instance(First first, Second second) {
        return engine::Shared<Pair>() = {std::move(first), std::move(second)};
    }

    First first{};
    Second second{};
};

}
