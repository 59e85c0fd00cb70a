#pragma once
#include "spare/core/statemachines/FSMClass.h"

// States that run other states.
namespace Quovell {

struct StateGroupArgs {
    std::vector<std::string> States;

    DESCRIBE(StateGroupArgs, void, States)
};
// Enters, updates and leaves states of its machine together. Only its own transitions are asked, never theirs.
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
    bool ManualNameEntry = false; // a graph editor's
    std::string SubFSMName;
    bool ResetStateOnEnter = false; // or the user goes on where he left it
    std::string DefaultState;       // in place of the machine's own

    DESCRIBE(SubFSMArgs, void, ManualNameEntry, SubFSMName, ResetStateOnEnter, DefaultState)
};
// Runs a whole other machine, and has finished when that one's state has. One that leads back here throws.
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
    std::optional<FSMState*> m_startState; // from the first entry on: at its making the other machine may be empty
};

// The end of a machine that another one runs.
class FSMStateFinished : public FSMState {
public:
    using FSMState::FSMState;
    bool HasFinished(IFSMUser&) const override { return true; }
};

}
