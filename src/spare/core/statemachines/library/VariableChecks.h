/*
 * Provides transitions that test one variable of a user. VariableCheck works out which variable
 * that is, once, and the derived classes read it from the user's storage at each update and
 * compare it. Checks with a Compare argument turn that text into an enumerator during
 * construction, so a misspelt comparison throws there and not in the middle of an update.
 */
#pragma once
#include "spare/core/statemachines/FSMClass.h"
#include "spare/core/statemachines/FSMUser.h"

// Ready-made transitions for state machines. They fire depending on the value of a variable. A missing bool counts as
// false, and a missing number as 0.
namespace Quovell {

// Returns the enumerator with this name, ignoring case, and corrects the case of the name. Throws if the name is
// unknown.
template <NamedEnumeration E> E EnumeratorNamed(std::string& name) {
    const std::optional<E> found = ParseEnumeration<E>(name, Enumeration::Match::IgnoringCase);
    if (!found)
        throw std::invalid_argument(fmt::format("There is no {} named \"{}\".", EnumerationOf<E>().Name(), name));
    // Writes the declared spelling back to the caller's string: "lessthan" becomes "LessThan".
    name = NameOf(*found);
    return *found;
}

// Base class of the checks. Arguments must be a struct that VariableIn accepts; those below all
// have the fields Name, Node and FSM.
template <class Arguments> class VariableCheck : public WithCtorArgs<FSMTransition, Arguments> {
public:
    using VariableCheck::WithCtorArgs::WithCtorArgs;

protected:
    // Fixed at construction, so later changes to the arguments don't redirect the check to another
    // variable.
    const FSMVarName m_varName = VariableIn(this->m_arguments);
};

struct CheckBoolArgs {
    std::string Name, Node, FSM, Compare = "TrueCausesTransition";
    // If true, the variable is removed when the state is left, whether or not this check was the
    // one that fired.
    bool RemoveValueOnLeave = false;

    DESCRIBE(CheckBoolArgs, void, Name, Node, FSM, Compare, RemoveValueOnLeave)
};
// Fires while the variable has the value that Compare asks for.
class FSMTransitionCheckBool : public VariableCheck<CheckBoolArgs> {
public:
    ENUMERATION(Comparison, TrueCausesTransition, FalseCausesTransition)
    using VariableCheck::VariableCheck;
    static std::string NameFor(const JSONCtorArgs& arguments);

private:
    bool DoUpdate(IFSMUser& user, FSMUpdateContext) override;
    void DoOnLeave(IFSMUser& user, const Action*) override;

    // Members of the base classes are initialised first, so m_arguments is ready here. The call
    // may also change the spelling in m_arguments.Compare.
    const Comparison m_compare = EnumeratorNamed<Comparison>(m_arguments.Compare);
};

struct CheckExistsArgs {
    std::string Name, Node, FSM;
    // If true, the transition fires while the variable is missing.
    bool Invert = false;

    DESCRIBE(CheckExistsArgs, void, Name, Node, FSM, Invert)
};
// Tests only whether the variable exists; its value doesn't matter.
class FSMTransitionCheckExists : public VariableCheck<CheckExistsArgs> {
public:
    using VariableCheck::VariableCheck;

private:
    bool DoUpdate(IFSMUser& user, FSMUpdateContext) override;
};

// The variable stands on the left: LessThan fires if the variable is less than TriggerPoint.
ENUMERATION(NumberComparison, GreaterThan, GreaterThanEqual, LessThan, LessThanEqual, Equal)

struct CheckFloatArgs {
    std::string Name, Node, FSM;
    float TriggerPoint = 0;
    // Only for the comparison `Equal`: the value must differ from TriggerPoint by less than this. A tolerance of 0
    // never matches.
    float Tolerance = 0;
    // Must name a NumberComparison, in upper or lower case; otherwise the constructor of the check
    // throws.
    std::string Compare;

