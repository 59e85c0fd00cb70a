#pragma once
#include "core/Engine.h"

// One argument of a named event. Points to the sender's value, so don't keep it after the event.
// An event handler can receive the argument as another type:
// - a number as any number type that can hold the value
// - an integer as an enumeration, and an enumeration as an integer
// - a text as std::string or std::string_view
// - an object as a Ref, pointer or reference to any class or interface of the object
// If the types do not match, As() throws an exception.
class EventArgument {
public:
    template <class T>
        requires(!std::is_same_v<std::remove_cvref_t<T>, EventArgument>)
    explicit EventArgument(T&& value) {
        Hold(value);
    }

    bool IsNone() const { return m_kind == Kind::None; }
    std::string ToText() const;

    // Converts the argument to the type of a handler's parameter.
    template <class Parameter> decltype(auto) As() const;

private:
    enum class Kind : std::uint8_t { None, Bool, Integer, Float, Double, Enumeration, Text, Other };
    // The address of this variable identifies the type T.
    template <class T> static constexpr std::string_view typeName = CppName<T>();
    template <class T, template <class> class Template> static constexpr bool isA = false;
    template <class T, template <class> class Template> static constexpr bool isA<Template<T>, Template> = true;

    template <class T> void Hold(T& value);
    template <class T> T* Find() const;
    template <class T> T& Get() const;
    template <class T> T Number() const;
    std::optional<std::int64_t> Whole() const;
    [[noreturn]] void Refuse(std::string_view wanted) const;

    Kind m_kind = Kind::None;
    bool m_writable = false;
    const std::string_view* m_type = nullptr;
    const void* m_address = nullptr;

    std::int64_t m_integer = 0; // also holds bools and enumerations
    double m_real = 0;
    std::string_view m_text;
    const Enumeration& (*m_names)() = nullptr;
    // Only set if the event's argument is a Tracked object. The Ref becomes null if a handler destroys the object.
    std::optional<Ref<Tracked>> m_object;
};

using EventArguments = std::span<const EventArgument>;

template <class T> void EventArgument::Hold(T& value) {
    using Plain = std::remove_cv_t<T>;
    if constexpr (std::is_null_pointer_v<Plain> || std::is_same_v<Plain, std::nullopt_t>) {
        return;
    } else if constexpr (isA<Plain, Ref> || isA<Plain, std::optional> ||
                         (std::is_pointer_v<Plain> && !std::is_convertible_v<Plain, const char*>)) {
        if (value) Hold(*value);
    } else {
        m_kind = Kind::Other;
        m_type = &typeName<Plain>;
        m_address = &value;
        m_writable = !std::is_const_v<T>;
        if constexpr (std::is_integral_v<Plain> || std::is_enum_v<Plain>) {
            m_kind = std::is_enum_v<Plain>         ? Kind::Enumeration
                     : std::is_same_v<Plain, bool> ? Kind::Bool
                                                   : Kind::Integer;
            m_integer = std::int64_t(value);
            if constexpr (NamedEnumeration<Plain>) m_names = &EnumerationOf<Plain>;
        } else if constexpr (std::is_floating_point_v<Plain>) {
            m_kind = std::is_same_v<Plain, float> ? Kind::Float : Kind::Double;
            m_real = value;
        } else if constexpr (std::is_convertible_v<T&, std::string_view>) {
            if constexpr (std::is_pointer_v<Plain>) m_kind = value ? Kind::Text : Kind::None;
            else m_kind = Kind::Text;
            if (!IsNone()) m_text = value;
        } else if constexpr (std::is_polymorphic_v<Plain>) {
            if (auto* object = dynamic_cast<const Tracked*>(&value)) m_object = const_cast<Tracked*>(object);
        }
    }
}

template <class Parameter> decltype(auto) EventArgument::As() const {
    using Plain = std::remove_cvref_t<Parameter>;
    static_assert(!std::is_same_v<Plain, const char*>, "a handler takes a text as std::string or std::string_view");
    if constexpr (isA<Plain, Ref>) {
        return Plain(Find<std::remove_pointer_t<decltype(Plain().Get())>>());
    } else if constexpr (std::is_pointer_v<Plain>) {
        return Find<std::remove_pointer_t<Plain>>();
    } else if constexpr (isA<Plain, std::optional>) {
        return IsNone() ? Plain() : Plain(As<typename Plain::value_type>());
    } else if constexpr (std::is_lvalue_reference_v<Parameter> &&
                         !std::is_const_v<std::remove_reference_t<Parameter>>) {
        return Get<Plain>();
    } else if constexpr (std::is_arithmetic_v<Plain> || std::is_enum_v<Plain>) {
        return m_type == &typeName<Plain> ? Plain(*static_cast<const Plain*>(m_address)) : Number<Plain>();
    } else if constexpr (std::is_same_v<Plain, std::string> || std::is_same_v<Plain, std::string_view>) {
        if (m_kind != Kind::Text && !IsNone()) Refuse(typeName<Plain>);
        if constexpr (std::is_same_v<Parameter, const std::string&>) {
            // Passes an event's text to a handler with a `const std::string&` parameter. Copies the text only if the
            // sender passed another class than std::string.
            struct Text {
                operator const std::string&() const { return own ? *own : copy; }
                const std::string* own;
                std::string copy;
            };
            if (m_type == &typeName<Plain>) return Text{static_cast<const Plain*>(m_address), {}};
            return Text{nullptr, Plain(m_text)};
        } else {
            return Plain(m_text);
        }
    } else {
        return Get<const Plain>();
    }
}

template <class T> T* EventArgument::Find() const {
    using Plain = std::remove_const_t<T>;
    if (IsNone() || (m_object && !*m_object)) return nullptr;
    if (m_type == &typeName<Plain> && (std::is_const_v<T> || m_writable || m_object))
        return static_cast<T*>(const_cast<void*>(m_address));
    if constexpr (std::is_polymorphic_v<Plain>)
        if (T* object = m_object ? dynamic_cast<T*>(m_object->Get()) : nullptr) return object;
    Refuse(typeName<T>);
}

template <class T> T& EventArgument::Get() const {
    T* found = Find<T>();
    if (!found) Refuse(typeName<T>);
    return *found;
}

template <class T> T EventArgument::Number() const {
    if constexpr (std::is_floating_point_v<T>) {
        if (m_kind == Kind::Float || m_kind == Kind::Double) return T(m_real);
        if (m_kind == Kind::Integer) return T(m_integer);
    } else if constexpr (std::is_enum_v<T>) {
        if (m_kind == Kind::Integer) return T(Number<std::underlying_type_t<T>>());
    } else if constexpr (!std::is_same_v<T, bool>) {
        const std::optional<std::int64_t> whole = Whole();
        if (whole && std::int64_t(T(*whole)) == *whole && (std::is_signed_v<T> || *whole >= 0)) return T(*whole);
    }
    Refuse(typeName<T>);
}
