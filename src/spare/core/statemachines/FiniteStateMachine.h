#pragma once
#include "core/collections/OrderedMap.h"
#include "spare/core/statemachines/FSMState.h"

namespace Quovell {

// A graph of states and transitions that drives any number of users and knows nothing of them: each user's storage says
// where he is. The FSMManager, hosts, outer machines and users share it, so it works on after its release.
//   const auto door = FiniteStateMachine::Create("Door");
//   auto &shut = door->Add<FSMState>("Shut"), &open = door->Add<FSMState>("Open");
//   open.AddTransition(door->Add<FSMTransitionTimeout>("Wait", {.TimeoutSeconds = 2}), shut);
class FiniteStateMachine : public std::enable_shared_from_this<FiniteStateMachine> {
public:
    using Action = FSMStateChangeAction;
    static constexpr int maxTransitionsInAStep = 100;

    // It is registered with one holder. A name that is taken throws, unless it may be overwritten.
    static std::shared_ptr<FiniteStateMachine> Create(FSMIdentifier id, bool isOverwriteOk = false,
                                                      bool skipAddToManager = false);

    int FSMId() const { return m_id; }
    std::string Name() const { return FSMNameLookup::LookupNameUsingId(m_id); }

    // Makes a state or transition. It takes the place of one with the same name, which lives on for those who list it.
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
    // Named after its arguments.
    template <std::derived_from<FSMNode> T> T& Add(const typename T::JSONCtorArgs& arguments) {
        return Add<T>(T::NameFor(arguments), arguments);
    }

    // By id, in the order of addition.
    const OrderedMap<int, FSMState*>& States() const { return m_ownedStates; }
    const OrderedMap<int, FSMTransition*>& Transitions() const { return m_ownedTransitions; }
    FSMState* FindState(FSMIdentifier id) const;
    FSMTransition* FindTransition(FSMIdentifier id) const;
    bool StateExists(FSMIdentifier id) const { return FindState(id); }
    bool TransitionExists(FSMIdentifier id) const { return FindTransition(id); }

    // The machines that its own states and transitions run, possibly with repeats.
    std::vector<const FiniteStateMachine*> GetDependencies() const;
    // Itself first, then all that it runs at any depth, each once.
    std::vector<const FiniteStateMachine*> AllReached() const;

    // Into that state, or else the default one. Errors of states and transitions reach the caller of all these.
    void InitialiseUser(IFSMUser& user, const Action* parent = nullptr, FSMState* toState = nullptr);
    void ClearUser(IFSMUser& user, const Action* parent = nullptr);
    // Leaves, records, enters.
    void SetActiveState(IFSMUser& user, const Action& action);
    FSMState* GetActiveState(IFSMUser& user) const;
    // Follows the transitions that fire, then updates the state that is reached. Time passes for the first state that
    // is asked and for that last update, and for nothing between.
    void Update(IFSMUser& user, FSMUpdateContext context);

    FSMState* defaultState = nullptr;
    bool doMultipleTransitions = true;  // in one step, until the user is back where it began
    bool updateTransientStates = false; // a state that is entered is updated at once, without time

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
