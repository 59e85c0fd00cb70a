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

// Base class of the states and transitions of a state machine. All controlled objects share them, so data about one
// object belong in its FSMStorage.
class FSMNode {
public:
    using Action = FSMStateChangeAction;

    FSMNode(FiniteStateMachine& fsm, FSMIdentifier id) : m_fsm(fsm), m_id(id.Id()) {}
    FSMNode(const FSMNode&) = delete;
    virtual ~FSMNode() = default;

    int FSMId() const;
    std::string Name() const { return FSMNameLookup::LookupNameUsingId(m_id); }
    // Returns the constructor arguments of this object as JSON, so that the object can be saved and created again.
    virtual std::string SerialiseRuntimeToJSON() const { return {}; }
    virtual std::vector<const FiniteStateMachine*> GetDependencies() const { return {}; }

protected:
    // A variable that belongs to this state or transition.
    FSMVarName GetVarName(FSMIdentifier name) const { return {name, m_id, FSMId()}; }
    // If the name is empty, first replaces it by the default.
    FSMVarName GetVarName(std::string& name, std::string_view byDefault) const {
        if (name.empty()) name = byDefault;
        return GetVarName(name);
    }

    virtual void DoOnEnter(IFSMUser&, const Action*) {}
    // Called when the state is left, and when the state machine stops controlling the IFSMUser. In the second case, the
    // Action may be null.
    virtual void DoOnLeave(IFSMUser&, const Action*) {}

    FiniteStateMachine& m_fsm;
    const int m_id;
};

// Decides when a state machine leaves a state. Doesn't define the next state, so several states can share a transition.
class FSMTransition : public FSMNode {
public:
    using FSMNode::FSMNode;

    int TransitionId() const { return m_id; }
    void OnEnter(IFSMUser& user, const Action* action) { DoOnEnter(user, action); }
    void OnLeave(IFSMUser& user, const Action* action) { DoOnLeave(user, action); }
    void OnFire(IFSMUser& user, FSMUpdateContext context, Action& action) { DoOnFire(user, context, action); }
    bool Update(IFSMUser& user, FSMUpdateContext context) { return DoUpdate(user, context); }

protected:
    virtual bool DoUpdate(IFSMUser&, FSMUpdateContext) { return false; } // returns true if the transition fires
    virtual void DoOnFire(IFSMUser&, FSMUpdateContext, Action&) {}
};

struct FSMStateTransition {
    FSMTransition* transition;
    FSMState* toState;
};

// A state of a state machine. This base class does nothing: the state stays active until one of its transitions fires.
class FSMState : public FSMNode {
public:
    using FSMNode::FSMNode;

    int StateId() const { return m_id; }
    // Transitions are checked in the order in which they were added.
    void AddTransition(FSMTransition& transition, FSMState& to) { m_stateTransitions.push_back({&transition, &to}); }
    std::span<const FSMStateTransition> GetStateTransitions() const { return m_stateTransitions; }

    // Calls OnEnter of all transitions, then DoOnEnter.
    void OnEnter(IFSMUser& user, const Action* action);
    // Calls OnLeave of all transitions, then DoOnLeave.
    void OnLeave(IFSMUser& user, const Action* action);
    void Update(IFSMUser& user, FSMUpdateContext context) { DoUpdate(user, context); }
    // Returns the state change of the first transition that fires, or null if none fires.
    Action::Pooled ShouldTransition(IFSMUser& user, FSMUpdateContext context);
    virtual bool HasFinished(IFSMUser&) const { return false; }

protected:
    virtual void DoUpdate(IFSMUser&, FSMUpdateContext) {}

private:
    std::vector<FSMStateTransition> m_stateTransitions;
};

}
