#pragma once
#include "engine/scene/Object.h"

namespace engine {

// A described member of a component or asset, looked up once by its name: what widgets and clips read and write.
// "active" is the own flag of the component's object, if the component has no such member.
class NamedMember {
public:
    NamedMember() = default;
    NamedMember(Tracked& owner, std::string_view name);

    explicit operator bool() const { return m_owner && m_bound; } // it was found, and its owner lives
    Ref<Tracked> Owner() const { return m_owner; }
    const Shape* GetShape() const; // none for an operation without an answer
    bool IsWritable() const { return *this && (m_bound.member->IsField() || m_isActive); }

    // Brings `value` up to date and answers whether it has changed.
    bool Read(Value& value) const;
    Value Read() const;
    // Converts as Value does; a failed conversion writes nothing and answers false. A component hears of a change.
    bool Write(const Value& value) const;
    // For whoever writes several and then calls NoteValuesWritten. True if the value has changed.
    bool WriteQuietly(const Value& value) const;

private:
    enum class Written { Refused, Same, Changed };
    Written Store(const Value& value) const;

    Ref<Tracked> m_owner;
    BoundMember m_bound;
    Component* m_component = nullptr; // the owner, if it is one
    bool m_isActive = false;          // then the bound member is the object's SetActive
};

}
