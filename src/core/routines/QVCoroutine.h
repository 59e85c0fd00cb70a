#pragma once
#include "core/routines/MonoBehaviourExtensions.h"

namespace Quovell {

// Runs routines that belong to no scene object, or that must go on after their object is destroyed. Created at its
// first use.
class QVCoroutine : public Component {
public:
    static Ref<QVCoroutine> Instance();
    static bool InstanceIsValid(); // never creates an instance

    static Ref<Running> Start(Routine routine) { return Instance()->StartRoutine(std::move(routine)); }

    DESCRIBE(QVCoroutine, Component)
};

}

using Quovell::QVCoroutine;
