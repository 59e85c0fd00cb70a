#pragma once
#include "engine/base/Shape.h"
#include "engine/maths/Colour.h"

namespace engine {

// What goes in and out of members that are used by name: none, a flag, a number, a text, a member of an enumeration,
// a vector, rotation or colour, or a reference. Only a long text allocates.
class Value {
public:
    Value() = default;
    Value(const char* text) : Value(std::string(text)) {}
    Value(std::string_view text) : Value(std::string(text)) {}
    template <class T>
        requires(!std::is_same_v<T, Value> && !std::is_array_v<T>)
    Value(const T& value) {
        if constexpr (std::is_base_of_v<Tracked, T>) *this = Value(Ref(const_cast<T&>(value)));
        else if constexpr (std::is_pointer_v<T>) *this = Value(Ref(value));
        else Read(&value, ShapeOf<T>());
    }

    // Takes the value of a field; none from one of another kind. A text reuses this value's memory.
    void Read(const void* field, const Shape& shape);
    // Converts a text to a number, a float to an integer (halves to even), an integer to a float or an enumeration
    // and anything to a text. Where that fails it answers false and writes nothing.
    bool Write(void* field, const Shape& shape) const;
    // Whether the field holds just this value, without any conversion.
    bool Equals(const void* field, const Shape& shape) const;

    template <class T> std::optional<T> As() const {
        T value{};
        return Write(&value, ShapeOf<T>()) ? std::optional(std::move(value)) : std::nullopt;
    }
    std::string ToText() const;

    bool IsNone() const { return m_kind == Shape::Kind::Opaque; }
    Shape::Kind GetKind() const { return m_kind; }
    bool operator==(const Value&) const = default;

private:
    std::optional<std::int64_t> Integer() const;
    std::optional<double> Number() const;

    Shape::Kind m_kind = Shape::Kind::Opaque;
    std::uint8_t m_floatCount = 0;
    std::int64_t m_integer = 0; // also flags and enumerations
    double m_number = 0;
    std::array<float, 4> m_floats{};
    const Enumeration& (*m_enumeration)() = nullptr;
    Ref<Tracked> m_target;
    std::string m_text;
};

}
