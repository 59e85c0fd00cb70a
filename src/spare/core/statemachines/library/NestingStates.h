#pragma once
#include "spare/core/statemachines/FSMClass.h"

// Ready-made states for state machines. These states run several other states together, or a whole other state machine.
namespace Quovell {

struct StateGroupArgs {
    std::vector<std::string> States;

    DESCRIBE(StateGroupArgs, void, States)
};
// Combines several states: enters, updates and leaves them together. The transitions of these states never fire.
class FSMStateGroup : public WithCtorArgs<FSMState, StateGroupArgs> {
public:
    FSMStateGroup(FiniteStateMachine& fsm, FSMIdentifier id, const JSONCtorArgs& arguments);
    static bool CanConstruct(const FiniteStateMachine& fsm, const JSONCtorArgs& arguments);

private:
    void DoOnEnter(IFSMUser& user, const Action* action) override;
    void DoUpdate(IFSMUser& user, FSMUpdateContext context) override;
    void DoOnLeave(IFSMUser& user, const Action* action) override;

    std::vector<FSMState*> m_states;
};

struct SubFSMArgs {
    bool ManualNameEntry = false; // only for graphical editors of state machines; the game ignores this value
    std::string SubFSMName;
    // If true, the nested state machine starts again each time. If false, it continues in the state in which it was
    // left.
    bool ResetStateOnEnter = false;
    // The name of the state in which the nested state machine starts. If there is no such state, the nested state
    // machine starts in its own default state.
    std::string DefaultState;

    DESCRIBE(SubFSMArgs, void, ManualNameEntry, SubFSMName, ResetStateOnEnter, DefaultState)
};
// A state that runs another state machine. Has finished when the active state of that state machine has finished.
class FSMStateSubFSM : public WithCtorArgs<FSMState, SubFSMArgs> {
public:
    FSMStateSubFSM(FiniteStateMachine& fsm, FSMIdentifier id, const JSONCtorArgs& arguments);
    FSMStateSubFSM(FiniteStateMachine& fsm, FSMIdentifier id, std::shared_ptr<FiniteStateMachine> subFSM,
                   bool resetStateOnEnter = true, std::string defaultState = {});
    static bool CanConstruct(const FiniteStateMachine& fsm, const JSONCtorArgs& arguments);

    bool HasFinished(IFSMUser& user) const override;
    std::vector<const FiniteStateMachine*> GetDependencies() const override { return {m_subFSM.get()}; }

private:
    void DoOnEnter(IFSMUser& user, const Action* action) override;
    void DoUpdate(IFSMUser& user, FSMUpdateContext context) override { m_subFSM->Update(user, context); }
    void DoOnLeave(IFSMUser& user, const Action* action) override;
    FSMState* StartState();

    const std::shared_ptr<FiniteStateMachine> m_subFSM;
    // The state in which the nested state machine starts. Not looked up before the nested state machine is first
    // entered, because its states may not exist earlier.
    std::optional<FSMState*> m_startState;
};

// The final state of a state machine that is run by an FSMStateSubFSM.
class FSMStateFinished : public FSMState {
public:
    using FSMState::FSMState;
    bool HasFinished(IFSMUser&) const override { return true; }
};

}
