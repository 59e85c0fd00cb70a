#pragma once
#include "core/Engine.h"

namespace Quovell {

// Interface of long-lived services that are found through the ProcessManager. Classes that implement it must also
// derive from Tracked, as all components do.
class ISystem {
public:
    virtual ~ISystem() = default;
};

// Base of systems that are not components. Like a component, a PlainSystem can have callbacks and run routines.
class PlainSystem : public Tracked, public ISystem {};

}

using Quovell::ISystem;
using Quovell::PlainSystem;
