/*
 * Hands the component's user to the state machine when enabled and withdraws it when disabled.
 * OnCreate must have set the user before.
 */
#include "spare/core/statemachines/FSMUserBehaviour.h"

namespace Quovell {

REGISTER_TYPE(FSMUserBehaviour);
REGISTER_TYPE(FSMUserBehaviourObject);

void FSMUserBehaviour::OnEnable() {
    if (m_finiteStateMachine)
        m_finiteStateMachine->AddUser(*m_user, m_initialiseUserOnEnable, m_initialiseUserOnEnableIfNoActiveState);
}

void FSMUserBehaviour::OnDisable() {
    if (m_finiteStateMachine) m_finiteStateMachine->RemoveUser(*m_user, m_clearUserOnDisable);
}

}
