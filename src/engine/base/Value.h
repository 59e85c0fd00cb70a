#pragma once
#include "engine/base/Shape.h"
#include "engine/maths/Colour.h"

namespace engine {

// A value whose type is known only at run time: a flag, number, text, member of an enumeration, vector, rotation,
// colour or reference, or nothing.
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

    // Copies a field's value into this Value. If the field has a type that a Value can't hold, such as a list, this
    // Value becomes empty: IsNone() returns true.
    void Read(const void* field, const Shape& shape);
    // Writes this value to a field, and converts it to the field's type if necessary. If that is impossible, writes
    // nothing and returns false.
    bool Write(void* field, const Shape& shape) const;
    // Returns whether the field's value equals this Value. The types must be the same too: the number 1 doesn't equal
    // the text "1".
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
    std::int64_t m_integer = 0; // also holds flags and enumerations
    double m_number = 0;
    std::array<float, 4> m_floats{};
    const Enumeration& (*m_enumeration)() = nullptr;
    Ref<Tracked> m_target;
    std::string m_text;
};

}
