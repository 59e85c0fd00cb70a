#pragma once
#include "core/collections/OrderedMap.h"
#include "spare/core/statemachines/FSMState.h"

namespace Quovell {

// A graph of states and transitions. Can control any number of objects, each with its own active state. This example
// makes a door that shuts after 2 seconds:
//    const auto door = FiniteStateMachine::Create("Door");
//    auto &shut = door->Add<FSMState>("Shut"), &open = door->Add<FSMState>("Open");
//    open.AddTransition(door->Add<FSMTransitionTimeout>("Wait", {.TimeoutSeconds = 2}), shut);
class FiniteStateMachine : public std::enable_shared_from_this<FiniteStateMachine> {
public:
    using Action = FSMStateChangeAction;
    static constexpr int maxTransitionsInAStep = 100;

    // Creates a machine and registers it in the FSMManager. Throws if the name is taken, unless `isOverwriteOk` is set.
    static std::shared_ptr<FiniteStateMachine> Create(FSMIdentifier id, bool isOverwriteOk = false,
                                                      bool skipAddToManager = false);

    int FSMId() const { return m_id; }
    std::string Name() const { return FSMNameLookup::LookupNameUsingId(m_id); }

    // Creates a state or transition. Replaces one of the same name, but references to the old one stay valid.
    template <std::derived_from<FSMNode> T, class... Arguments> T& Add(FSMIdentifier id, Arguments&&... arguments) {
        auto made = std::make_unique<T>(*this, id, std::forward<Arguments>(arguments)...);
        T& node = *made;
        m_nodes.push_back(std::move(made));
        if constexpr (std::derived_from<T, FSMState>) m_ownedStates[id.Id()] = &node;
        else m_ownedTransitions[id.Id()] = &node;
        return node;
    }
    template <std::derived_from<FSMNode> T> T& Add(FSMIdentifier id, typename T::JSONCtorArgs&& arguments) {
        return Add<T>(id, std::as_const(arguments));
    }
    // Creates a state or transition. T::NameFor makes its name from the arguments.
    template <std::derived_from<FSMNode> T> T& Add(const typename T::JSONCtorArgs& arguments) {
        return Add<T>(T::NameFor(arguments), arguments);
    }

    // The states by id, in the order in which they were added.
    const OrderedMap<int, FSMState*>& States() const { return m_ownedStates; }
    const OrderedMap<int, FSMTransition*>& Transitions() const { return m_ownedTransitions; }
    FSMState* FindState(FSMIdentifier id) const;
    FSMTransition* FindTransition(FSMIdentifier id) const;
    bool StateExists(FSMIdentifier id) const { return FindState(id); }
    bool TransitionExists(FSMIdentifier id) const { return FindTransition(id); }

    // Returns the machines that this machine's states and transitions run. May contain duplicates.
    std::vector<const FiniteStateMachine*> GetDependencies() const;
    // Returns this machine, and all machines that it runs directly or indirectly, without duplicates.
    std::vector<const FiniteStateMachine*> AllReached() const;

    // Puts `user` into the state `toState`, or into the default state if `toState` is null. If a state or transition
    // throws, so does this function.
    void InitialiseUser(IFSMUser& user, const Action* parent = nullptr, FSMState* toState = nullptr);
    void ClearUser(IFSMUser& user, const Action* parent = nullptr);
    // Leaves the old state, stores the new one, then enters it.
    void SetActiveState(IFSMUser& user, const Action& action);
    FSMState* GetActiveState(IFSMUser& user) const;
    // Follows the transitions that fire, then updates the state that has become active.
    void Update(IFSMUser& user, FSMUpdateContext context);

    FSMState* defaultState = nullptr;
    // If true, several transitions can fire in one update. The update ends if the state machine comes back to the state
    // in which the update began. If false, at most one transition fires in each update.
    bool doMultipleTransitions = true;
    bool updateTransientStates = false; // update each new state as soon as it is entered, with a time step of 0

private:
    explicit FiniteStateMachine(int id) : m_id(id) {}
    FSMState* FollowTransitions(IFSMUser& user, FSMState& first, FSMUpdateContext context);

    const int m_id;
    std::vector<std::unique_ptr<FSMNode>> m_nodes;
    OrderedMap<int, FSMState*> m_ownedStates;
    OrderedMap<int, FSMTransition*> m_ownedTransitions;
    bool m_reportedEndlessStep = false;
};

}
