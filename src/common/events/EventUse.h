#pragma once
#include "core/Engine.h"
#include <source_location>

// One place in the code that raises an event or listens to it. The argument types are written as in docs/events.md.
struct EventUse {
    enum Role { Raising, Listening };

    Role role;
    std::string_view name;
    std::span<const std::string_view> arguments;
    std::source_location where;
    std::string_view rank; // the name of the listener's Priority

    // Names a type as docs/events.md does. Ref<Object>, Object* and Object& have the same name, and so have all integer
    // types.
    template <class Written, class T = std::decay_t<Written>> static consteval std::string_view TypeName() {
        if constexpr (std::is_null_pointer_v<T> || std::is_same_v<T, std::nullopt_t>) return "none";
        else if constexpr (std::is_same_v<T, bool>) return "bool";
        else if constexpr (std::is_integral_v<T>) return "int";
        else if constexpr (std::is_floating_point_v<T>) return "float";
        else if constexpr (std::is_same_v<T, Vector3>) return "Vector3";
        else if constexpr (std::is_convertible_v<T, std::string_view>) return "text";
        else if constexpr (std::is_pointer_v<T>) return TypeName<std::remove_pointer_t<T>>();
        else return NameOfHeld(static_cast<T*>(nullptr));
    }
    template <class T> static consteval std::string_view NameOfHeld(T*) { return CppName<T>(); }
    template <class T> static consteval std::string_view NameOfHeld(Ref<T>*) { return TypeName<T>(); }
    template <class T> static consteval std::string_view NameOfHeld(std::optional<T>*) { return TypeName<T>(); }
    template <class T> static consteval std::string_view NameOfHeld(std::shared_ptr<T>*) { return TypeName<T>(); }

    template <class... Types>
    static constexpr std::array<std::string_view, sizeof...(Types)> types{TypeName<Types>()...};
    template <class Class, class Answer, class... Parameters>
    static std::span<const std::string_view> ParametersOf(Answer (Class::*)(Parameters...)) {
        return types<Parameters...>;
    }
    template <class Class, class Answer, class... Parameters>
    static std::span<const std::string_view> ParametersOf(Answer (Class::*)(Parameters...) const) {
        return types<Parameters...>;
    }
};
