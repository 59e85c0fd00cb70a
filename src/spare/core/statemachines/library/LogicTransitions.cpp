/*
 * Combines the results of child transitions into one. The constructor of FSMTransitionLogicOp
 * settles the operator once, and each update then counts the children that fire and tests that
 * count.
 */
#include "spare/core/statemachines/library/LogicTransitions.h"
#include "engine/text/Strings.h"
#include "spare/core/statemachines/library/VariableChecks.h"

namespace Quovell {

REGISTER_FSM_CLASS(FSMTransitionAlways);
REGISTER_FSM_CLASS(FSMTransitionHasFinished);
REGISTER_FSM_CLASS(FSMTransitionWithChildren);
REGISTER_FSM_CLASS(FSMTransitionLogicOp);

bool FSMTransitionHasFinished::CanConstruct(const FiniteStateMachine& fsm, const JSONCtorArgs& arguments) {
    return IsBlank(arguments.State) || fsm.StateExists(arguments.State);
}

// The base class fills m_arguments first. EnumeratorNamed then corrects the spelling of LogicOp in
// it, or throws if there is no such operator.
FSMTransitionLogicOp::FSMTransitionLogicOp(FiniteStateMachine& fsm, FSMIdentifier id, const JSONCtorArgs& arguments)
    : ParentTransition(fsm, id, arguments), m_logicOp(EnumeratorNamed<LogicOperator>(m_arguments.LogicOp)) {}

bool FSMTransitionLogicOp::DoUpdate(IFSMUser& user, FSMUpdateContext context) {
    std::size_t firing = 0;
    // Update all children, even if the result is already known, so that their timers go on.
    for (FSMTransition* child : m_children) firing += child->Update(user, context);
    // If 2 of 3 children fire, only OR is true. Without children, AND and NOT are true, because 0
    // == 0.
    switch (m_logicOp) {
    case LogicOperator::LogicAND: return firing == m_children.size();
    case LogicOperator::LogicOR: return firing > 0;
    case LogicOperator::LogicXOR: return firing == 1;
    case LogicOperator::LogicNOT: return firing == 0;
    }
    return false;
}

}
