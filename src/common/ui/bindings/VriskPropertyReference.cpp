/*
 * Turns a written reference into an owner and a member name, then reads or writes that member.
 * LoadAuthored splits the name, searches the objects for an owner and stores the pair. LookUp
 * later resolves the pair to a NamedMember, through which Set writes.
 */
#include "common/ui/bindings/VriskPropertyReference.h"
#include "engine/ui/Text.h"
#include <array>
#include <string_view>

namespace {

struct WrittenReference {
    Ref<Object> target;
    std::string name;

    DESCRIBE(WrittenReference, void, target, name)
};

// Gives the value that clears a member of this shape. For Floats, the four zeros must be enough to
// fill the shape.
Value Cleared(const Shape& shape) {
    using enum Shape::Kind;
    if (shape.kind == Bool) return false;
    if (shape.kind == Text || shape.kind == Reference) return {};
    if (shape.kind != Floats) return 0;
    Value zeros;
    zeros.Read(std::array<float, 4>().data(), shape);
    return zeros;
}

// Components are tried first, so a component that has its own member "active" is preferred to the
// object.
Ref<Tracked> OwnerOn(Object& object, const Type& type, std::string_view member) {
    for (Component* component : object.Components())
        if (component->GetType().IsA(type) && FindMember(*component, member)) return component;
    return member == "active" || member == "LocalScale" ? &object : nullptr;
}

}

void VriskPropertyReference::LookUp() { m_member = mTarget ? NamedMember(*mTarget, mName) : NamedMember(); }

bool VriskPropertyReference::Set(const Value& value) {
    // This call must come before the test of m_member, because it repeats the lookup if mTarget
    // has changed.
    const Shape* shape = GetPropertyType();
    if (!m_member || !shape) return false;
    return value.IsNone() ? Write(Cleared(*shape)) : Write(value);
}

bool VriskPropertyReference::Write(const Value& value) {
    if (m_member.IsWritable()) return m_member.Write(value);
    // A member that can't be written directly is set through a method: LocalScale would use
    // SetLocalScale.
    return FindMember(*mTarget, "Set" + mName).Call({&value, 1});
}

void LoadAuthored(VriskPropertyReference& reference, const Authored& data, Loader& loader) {
    reference = {};
    WrittenReference written{.name = data.text};
    const std::size_t mistakes = loader.Mistakes().size();
    if (!data.IsText()) loader.Load(written, data);
    if (written.name.empty() || loader.Mistakes().size() != mistakes) return;

    // The last point separates class and member. Without a point, a component of any class will
    // do.
    const std::size_t point = written.name.rfind('.');
    const bool namesClass = point != std::string::npos;
    const std::string member = written.name.substr(namesClass ? point + 1 : 0);
    const Type* type = namesClass ? Type::Find(written.name.substr(0, point)) : &Component::s_type;

    Ref<Object> object = written.target ? written.target : loader.Holder().As<Component>()->GetObject();
    for (; type && object; object = written.target ? nullptr : object->Parent()) {
        const Ref<Tracked> owner = OwnerOn(*object, *type, member);
        if (!owner || member.empty()) continue;
        // Write may use the member or its setter, so both must be reachable; otherwise the
        // reference stays empty.
        if (loader.MayReach(*owner, member, data) && loader.MayReach(*owner, "Set" + member, data))
            reference = {owner, member};
        return;
    }
    loader.Mistake(data, fmt::format("no member \"{}\" {}", written.name,
                                     written.target ? "on that object" : "on this object or above it"));
}
