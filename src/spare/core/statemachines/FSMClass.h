#pragma once
#include "core/json/JSONRecord.h"
#include "spare/core/statemachines/FiniteStateMachine.h"

// Lets definition files name a state or transition by its short class name. It stands in the class's source file.
#define REGISTER_FSM_CLASS(Class) const ::Quovell::FSMClass registered##Class(static_cast<Class*>(nullptr))

namespace Quovell {

// The base of a state or transition that is built from a record of arguments, and written back as one.
// One that refers to others by name also has `static bool CanConstruct(const FiniteStateMachine&, const
// JSONCtorArgs&)`.
template <std::derived_from<FSMNode> Node, Described Arguments> class WithCtorArgs : public Node {
public:
    using JSONCtorArgs = Arguments;

    WithCtorArgs(FiniteStateMachine& fsm, FSMIdentifier id, const Arguments& arguments)
        : Node(fsm, id), m_arguments(arguments) {}
    std::string SerialiseRuntimeToJSON() const override { return JSONRecord::Write(m_arguments); }

protected:
    Arguments m_arguments;
};

// The variable that arguments name by "Name", "Node" and "FSM".
inline FSMVarName VariableIn(const auto& arguments) { return {arguments.Name, arguments.Node, arguments.FSM}; }

// A class that definition files can name.
struct FSMClass {
    using Registry = std::map<std::string, const FSMClass*, std::less<>>;
    static const Registry& States() { return Listed(true); }
    static const Registry& Transitions() { return Listed(false); }
    static std::string ShortName(const std::type_info& type);

    template <class T> explicit FSMClass(T*) : constructInstance(&ConstructInstance<T>) {
        if constexpr (requires { typename T::JSONCtorArgs; }) jsonCtorArgsType = &TypeOf<typename T::JSONCtorArgs>;
        Listed(std::derived_from<T, FSMState>)[ShortName(typeid(T))] = this;
    }

    // None while something that it refers to is missing. Arguments that can't be used throw.
    FSMNode* (*constructInstance)(FiniteStateMachine& fsm, FSMIdentifier id, std::string_view jsonCtorArgs);
    const Type& (*jsonCtorArgsType)() = nullptr;

private:
    static Registry& Listed(bool states); // filled before the program begins

    template <class T>
    static FSMNode* ConstructInstance(FiniteStateMachine& fsm, FSMIdentifier id, std::string_view json) {
        if constexpr (requires { typename T::JSONCtorArgs; }) {
            const auto arguments = JSONRecord::Read<typename T::JSONCtorArgs>(json);
            if (!arguments) throw std::invalid_argument(arguments.error());
            if constexpr (requires { T::CanConstruct(fsm, *arguments); })
                if (!T::CanConstruct(fsm, *arguments)) return nullptr;
            return &fsm.Add<T>(id, *arguments);
        } else {
            return &fsm.Add<T>(id);
        }
    }
};

}