    DESCRIBE(CheckFloatArgs, void, Name, Node, FSM, TriggerPoint, Tolerance, Compare)
};
// Compares directly, except for Equal, which needs a tolerance because calculated floats seldom
// match exactly.
class FSMTransitionCheckFloat : public VariableCheck<CheckFloatArgs> {
public:
    using VariableCheck::VariableCheck;
    static std::string NameFor(const JSONCtorArgs& arguments);

private:
    bool DoUpdate(IFSMUser& user, FSMUpdateContext) override;

    const NumberComparison m_compare = EnumeratorNamed<NumberComparison>(m_arguments.Compare);
};

struct CheckIntArgs {
    std::string Name, Node, FSM;
    int TriggerPoint = 0;
    std::string Compare;

    DESCRIBE(CheckIntArgs, void, Name, Node, FSM, TriggerPoint, Compare)
};
// Compares whole numbers exactly. A missing variable counts as 0, so LessThan with a TriggerPoint
// of 5 fires even before the variable has been set.
class FSMTransitionCheckInt : public VariableCheck<CheckIntArgs> {
public:
    using VariableCheck::VariableCheck;
    static std::string NameFor(const JSONCtorArgs& arguments);

private:
    bool DoUpdate(IFSMUser& user, FSMUpdateContext) override;

    const NumberComparison m_compare = EnumeratorNamed<NumberComparison>(m_arguments.Compare);
};

template <class T> struct CheckInRangeArgs {
    std::string Name, Node, FSM;
    T Low = 0, High = 0; // both inclusive

    DESCRIBE(CheckInRangeArgs, void, Name, Node, FSM, Low, High)
};
// With a Low of 2 and a High of 5, the values 2 and 5 fire and 6 doesn't. If Low is greater than
// High, nothing fires. A missing variable counts as 0 and so fires if the range includes 0.
template <class T> class RangeCheck : public VariableCheck<CheckInRangeArgs<T>> {
public:
    using RangeCheck::VariableCheck::VariableCheck;
    // For the ints 2 and 5, the name is "CheckIntInRange_", the variable, and then "_2_5".
    static std::string NameFor(const CheckInRangeArgs<T>& arguments) {
        return fmt::format("Check{}InRange_{}_{}_{}", std::is_integral_v<T> ? "Int" : "Float",
                           VariableIn(arguments).ConvertToString(), arguments.Low, arguments.High);
    }

private:
    bool DoUpdate(IFSMUser& user, FSMUpdateContext) override {
        const T value = user.Storage().GetFSMValueOnly<T>(this->m_varName);
        return this->m_arguments.Low <= value && value <= this->m_arguments.High;
    }
};
// Gives the template a plain class name for registration. The inherited constructors stay public,
// even though the using-declaration is in a private section.
class FSMTransitionCheckFloatInRange : public RangeCheck<float> {
    using RangeCheck::RangeCheck;
};
class FSMTransitionCheckIntInRange : public RangeCheck<int> {
    using RangeCheck::RangeCheck;
};

struct CheckStringArgs {
    // TriggerOn is the text to wait for. By default, upper and lower case must match too.
    std::string Name, Node, FSM, TriggerOn, Compare = "EqualCaseSensitive";

    DESCRIBE(CheckStringArgs, void, Name, Node, FSM, TriggerOn, Compare)
};
// Fires if a text variable has a certain value. If the variable is missing, creates it without a value and doesn't
// fire.
class FSMTransitionCheckString : public VariableCheck<CheckStringArgs> {
public:
    ENUMERATION(Comparison, EqualCaseSensitive, EqualCaseInsensitive)
    using VariableCheck::VariableCheck;
    static std::string NameFor(const JSONCtorArgs& arguments);

private:
    bool DoUpdate(IFSMUser& user, FSMUpdateContext) override;

    const Comparison m_compare = EnumeratorNamed<Comparison>(m_arguments.Compare);
};

}
