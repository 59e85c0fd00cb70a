/*
 * Keeps the tables of registered state and transition classes as function-local statics, so that
 * registrations during start-up find them constructed.
 */
#include "spare/core/statemachines/FSMClass.h"

namespace Quovell {

REGISTER_FSM_CLASS(FSMState);

FSMClass::Registry& FSMClass::Listed(bool states) {
    static Registry stateClasses, transitionClasses;
    return states ? stateClasses : transitionClasses;
}

std::string FSMClass::ShortName(const std::type_info& type) {
    const std::string name = FullNameOf(type);
    return name.substr(name.rfind('.') + 1);
}

}
