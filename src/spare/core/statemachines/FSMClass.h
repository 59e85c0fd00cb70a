#pragma once
#include "core/json/JSONRecord.h"
#include "spare/core/statemachines/FiniteStateMachine.h"

// Registers a class of states or transitions, so that JSON files can refer to it by its short name. Belongs in the
// source file of the class.
#define REGISTER_FSM_CLASS(Class) const ::Quovell::FSMClass registered##Class(static_cast<Class*>(nullptr))

namespace Quovell {

// Base class of states and transitions that have arguments. The arguments are read from JSON and can be written back.
template <std::derived_from<FSMNode> Node, Described Arguments> class WithCtorArgs : public Node {
public:
    using JSONCtorArgs = Arguments;

    WithCtorArgs(FiniteStateMachine& fsm, FSMIdentifier id, const Arguments& arguments)
        : Node(fsm, id), m_arguments(arguments) {}
    std::string SerialiseRuntimeToJSON() const override { return JSONRecord::Write(m_arguments); }

protected:
    Arguments m_arguments;
};

inline FSMVarName VariableIn(const auto& arguments) { return {arguments.Name, arguments.Node, arguments.FSM}; }

// A class of states or transitions that can be used in the JSON files that define state machines.
struct FSMClass {
    using Registry = std::map<std::string, const FSMClass*, std::less<>>;
    static const Registry& States() { return Listed(true); }
    static const Registry& Transitions() { return Listed(false); }
    static std::string ShortName(const std::type_info& type);

    template <class T> explicit FSMClass(T*) : constructInstance(&ConstructInstance<T>) {
        if constexpr (requires { typename T::JSONCtorArgs; }) jsonCtorArgsType = &TypeOf<typename T::JSONCtorArgs>;
        Listed(std::derived_from<T, FSMState>)[ShortName(typeid(T))] = this;
    }

    // Creates a state or transition. Returns null if the arguments refer to another state or transition that doesn't
    // exist yet. Throws if the arguments are invalid.
    FSMNode* (*constructInstance)(FiniteStateMachine& fsm, FSMIdentifier id, std::string_view jsonCtorArgs);
    const Type& (*jsonCtorArgsType)() = nullptr;

private:
    // Returns the classes of all states if `states` is true, otherwise the classes of all transitions.
    static Registry& Listed(bool states);

    template <class T>
    static FSMNode* ConstructInstance(FiniteStateMachine& fsm, FSMIdentifier id, std::string_view json) {
        if constexpr (requires { typename T::JSONCtorArgs; }) {
            typename T::JSONCtorArgs arguments{};
            // Only code may rely on the default of `Compare`. A JSON text must contain it.
            if constexpr (requires { arguments.Compare; }) arguments.Compare.clear();
            if (const Result<> read = JSONRecord::ReadInto(arguments, json); !read)
                throw std::invalid_argument(read.error());
            // A class T can define CanConstruct(), which returns false while a state or transition named in the
            // arguments doesn't exist yet.
            if constexpr (requires { T::CanConstruct(fsm, arguments); })
                if (!T::CanConstruct(fsm, arguments)) return nullptr;
            return &fsm.Add<T>(id, std::as_const(arguments));
        } else {
            return &fsm.Add<T>(id);
        }
    }
};

}
