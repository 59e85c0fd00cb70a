#pragma once
#include "engine/scene/Object.h"

namespace engine {

// Reads and writes a member of a component or asset by its name, for widgets and clips. If a component has no member
// "active", this name means the active flag of its object.
class NamedMember {
public:
    NamedMember() = default;
    NamedMember(Tracked& owner, std::string_view name);

    // True if the member was found and its owner still exists.
    explicit operator bool() const { return m_owner && m_bound; }
    Ref<Tracked> Owner() const { return m_owner; }
    // Returns the type of the member's value. Null if the member was not found or is a void function.
    const Shape* GetShape() const;
    bool IsWritable() const { return *this && (m_bound.member->IsField() || m_isActive); }

    // Stores the present value of the field in `value` or, for a member function, calls the function and stores its
    // result. Returns true if `value` has changed.
    bool Read(Value& value) const;
    Value Read() const;
    // Writes `value` to the field, and converts it if necessary. Calls the component's OnValuesWritten after a change.
    // Returns false if nothing could be written.
    bool Write(const Value& value) const;
    // Like Write, but doesn't call OnValuesWritten: the caller does so once, after several writes. Returns true if the
    // field's value has changed.
    bool WriteQuietly(const Value& value) const;

private:
    enum class Written { Refused, Same, Changed };
    Written Store(const Value& value) const;

    Ref<Tracked> m_owner;
    BoundMember m_bound;
    Component* m_component = nullptr; // m_owner as a component, or null if m_owner is an asset or object
    bool m_isActive = false;          // true if this NamedMember reads and writes the active flag of an Object
};

}
