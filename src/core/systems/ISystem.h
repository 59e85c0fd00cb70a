#pragma once
#include "core/Engine.h"

namespace Quovell {

// Marks a long-lived service that others find through the ProcessManager. Whatever carries it is also Tracked.
class ISystem {
public:
    virtual ~ISystem() = default;
};

// The base of a system that is no component. It may be the object of callbacks, and the host of routines.
class PlainSystem : public Tracked, public ISystem {};

}

using Quovell::ISystem;
using Quovell::PlainSystem;
