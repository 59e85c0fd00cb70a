#pragma once
#include "spare/core/statemachines/FSMClass.h"

// Ready-made transitions for state machines. Some combine other transitions, one waits until a state has finished, and
// one always fires.
namespace Quovell {

class FSMTransitionAlways : public FSMTransition {
public:
    using FSMTransition::FSMTransition;

private:
    bool DoUpdate(IFSMUser&, FSMUpdateContext) override { return true; }
};

struct HasFinishedArgs {
    std::string State; // the transition fires when the state with this name has finished

    DESCRIBE(HasFinishedArgs, void, State)
};
class FSMTransitionHasFinished : public WithCtorArgs<FSMTransition, HasFinishedArgs> {
public:
    using WithCtorArgs::WithCtorArgs;
    static bool CanConstruct(const FiniteStateMachine& fsm, const JSONCtorArgs& arguments);

private:
    bool DoUpdate(IFSMUser& user, FSMUpdateContext) override { return m_state && m_state->HasFinished(user); }

    const FSMState* const m_state = m_fsm.FindState(m_arguments.State);
};

// Base class of transitions that have other transitions as children. Passes OnEnter and OnLeave on to the children.
template <class Arguments> class ParentTransition : public WithCtorArgs<FSMTransition, Arguments> {
public:
    ParentTransition(FiniteStateMachine& fsm, FSMIdentifier id, const Arguments& arguments)
        : ParentTransition::WithCtorArgs(fsm, id, arguments) {
        for (const std::string& name : arguments.ChildTransitionNames)
            m_children.push_back(fsm.Transitions().at(FSMIdentifier(name).Id()));
    }
    static bool CanConstruct(const FiniteStateMachine& fsm, const Arguments& arguments) {
        return std::ranges::all_of(arguments.ChildTransitionNames,
                                   [&](const std::string& name) { return fsm.TransitionExists(name); });
    }

    void AddChildTransition(FSMTransition& child) {
        m_children.push_back(&child);
        this->m_arguments.ChildTransitionNames.push_back(child.Name());
    }

protected:
    void DoOnEnter(IFSMUser& user, const FSMStateChangeAction* action) override {
        for (FSMTransition* child : m_children) child->OnEnter(user, action);
    }
    void DoOnLeave(IFSMUser& user, const FSMStateChangeAction* action) override {
        for (FSMTransition* child : m_children) child->OnLeave(user, action);
    }

    std::vector<FSMTransition*> m_children;
};

struct WithChildrenArgs {
    std::vector<std::string> ChildTransitionNames;

    DESCRIBE(WithChildrenArgs, void, ChildTransitionNames)
};
// Never fires. Only passes OnEnter and OnLeave on to its children.
class FSMTransitionWithChildren : public ParentTransition<WithChildrenArgs> {
    using ParentTransition::ParentTransition;
};

struct LogicOpArgs {
    std::string LogicOp;
    std::vector<std::string> ChildTransitionNames;

    DESCRIBE(LogicOpArgs, void, LogicOp, ChildTransitionNames)
};
// Combines child transitions with a logical operator: fires if all of them fire (AND), at least one (OR), exactly one
// (XOR) or none (NOT).
class FSMTransitionLogicOp : public ParentTransition<LogicOpArgs> {
public:
    ENUMERATION(LogicOperator, LogicAND, LogicOR, LogicXOR, LogicNOT)
    FSMTransitionLogicOp(FiniteStateMachine& fsm, FSMIdentifier id, const JSONCtorArgs& arguments);

private:
    bool DoUpdate(IFSMUser& user, FSMUpdateContext context) override;

    const LogicOperator m_logicOp;
};

}
