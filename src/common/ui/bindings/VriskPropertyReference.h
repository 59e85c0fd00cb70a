#pragma once
#include "core/Engine.h"
#include "engine/scene/NamedMember.h"

#include <string>

// Names a member of a component, and reads or writes it: a field, a property (Speed with SetSpeed), or "active" and
// "LocalScale" of the component's object. The member is looked up once.
// Authored as `rings` or `Text.text`, which mean the nearest such member at or above the holder, or with the object
// that has it: { target: ./Panel/Title, name: Text.text }.
class VriskPropertyReference {
public:
    VriskPropertyReference() = default;
    VriskPropertyReference(Ref<Tracked> target, std::string name) : mTarget(target), mName(std::move(name)) {}

    Ref<Tracked> Target() const { return mTarget; }
    const std::string& Name() const { return mName; }
    bool IsValid() const { return mTarget && !mName.empty(); }
    // The shape of the member; none if there is no such member.
    const Shape* GetPropertyType() { return Cache().GetShape(); }

    // None if it cannot be read.
    Value Get() { return Cache().Read(); }
    // Brings `value` up to date and answers whether it has changed.
    bool Refresh(Value& value) { return Cache().Read(value); }
    // What does not convert to the member's type changes nothing; none clears the member. True if it was written.
    bool Set(const Value& value);

    bool operator==(const VriskPropertyReference& other) const {
        return mTarget == other.mTarget && mName == other.mName;
    }

private:
    // A copy takes the cache along but points at a copy of the target, hence the comparison.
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
