#pragma once
#include "core/collections/OrderedMap.h"
#include "spare/core/statemachines/FSMNameLookup.h"
#include "spare/core/statemachines/FSMStateChangeAction.h"

namespace Quovell {

class FiniteStateMachine;

// Stores what state machines know about one object: its active states, its latest state changes and its variables.
// Reading a variable as a wrong type throws an exception.
class FSMStorage {
public:
    using Action = FSMStateChangeAction;
    // The latest state changes in each state machine, by the id of the state machine.
    using History = OrderedMap<int, std::vector<Action::Pooled>>;
    // The value of a variable that has not been set yet. Read as a text, it gives "". Read as a pointer, it gives null.
    using Nothing = std::monostate;
    using Var = std::variant<Nothing, bool, std::int16_t, int, std::int64_t, float, double, std::string, Ref<Tracked>,
                             FSMState*, std::shared_ptr<History>>;
    struct Entry {
        FSMVarName name;
        Var value;
    };

    // Keeps the last 5 state changes of each state machine.
    FSMStorage() : FSMStorage(5) {}
    explicit FSMStorage(int stateHistoryMaxCount);
    FSMStorage(FSMStorage&&) = default; // can't be copied, because the copy would share the history
    // Deletes all variables and the history of state changes. After this call, no history is ever recorded again.
    void Clear();

    FSMState* GetActiveState(const FiniteStateMachine& fsm);
    void SetActiveState(const FiniteStateMachine& fsm, const Action& action);
    void RemoveActiveState(const FiniteStateMachine& fsm, const Action& action);
    std::span<const Action::Pooled> GetStateHistory(const FiniteStateMachine& fsm) const; // the oldest first

    // Creates the variable if it is missing. Throws if a bool or number would replace a value of another type. Other
    // values may replace a value of any type.
    template <class T> void SetFSMValue(FSMVarName name, const T& value) {
        Var* const var = Find(name);
        if (!var) return m_objects.push_back({name, value});
        if (std::is_arithmetic_v<T> && !std::holds_alternative<T>(*var)) ThrowMismatch();
        *var = value;
    }
    // Creates the variable with the default value if it is missing.
    template <class T> T GetFSMValue(FSMVarName name, const T& byDefault = {}) {
        if (const Var* var = Find(name)) return ValueOf<T>(name, *var);
        SetFSMValue(name, byDefault);
        return byDefault;
    }
    template <class T> T GetFSMValueOnly(FSMVarName name, const T& byDefault = {}) const {
        return TryGetFSMValue<T>(name).value_or(byDefault);
    }
    template <class T> std::optional<T> TryGetFSMValue(FSMVarName name) const {
        const Var* const var = Find(name);
        return var ? std::optional(ValueOf<T>(name, *var)) : std::nullopt;
    }
    // Returns a pointer that is valid until the next write. Returns null if the variable is missing or holds Nothing.
    template <class T> const T* PeekFSMValue(FSMVarName name) const {
        const Var* const var = Find(name);
        return var ? ConvertValue<T>(name, *var) : nullptr;
    }
    // Adds `adjustment` to the variable and returns the sum. If an integer overflows, it wraps around.
    template <class T> T AdjustFSMValue(FSMVarName name, T adjustment, T byDefault = 0) {
        T sum = GetFSMValueOnly(name, byDefault);
        if constexpr (std::is_integral_v<T>) sum = T(std::uint64_t(sum) + std::uint64_t(adjustment));
        else sum += adjustment;
        SetFSMValue(name, sum);
        return sum;
    }
    bool HasFSMValue(FSMVarName name) const { return Find(name); }
    void RemoveFSMValue(FSMVarName name);
    std::span<const Entry> GetCollection() const { return m_objects; }

private:
    // Searches the whole list, because an FSMStorage has so few variables that a hash table would be slower.
    const Var* Find(FSMVarName name) const {
        for (const Entry& entry : m_objects)
            if (entry.name == name) return &entry.value;
        return nullptr;
    }
    Var* Find(FSMVarName name) { return const_cast<Var*>(std::as_const(*this).Find(name)); }
    template <class T> static const T* ConvertValue(FSMVarName name, const Var& var) {
        const T* const value = std::get_if<T>(&var);
        if (!value && (std::is_arithmetic_v<T> || !std::holds_alternative<Nothing>(var))) FailToRetrieve(name);
        return value;
    }
    template <class T> static T ValueOf(FSMVarName name, const Var& var) {
        const T* const value = ConvertValue<T>(name, var);
        return value ? *value : T();
    }
    [[noreturn]] static void ThrowMismatch();
    [[noreturn]] static void FailToRetrieve(FSMVarName name);
    FSMVarName ActiveStateOf(const FiniteStateMachine& fsm) const;
    void Record(const FiniteStateMachine& fsm, const Action& action);

    std::vector<Entry> m_objects;
    const FSMIdentifier m_activeStateId = "activeState", m_stateHistoryMaxCountId = "stateHistoryMaxCount",
                        m_stateHistoryId = "stateHistory";
    // Keeps the state machines alive, because m_objects contains pointers to their states.
    std::vector<std::shared_ptr<const FiniteStateMachine>> m_machines;
};

}
