#pragma once
#include "engine/base/Enumeration.h"
#include "engine/base/Tracked.h"
#include "engine/maths/Vector.h"
#include <array>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class Curve;
class Loader;
class Value;
struct Authored;
struct Colour;
struct Rect;

// Describes the C++ type of a field, so that fields of any type can be loaded, copied, saved and bound in the same way.
// Unsupported types, such as std::map, are `Opaque`: their fields can only be copied.
// A type can have its own form in the content files. For this, declare a function beside the type:
//   void LoadAuthored(Curve& value, const Authored& data, Loader& loader);
struct Shape {
    enum class Kind : std::uint8_t {
        Bool,
        Integer,
        Float,
        Double,
        Text,
        Enumeration,
        Floats, // a vector, colour or rectangle
        Rotation,
        Record,
        List,
        Optional,
        Reference,
        Opaque
    };

    // Reads an integer or enumeration of any width.
    std::int64_t ReadInteger(const void* field) const;
    void WriteInteger(void* field, std::int64_t value) const;
    // Returns whether a field of this type can hold the integer. An enumeration can only hold the values of its
    // members.
    bool Fits(std::int64_t value) const;

    Kind kind = Kind::Opaque;
    bool isSigned = false;
    std::uint32_t size = 0;
    std::string_view name; // of the C++ type
    void (*copy)(void* to, const void* from) = nullptr;
    void (*clear)(void* field) = nullptr; // sets the default value; null if a type has none
    void (*load)(void* field, const Authored& data, Loader& loader) = nullptr;

    std::string_view keys; // for the kind Floats, one letter for each float: "xyz", "rgba"
    // returns the names and values of an enum; null if the enum is not declared with ENUMERATION
    const engine::Enumeration& (*enumeration)() = nullptr;
    const Type& (*record)() = nullptr;

    // For the kinds List and Optional: the shape of the elements.
    const Shape& (*element)() = nullptr;
    std::size_t (*count)(const void* field) = nullptr;
    // Replaces all elements by `count` new ones. Does nothing to a std::array.
    void (*reset)(void* field, std::size_t count) = nullptr;
    void* (*at)(void* field, std::size_t index) = nullptr;

    // Returns the object that a Reference field refers to.
    Tracked* (*target)(const void* field) = nullptr;
    // Sets a Reference field. If `target` is of another class, clears the field and returns false.
    bool (*setTarget)(void* field, Tracked* target) = nullptr;
    std::string_view targetName;
};

// Returns the name of a type, such as "Quovell::Spline".
template <class T> constexpr std::string_view CppName() {
    constexpr std::string_view function = __PRETTY_FUNCTION__; // "... [T = Door]"
    constexpr std::size_t start = function.find("T = ") + 4;
    return function.substr(start, function.size() - 1 - start);
}

template <class T>
concept Described = requires { typename T::DescribedClass; };
template <Described T> const Type& TypeOf();
template <class T> const Shape& ShapeOf();

// A colour is written as "#RRGGBB", or with three or four numbers from 0 to 1.
void LoadAuthored(Colour& value, const Authored& data, Loader& loader);
// A curve is written as a list of keys [time, value, in-slope, out-slope]. Without the slopes, the curve is smooth.
// Other forms are:
//   { constant: 1 }   { line: [t0, v0, t1, v1] }   { ease: [t0, v0, t1, v1] }
void LoadAuthored(Curve& value, const Authored& data, Loader& loader);

