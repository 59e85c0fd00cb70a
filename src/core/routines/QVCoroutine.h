#pragma once
#include "core/routines/MonoBehaviourExtensions.h"

namespace Quovell {

// The host of routines that belong to no scene object, or must outlive theirs. It is made on first use, survives scene
// loads, and is made anew after its destruction.
class QVCoroutine : public Component {
public:
    static Ref<QVCoroutine> Instance();
    static bool InstanceIsValid(); // never makes one

    static Ref<Running> Start(Routine routine) { return Instance()->StartRoutine(std::move(routine)); }

    DESCRIBE(QVCoroutine, Component)
};

}

using Quovell::QVCoroutine;
