/*
 * Compares variables in the user's storage with the values given in the arguments. Each DoUpdate
 * reads its variable afresh, so a change counts from the next update on. The NameFor methods build
 * a name from the variable and the settings of a check, and share NameOfCheck for the common first
 * part.
 */
#include "spare/core/statemachines/library/VariableChecks.h"
#include "engine/text/Unicode.h"

namespace Quovell {
namespace {

template <class T> bool Holds(T value, NumberComparison compare, T triggerPoint) {
    switch (compare) {
    case NumberComparison::GreaterThan: return value > triggerPoint;
    case NumberComparison::GreaterThanEqual: return value >= triggerPoint;
    case NumberComparison::LessThan: return value < triggerPoint;
    case NumberComparison::LessThanEqual: return value <= triggerPoint;
    // Float checks don't get here, because FSMTransitionCheckFloat handles Equal itself, with a
    // tolerance.
    case NumberComparison::Equal: return value == triggerPoint;
    }
    return false;
}

std::string NameOfCheck(std::string_view kind, const auto& arguments) {
    return fmt::format("Check{}_{}_{}", kind, VariableIn(arguments).ConvertToString(), arguments.Compare);
}

}

REGISTER_FSM_CLASS(FSMTransitionCheckBool);
REGISTER_FSM_CLASS(FSMTransitionCheckExists);
REGISTER_FSM_CLASS(FSMTransitionCheckFloat);
REGISTER_FSM_CLASS(FSMTransitionCheckFloatInRange);
REGISTER_FSM_CLASS(FSMTransitionCheckInt);
REGISTER_FSM_CLASS(FSMTransitionCheckIntInRange);
REGISTER_FSM_CLASS(FSMTransitionCheckString);

std::string FSMTransitionCheckBool::NameFor(const JSONCtorArgs& arguments) { return NameOfCheck("Bool", arguments); }

bool FSMTransitionCheckBool::DoUpdate(IFSMUser& user, FSMUpdateContext) {
    // Fires if the value and the wanted value agree. A missing variable counts as false, so it
    // fires with FalseCausesTransition.
    return user.Storage().GetFSMValueOnly<bool>(m_varName) == (m_compare == Comparison::TrueCausesTransition);
}

void FSMTransitionCheckBool::DoOnLeave(IFSMUser& user, const Action*) {
    // Once removed, the variable counts as false again, so a true value can't fire this check a
    // second time unless it is set anew.
    if (m_arguments.RemoveValueOnLeave) user.Storage().RemoveFSMValue(m_varName);
}

bool FSMTransitionCheckExists::DoUpdate(IFSMUser& user, FSMUpdateContext) {
    // The inequality flips the result if Invert is true: an existing variable then gives true !=
    // true, which is false.
    return user.Storage().HasFSMValue(m_varName) != m_arguments.Invert;
}

std::string FSMTransitionCheckFloat::NameFor(const JSONCtorArgs& arguments) {
    const std::string name = fmt::format("{}_{}", NameOfCheck("Float", arguments), arguments.TriggerPoint);
    // The tolerance affects only Equal, so only then is it part of the name. Case is ignored here
    // as in EnumeratorNamed, so "equal" counts too.
    const bool hasTolerance = EqualIgnoringCase(arguments.Compare, NameOf(NumberComparison::Equal));
    return hasTolerance ? fmt::format("{}_{}", name, arguments.Tolerance) : name;
}

bool FSMTransitionCheckFloat::DoUpdate(IFSMUser& user, FSMUpdateContext) {
    const float value = user.Storage().GetFSMValueOnly<float>(m_varName);
    // With a TriggerPoint of 1 and a Tolerance of 0.1, a value of 1.05 fires and 1.25 doesn't.
    if (m_compare == NumberComparison::Equal) return std::abs(value - m_arguments.TriggerPoint) < m_arguments.Tolerance;
    return Holds(value, m_compare, m_arguments.TriggerPoint);
}

// For a TriggerPoint of 5 and GreaterThan, the name is "CheckInt_", the variable, and then
// "_GreaterThan_5".
std::string FSMTransitionCheckInt::NameFor(const JSONCtorArgs& arguments) {
    return fmt::format("{}_{}", NameOfCheck("Int", arguments), arguments.TriggerPoint);
}

bool FSMTransitionCheckInt::DoUpdate(IFSMUser& user, FSMUpdateContext) {
    return Holds(user.Storage().GetFSMValueOnly<int>(m_varName), m_compare, m_arguments.TriggerPoint);
}

std::string FSMTransitionCheckString::NameFor(const JSONCtorArgs& arguments) {
    return fmt::format("{}_{}", NameOfCheck("String", arguments), arguments.TriggerOn);
}

bool FSMTransitionCheckString::DoUpdate(IFSMUser& user, FSMUpdateContext) {
    FSMStorage& storage = user.Storage();
    if (!storage.HasFSMValue(m_varName)) storage.SetFSMValue(m_varName, FSMStorage::Nothing());
    const std::string* const text = storage.PeekFSMValue<std::string>(m_varName);
    // The pointer is null if the variable has no text, as is the case when it has just been
    // created above.
    if (!text) return false;
    return m_compare == Comparison::EqualCaseSensitive ? *text == m_arguments.TriggerOn
                                                       : EqualIgnoringCase(*text, m_arguments.TriggerOn);
}

}
