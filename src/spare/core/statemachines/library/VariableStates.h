/*
 * Provides states that write one variable of the user on entry and do nothing on update or leave.
 * SetValueState stores a fixed value, while SetNumberState can also combine the value with the
 * current one. Both are templates, and the small classes derived from them only choose the type of
 * the variable.
 */
#pragma once
#include "spare/core/statemachines/FSMClass.h"
#include "spare/core/statemachines/FSMUser.h"

// Ready-made states for state machines. They set a variable when they are entered.
namespace Quovell {

struct DiceRollArgs {
    std::string Name, Node, FSM;
    float Low = 0, High = 0; // both inclusive

    DESCRIBE(DiceRollArgs, void, Name, Node, FSM, Low, High)
};
class FSMStateDiceRoll : public WithCtorArgs<FSMState, DiceRollArgs> {
public:
    using WithCtorArgs::WithCtorArgs;
    static std::string NameFor(const JSONCtorArgs& arguments);

private:
    void DoOnEnter(IFSMUser& user, const Action*) override;

    const FSMVarName m_varName = VariableIn(m_arguments);
};

template <class T> struct SetValueArgs {
    std::string Name, Node, FSM;
    // Without a given value, this is false for a bool and empty for a string.
    T Value{};

    DESCRIBE(SetValueArgs, void, Name, Node, FSM, Value)
};
template <class T> class SetValueState : public WithCtorArgs<FSMState, SetValueArgs<T>> {
public:
    using SetValueState::WithCtorArgs::WithCtorArgs;

private:
    void DoOnEnter(IFSMUser& user, const FSMStateChangeAction*) override {
        user.Storage().SetFSMValue(m_varName, this->m_arguments.Value);
    }

    const FSMVarName m_varName = VariableIn(this->m_arguments);
};
class FSMStateSetBool : public SetValueState<bool> {
    using SetValueState::SetValueState;
};
class FSMStateSetString : public SetValueState<std::string> {
    using SetValueState::SetValueState;
};

// Arguments hold these as numbers: 0 is Set, 1 is Add and 2 is Multiply. Add new operations at the
// end, or existing arguments change their meaning.
enum class FSMOperation { Set, Add, Multiply };

template <class T> struct SetNumberArgs {
    std::string Name, Node, FSM;
    T Value = 0;
    // An unknown number isn't noticed at construction; it throws when the state is entered.
    int Operation = 0; // the number of an FSMOperation

    DESCRIBE(SetNumberArgs, void, Name, Node, FSM, Value, Operation)
};
// Add and Multiply build on the result of earlier entries: adding 5 to 10 gives 15 on the first
// entry and 20 on the second.
template <class T> class SetNumberState : public WithCtorArgs<FSMState, SetNumberArgs<T>> {
public:
    using SetNumberState::WithCtorArgs::WithCtorArgs;

private:
    void DoOnEnter(IFSMUser& user, const FSMStateChangeAction*) override {
        // Calculate with 64 bits, because an overflow of an int would be undefined behaviour.
        using Wide = std::conditional_t<std::is_integral_v<T>, std::int64_t, T>;
        FSMStorage& storage = user.Storage();
        const Wide current = storage.GetFSMValue<T>(m_varName), value = this->m_arguments.Value;
        switch (FSMOperation(this->m_arguments.Operation)) {
        case FSMOperation::Set: return storage.SetFSMValue(m_varName, T(value));
        // The cast brings the result back to the type of the variable. For a 32-bit int,
        // 2147483647 + 1 is exact in 64 bits and then wraps to -2147483648.
        case FSMOperation::Add: return storage.SetFSMValue(m_varName, T(current + value));
        case FSMOperation::Multiply: return storage.SetFSMValue(m_varName, T(current * value));
        }
        // Reached only if no case matches, because each case returns. The variable is then
        // unchanged.
        throw std::out_of_range(fmt::format("State '{}' has an unknown operation.", this->Name()));
    }

    const FSMVarName m_varName = VariableIn(this->m_arguments);
};
class FSMStateSetFloat : public SetNumberState<float> {
    using SetNumberState::SetNumberState;
};
class FSMStateSetInt : public SetNumberState<int> {
    using SetNumberState::SetNumberState;
};

}
