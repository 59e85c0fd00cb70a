/*
 * Draws a random number on entry and stores it in a variable of the user, and registers the states
 * that set variables.
 */
#include "spare/core/statemachines/library/VariableStates.h"

namespace Quovell {

REGISTER_FSM_CLASS(FSMStateDiceRoll);
REGISTER_FSM_CLASS(FSMStateSetBool);
REGISTER_FSM_CLASS(FSMStateSetString);
REGISTER_FSM_CLASS(FSMStateSetFloat);
REGISTER_FSM_CLASS(FSMStateSetInt);

std::string FSMStateDiceRoll::NameFor(const JSONCtorArgs& arguments) {
    return fmt::format("DiceRoll_{}_{}_{}", VariableIn(arguments).ConvertToString(), arguments.Low, arguments.High);
}

// Each entry draws again and overwrites the previous number.
void FSMStateDiceRoll::DoOnEnter(IFSMUser& user, const Action*) {
    user.Storage().SetFSMValue(m_varName, Random::Range(m_arguments.Low, m_arguments.High));
}

}
