/*
 * Turns an event's argument into text for messages and checks whether its number is whole. Number
 * relies on Whole for conversions to integers, and Refuse uses ToText to describe the value that
 * did not fit.
 */
#include "common/events/EventArgument.h"
#include "engine/text/Numbers.h"

static std::string NameOfObject(const Tracked& object) {
    if (const auto* sceneObject = dynamic_cast<const Object*>(&object)) return sceneObject->Name();
    if (const auto* component = dynamic_cast<const Component*>(&object)) return component->Name();
    if (const auto* asset = dynamic_cast<const Asset*>(&object)) return asset->Name();
    return FullNameOf(typeid(object));
}

std::string EventArgument::ToText() const {
    // Tested before the kind, because the object may have been destroyed since the event was sent.
    // Its Ref is then null and m_address must not be read.
    if (m_object) return *m_object ? NameOfObject(**m_object) : "none";
    switch (m_kind) {
    case Kind::None: return "none";
    case Kind::Bool: return m_integer ? "true" : "false";
    case Kind::Integer:
    case Kind::Enumeration: return m_names ? m_names().ToText(int(m_integer)) : std::to_string(m_integer);
    case Kind::Float: return engine::ToText(float(m_real));
    case Kind::Double: return engine::ToText(m_real);
    case Kind::Text: return std::string(m_text);
    case Kind::Other: break;
    }
    if (m_type != &typeName<Vector3>) return DottedName(*m_type);
    const Vector3& point = Get<const Vector3>();
    return fmt::format("({}, {}, {})", point.x, point.y, point.z);
}

std::optional<std::int64_t> EventArgument::Whole() const {
    if (m_kind == Kind::Integer || m_kind == Kind::Enumeration) return m_integer;
    const bool isReal = m_kind == Kind::Float || m_kind == Kind::Double;
    // Accepts 3.0 but not 2.5. The bound of 2 to the power of 63 keeps the cast within range and
    // also rejects infinity.
    if (isReal && std::trunc(m_real) == m_real && std::abs(m_real) < 0x1p63) return std::int64_t(m_real);
    return std::nullopt;
}

void EventArgument::Refuse(std::string_view wanted) const {
    throw std::invalid_argument(fmt::format("an event's handler takes {}, but was given {} ({})", wanted, ToText(),
                                            m_type ? *m_type : "no type"));
}
