#pragma once
#include "core/Engine.h"
#include "engine/scene/NamedMember.h"
#include <string>

// Reads and writes a member of a component by its name. Content files can contain:
//   rings                                        the member `rings` of a component
//   Text.text                                    the member `text` of a Text component
//   active, LocalScale                           members of the object itself
//   { target: ./Panel/Title, name: Text.text }   a member on the object ./Panel/Title
// Without a target, the object that contains the reference is searched first, and then its parents.
class VriskPropertyReference {
public:
    VriskPropertyReference() = default;
    VriskPropertyReference(Ref<Tracked> target, std::string name) : mTarget(target), mName(std::move(name)) {}

    Ref<Tracked> Target() const { return mTarget; }
    const std::string& Name() const { return mName; }
    bool IsValid() const { return mTarget && !mName.empty(); }
    // Returns null if the member doesn't exist.
    const Shape* GetPropertyType() { return Cache().GetShape(); }

    // Returns an empty Value if reading fails.
    Value Get() { return Cache().Read(); }
    // Returns true if `value` has changed.
    bool Refresh(Value& value) { return Cache().Read(value); }
    // An empty Value clears the member. Returns false if writing fails.
    bool Set(const Value& value);

    bool operator==(const VriskPropertyReference& other) const {
        return mTarget == other.mTarget && mName == other.mName;
    }

private:
    // Searches for the member again only if mTarget has changed since the last call.
    const NamedMember& Cache() {
        if (m_member.Owner() != mTarget) LookUp();
        return m_member;
    }
    void LookUp();
    bool Write(const Value& value);

    Ref<Tracked> mTarget;
    std::string mName;
    NamedMember m_member;

    DESCRIBE(VriskPropertyReference, void, mTarget, mName)
};

void LoadAuthored(VriskPropertyReference& reference, const Authored& data, Loader& loader);
