#pragma once
#include "spare/core/statemachines/FSMNameLookup.h"
#include "spare/core/statemachines/FSMStateChangeAction.h"

namespace Quovell {

class FiniteStateMachine;
class IFSMUser;

ENUMERATION(FSMUpdateType, Update, FixedUpdate, LateUpdate, InitialiseUser, Manual)

struct FSMUpdateContext {
    float deltaTime = 0;
    FSMUpdateType updateType = FSMUpdateType::Update;
};

// What states and transitions share. Their machine makes and owns them. All of its users go through the same ones, so
// whatever changes belongs into the user's storage.
class FSMNode {
public:
    using Action = FSMStateChangeAction;

    FSMNode(FiniteStateMachine& fsm, FSMIdentifier id) : m_fsm(fsm), m_id(id.Id()) {}
    FSMNode(const FSMNode&) = delete;
    virtual ~FSMNode() = default;

    int FSMId() const;
    std::string Name() const { return FSMNameLookup::LookupNameUsingId(m_id); }
    // The arguments from which a definition file would build it again.
    virtual std::string SerialiseRuntimeToJSON() const { return {}; }
    // The other machines that it runs.
    virtual std::vector<const FiniteStateMachine*> GetDependencies() const { return {}; }

protected:
    FSMVarName GetVarName(FSMIdentifier name) const { return {name, m_id, FSMId()}; } // a variable of its own
    FSMVarName GetVarName(std::string_view name, std::string_view byDefault) const {
        return GetVarName(name.empty() ? byDefault : name);
    }

    // A user who is cleared may leave without an action.
    virtual void DoOnEnter(IFSMUser&, const Action*) {}
    virtual void DoOnLeave(IFSMUser&, const Action*) {}

    FiniteStateMachine& m_fsm;
    const int m_id;
};

// Decides when a state is left. Several states may list the same one, each with a target of its own.
class FSMTransition : public FSMNode {
public:
    using FSMNode::FSMNode;

    int TransitionId() const { return m_id; }
    void OnEnter(IFSMUser& user, const Action* action) { DoOnEnter(user, action); }
    void OnLeave(IFSMUser& user, const Action* action) { DoOnLeave(user, action); }
    void OnFire(IFSMUser& user, FSMUpdateContext context, Action& action) { DoOnFire(user, context, action); }
    bool Update(IFSMUser& user, FSMUpdateContext context) { return DoUpdate(user, context); }

protected:
    virtual bool DoUpdate(IFSMUser&, FSMUpdateContext) { return false; } // whether it fires
    virtual void DoOnFire(IFSMUser&, FSMUpdateContext, Action&) {}
};

struct FSMStateTransition {
    FSMTransition* transition;
    FSMState* toState;
};

// Where a user is. As it stands it only waits for one of its transitions.
class FSMState : public FSMNode {
public:
    using FSMNode::FSMNode;

    int StateId() const { return m_id; }
    // They are asked in the order in which they were added.
    void AddTransition(FSMTransition& transition, FSMState& to) { m_stateTransitions.push_back({&transition, &to}); }
    std::span<const FSMStateTransition> GetStateTransitions() const { return m_stateTransitions; }

    // Both reach its transitions first, then its own hook.
    void OnEnter(IFSMUser& user, const Action* action);
    void OnLeave(IFSMUser& user, const Action* action);
    void Update(IFSMUser& user, FSMUpdateContext context) { DoUpdate(user, context); }
    // The change that the first firing transition asks for.
    Action::Pooled ShouldTransition(IFSMUser& user, FSMUpdateContext context);
    virtual bool HasFinished(IFSMUser&) const { return false; }

protected:
    virtual void DoUpdate(IFSMUser&, FSMUpdateContext) {}

private:
    std::vector<FSMStateTransition> m_stateTransitions;
};

}
