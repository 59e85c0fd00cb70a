#pragma once
#include "core/collections/OrderedMap.h"
#include "spare/core/statemachines/FSMNameLookup.h"
#include "spare/core/statemachines/FSMStateChangeAction.h"

namespace Quovell {

class FiniteStateMachine;

// All that state machines know of one user: where he is in each, how he came there, and his variables.
// A flag or a number keeps the kind of its first write, and any other use of it throws. A text, an object or a state
// takes the place of whatever had the name.
class FSMStorage {
public:
    using Action = FSMStateChangeAction;
    using Nothing = std::monostate; // a text, object or state that is none
    using Var = std::variant<Nothing, bool, std::int16_t, int, std::int64_t, float, double, std::string, Ref<Tracked>,
                             FSMState*>;
    struct Entry {
        FSMVarName name;
        Var value;
    };

    // So many changes are kept for each machine. The variable "stateHistoryMaxCount" holds the number.
    FSMStorage() : FSMStorage(5) {}
    explicit FSMStorage(int stateHistoryMaxCount);
    // For good: it keeps no history afterwards.
    void Clear();

    // The variable "activeState" of that machine.
    FSMState* GetActiveState(const FiniteStateMachine& fsm);
    void SetActiveState(const FiniteStateMachine& fsm, const Action& action);
    void RemoveActiveState(const FiniteStateMachine& fsm, const Action& action);
    std::span<const Action::Pooled> GetStateHistory(const FiniteStateMachine& fsm) const; // the oldest first

    template <class T> void SetFSMValue(FSMVarName name, const T& value) {
        Var* const var = Find(name);
        if (!var) return m_objects.push_back({name, value});
        if (std::is_arithmetic_v<T> && !std::holds_alternative<T>(*var)) ThrowMismatch();
        *var = value;
    }
    // One that is absent is made with the default.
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
    // Without a copy, until the next write. None also for one that holds nothing.
    template <class T> const T* PeekFSMValue(FSMVarName name) const {
        const Var* const var = Find(name);
        return var ? ConvertValue<T>(name, *var) : nullptr;
    }
    // Answers with the sum. Integers wrap.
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
    // A user has a handful, so a search through all beats a hash table.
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
    const FSMIdentifier m_activeStateId = "activeState", m_stateHistoryMaxCountId = "stateHistoryMaxCount";
    std::optional<OrderedMap<int, std::vector<Action::Pooled>>> m_stateHistory; // by machine
    std::vector<std::shared_ptr<const FiniteStateMachine>> m_machines;          // whose states it names
};

}
