/*
 * Carries a single field value between fields whose types may differ. Read() copies a field and
 * records its kind, which decides which of the members are meaningful. Write() converts the value
 * to the kind of the target field through Integer(), Number() or ToText(), and returns false if
 * that is impossible. Equals() compares without any conversion.
 */
#include "engine/base/Value.h"
#include "engine/base/Asset.h"
#include "engine/text/Numbers.h"
#include <cstring>
#include <fmt/format.h>

namespace engine {

using Kind = Shape::Kind;

void Value::Read(const void* field, const Shape& shape) {
    // Rescues the string's buffer from the reset below, so that repeated reads can reuse its
    // memory. It must be cleared, because ToText() returns m_text for an Opaque value.
    std::string text = std::move(m_text);
    text.clear();
    *this = Value();
    m_text = std::move(text);

    switch (m_kind = shape.kind) {
    case Kind::Bool: m_integer = detail::As<bool>(field); break;
    case Kind::Enumeration: m_enumeration = shape.enumeration; [[fallthrough]];
    case Kind::Integer: m_integer = shape.ReadInteger(field); break;
    case Kind::Float: m_number = detail::As<float>(field); break;
    case Kind::Double: m_number = detail::As<double>(field); break;
    case Kind::Text: m_text = detail::As<std::string>(field); break;
    case Kind::Floats:
    case Kind::Rotation:
        // The number of floats follows from the size: 12 bytes give 3. The field must not be
        // larger than m_floats.
        m_floatCount = shape.size / sizeof(float);
        std::memcpy(m_floats.data(), field, shape.size);
        break;
    case Kind::Reference: m_target = shape.target(field); break;
    default: m_kind = Kind::Opaque;
    }
}

bool Value::Write(void* field, const Shape& shape) const {
    // Writes only if there is a value, so a failed conversion leaves the field unchanged.
    const auto store = [field]<class T>(std::type_identity<T>, const auto& value) {
        if (value) detail::As<T>(field) = T(*value);
        return bool(value);
    };
    switch (shape.kind) {
    case Kind::Bool:
        // Only a Bool is accepted; numbers and text are not converted.
        return store(std::type_identity<bool>(), m_kind == Kind::Bool ? std::optional(m_integer) : std::nullopt);
    case Kind::Float: {
        const std::optional<double> number = Number();
        // Checks after narrowing, because 1e39 is finite as a double but becomes infinity as a
        // float. Double fields below have no such check.
        return number && std::isfinite(float(*number)) && store(std::type_identity<float>(), number);
    }
    case Kind::Double: return store(std::type_identity<double>(), Number());
    case Kind::Integer:
    case Kind::Enumeration: {
        const std::optional<std::int64_t> integer = Integer();
        if (!integer || !shape.Fits(*integer)) return false;
        shape.WriteInteger(field, *integer);
        return true;
    }
    case Kind::Text:
        if (m_kind == Kind::Text) detail::As<std::string>(field) = m_text;
        else detail::As<std::string>(field) = ToText();
        return true;
    case Kind::Floats:
    case Kind::Rotation:
        // Floats and Rotation are not interchangeable, even if their sizes match.
        if (m_kind != shape.kind || m_floatCount * sizeof(float) != shape.size) return false;
        std::memcpy(field, m_floats.data(), shape.size);
        return true;
    case Kind::Reference: {
        if (m_kind != Kind::Reference && !IsNone()) return false;
        Tracked* former = shape.target(field);
        if (shape.setTarget(field, m_target.Get())) return true;
        // Puts the former target back, so that a refused object doesn't leave the field changed.
        shape.setTarget(field, former);
        return false;
    }
    default: return false;
    }
}

bool Value::Equals(const void* field, const Shape& shape) const {
    // An Integer 1 therefore differs from a Float 1.0.
    if (shape.kind != m_kind) return false;
    switch (m_kind) {
    case Kind::Bool: return m_integer == detail::As<bool>(field);
    case Kind::Integer:
    case Kind::Enumeration: return m_integer == shape.ReadInteger(field);
    case Kind::Float: return m_number == detail::As<float>(field);
    case Kind::Double: return m_number == detail::As<double>(field);
    case Kind::Text: return m_text == detail::As<std::string>(field);
    case Kind::Floats:
    case Kind::Rotation:
        // Compares bits, so 0.0 and -0.0 differ here, while the == for single floats treats them
        // as equal.
        return m_floatCount * sizeof(float) == shape.size && !std::memcmp(field, m_floats.data(), shape.size);
    case Kind::Reference: return m_target.Get() == shape.target(field);
    default: return true;
    }
}

std::string Value::ToText() const {
    switch (m_kind) {
    case Kind::Bool: return engine::ToText(m_integer != 0);
    case Kind::Integer: return engine::ToText(m_integer);
    case Kind::Enumeration: return m_enumeration ? m_enumeration().ToText(int(m_integer)) : engine::ToText(m_integer);
    // Narrows back to float, so that the text is made from the original number and not from its
    // widened form.
    case Kind::Float: return engine::ToText(float(m_number));
    case Kind::Double: return engine::ToText(m_number);
    case Kind::Floats:
    case Kind::Rotation: return fmt::format("({})", fmt::join(std::span(m_floats).first(m_floatCount), ", "));
    case Kind::Reference:
        if (const Ref<Asset> asset = m_target.As<Asset>()) return asset->ToText();
        // typeid looks at the object itself, so this names its actual class, not Tracked.
        if (const Tracked* target = m_target.Get()) return FullNameOf(typeid(*target));
        return "";
    default: return m_text;
    }
}

std::optional<std::int64_t> Value::Integer() const {
    // Integers are returned directly, because the detour through double in Number() would lose
    // digits above 2^53: 9007199254740993 would become 9007199254740992.
    if (m_kind == Kind::Integer || m_kind == Kind::Enumeration) return m_integer;
    if (m_kind == Kind::Text) return ParseNumber<std::int64_t>(m_text);
    const std::optional<double> number = Number();
    // Infinity and NaN have no integer, so they are refused before rounding.
    return number && std::isfinite(*number) ? std::optional(RoundToInt<std::int64_t>(*number)) : std::nullopt;
}

std::optional<double> Value::Number() const {
    if (m_kind == Kind::Float || m_kind == Kind::Double) return m_number;
    if (m_kind == Kind::Integer) return double(m_integer);
    // Bool and Enumeration end up here without a number, so neither can be written to a Float or
    // Double field.
    return m_kind == Kind::Text ? ParseNumber<double>(m_text) : std::nullopt;
}

}