namespace detail {

template <class T> constexpr std::string_view floatKeys = "";
template <> inline constexpr std::string_view floatKeys<Vector2> = "xy";
template <> inline constexpr std::string_view floatKeys<Vector3> = "xyz";
template <> inline constexpr std::string_view floatKeys<Vector4> = "xyzw";
template <> inline constexpr std::string_view floatKeys<Colour> = "rgba";
template <> inline constexpr std::string_view floatKeys<Rect> = "xywh";

template <class T> T& As(void* field) { return *static_cast<T*>(field); }
template <class T> const T& As(const void* field) { return *static_cast<const T*>(field); }

template <class T> constexpr void Describe(Shape& shape, T*) {
    using enum Shape::Kind;
    if constexpr (std::is_same_v<T, bool>) shape.kind = Bool;
    else if constexpr (std::is_same_v<T, float>) shape.kind = Float;
    else if constexpr (std::is_same_v<T, double>) shape.kind = Double;
    else if constexpr (std::is_same_v<T, std::string>) shape.kind = Text;
    else if constexpr (std::is_same_v<T, Quaternion>) shape.kind = Rotation;
    else if constexpr (std::is_integral_v<T>) {
        shape.kind = Integer;
        shape.isSigned = std::is_signed_v<T>;
    } else if constexpr (std::is_enum_v<T>) {
        shape.kind = Enumeration;
        shape.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
        if constexpr (NamedEnumeration<T>) shape.enumeration = &EnumerationOf<T>;
    } else if constexpr (!floatKeys<T>.empty()) {
        shape.kind = Floats;
        shape.keys = floatKeys<T>;
    } else if constexpr (Described<T>) {
        shape.kind = Record;
        shape.record = &TypeOf<T>;
    }
}
template <class T> constexpr void Describe(Shape& shape, Ref<T>*) {
    shape.kind = Shape::Kind::Reference;
    shape.targetName = CppName<T>();
    shape.target = [](const void* field) {
        return const_cast<Tracked*>(dynamic_cast<const Tracked*>(As<Ref<T>>(field).Get()));
    };
    shape.setTarget = [](void* field, Tracked* target) {
        return (As<Ref<T>>(field) = dynamic_cast<T*>(target)) || !target;
    };
}
template <class T> constexpr void Describe(Shape& shape, std::vector<T>*) {
    static_assert(!std::is_same_v<T, bool>,
                  "std::vector<bool> has no elements to point at: use a list of std::uint8_t");
    shape.kind = Shape::Kind::List;
    shape.element = &ShapeOf<T>;
    shape.count = [](const void* field) { return As<std::vector<T>>(field).size(); };
    shape.reset = [](void* field, std::size_t count) { As<std::vector<T>>(field) = std::vector<T>(count); };
    shape.at = [](void* field, std::size_t index) -> void* { return &As<std::vector<T>>(field)[index]; };
}
template <class T, std::size_t length> constexpr void Describe(Shape& shape, std::array<T, length>*) {
    shape.kind = Shape::Kind::List;
    shape.element = &ShapeOf<T>;
    shape.count = [](const void*) { return length; };
    shape.reset = [](void*, std::size_t) {};
    shape.at = [](void* field, std::size_t index) -> void* { return &As<std::array<T, length>>(field)[index]; };
}
template <class T> constexpr void Describe(Shape& shape, std::optional<T>*) {
    shape.kind = Shape::Kind::Optional;
    shape.element = &ShapeOf<T>;
    shape.count = [](const void* field) { return std::size_t(As<std::optional<T>>(field).has_value()); };
    shape.reset = [](void* field, std::size_t count) {
        if (count) As<std::optional<T>>(field) = T();
        else As<std::optional<T>>(field).reset();
    };
    shape.at = [](void* field, std::size_t) -> void* { return &*As<std::optional<T>>(field); };
}

template <class T> constexpr Shape MakeShape() {
    Shape shape{.size = sizeof(T), .name = CppName<T>()};
    shape.copy = [](void* to, const void* from) { As<T>(to) = As<T>(from); };
    if constexpr (std::is_default_constructible_v<T>) shape.clear = [](void* field) { As<T>(field) = T(); };
    if constexpr (requires(T& value, const Authored& data, Loader& loader) { LoadAuthored(value, data, loader); })
        shape.load = [](void* field, const Authored& data, Loader& loader) {
            LoadAuthored(As<T>(field), data, loader);
        };
    Describe(shape, static_cast<T*>(nullptr));
    return shape;
}

}

// Returns the only Shape of type T, so types can be compared by the address of their Shape.
template <class T> const Shape& ShapeOf() {
    static constexpr Shape shape = detail::MakeShape<T>();
    return shape;
}

}
