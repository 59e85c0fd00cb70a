/*
 * Gives access by name to one value of a component, object or asset. The constructor looks the
 * name up once and keeps the binding, and reads give an empty value and writes are refused once
 * the owner is gone. Both ways of writing go through Store, which tells whether the value was
 * refused, already there or changed; only Write uses this to notify the component.
 */
#include "engine/scene/NamedMember.h"

namespace engine {

NamedMember::NamedMember(Tracked& owner, std::string_view name)
    : m_owner(owner), m_bound(FindMember(owner, name)), m_component(dynamic_cast<Component*>(&owner)) {
    if (m_bound || name != "active") return;
    if (Object* object = m_component ? &m_component->GetObject() : dynamic_cast<Object*>(&owner)) {
        m_bound = FindMember(*object, "SetActive");
        m_isActive = true;
    }
}

const Shape* NamedMember::GetShape() const {
    if (m_isActive) return &ShapeOf<bool>();
    return m_bound && m_bound.member->shape ? &m_bound.member->shape() : nullptr;
}

bool NamedMember::Read(Value& value) const {
    if (*this && m_bound.member->IsField()) {
        const Shape& shape = m_bound.member->shape();
        const void* field = m_bound.Field();
        if (value.Equals(field, shape)) return false;
        value.Read(field, shape);
        return true;
    }
    Value present;
    // This reads the object's own switch, the one that Store sets, so an object switched on below
    // a switched-off parent still reads as true.
    if (*this && m_isActive) present = static_cast<const Object*>(m_bound.part)->SwitchedOn();
    else if (*this && m_bound.member->IsReadable()) m_bound.Call({}, &present);
    if (present == value) return false;
    value = std::move(present);
    return true;
}

Value NamedMember::Read() const {
    Value value;
    Read(value);
    return value;
}

bool NamedMember::Write(const Value& value) const {
    const Written written = Store(value);
    // Store may run hooks that destroy the owner, so m_owner is tested again before m_component is
    // used.
    if (written == Written::Changed && m_component && m_owner && !m_isActive) m_component->NoteValuesWritten();
    return written != Written::Refused;
}

bool NamedMember::WriteQuietly(const Value& value) const { return Store(value) == Written::Changed; }

NamedMember::Written NamedMember::Store(const Value& value) const {
    if (!IsWritable()) return Written::Refused;

    // True if the member is Component::m_enabled, which is the first in Component's list of members.
    const bool isEnabled = m_component && m_bound.member == &Component::s_type.members.front();
    if (m_isActive || isEnabled) {
        const std::optional<bool> on = value.As<bool>();
        if (!on) return Written::Refused;
        if (Read() == value) return Written::Same;
        // Don't write the component's field m_enabled directly: only SetEnabled() calls hooks such as OnEnable.
        if (isEnabled) m_component->SetEnabled(*on);
        else static_cast<Object*>(m_bound.part)->SetActive(*on);
        return Written::Changed;
    }

    const Shape& shape = m_bound.member->shape();
    void* field = m_bound.Field();
    if (value.Equals(field, shape)) return Written::Same;
    // Equals was false, so a successful write of the same kind is a change. A value of another
    // kind may convert to what the field already held, so that case compares again after the
    // write.
    if (value.GetKind() == shape.kind) return value.Write(field, shape) ? Written::Changed : Written::Refused;
    const Value before = Read(); // the old value, to find out below whether the field has changed
    if (!value.Write(field, shape)) return Written::Refused;
    return before.Equals(field, shape) ? Written::Same : Written::Changed;
}

}
