/*
 * Keeps the tables of registered classes and answers questions about them: lookup by name,
 * subclasses, members, offered operations. Type objects enter themselves while static variables
 * are initialized, in no fixed order between source files, so each table is a local static that is
 * created at first use. Searches for a member or an operation begin at the class itself and then
 * climb to its base.
 */
#include "engine/base/Type.h"
#include "engine/text/Strings.h"
#include <algorithm>
#include <cxxabi.h>
#include <memory>
#include <unordered_map>

namespace engine {

static std::vector<const Type*>& Registered() {
    static std::vector<const Type*> types;
    return types;
}

// Registered types by their full names and by their short names.
static std::unordered_map<std::string_view, const Type*>& Named() {
    static std::unordered_map<std::string_view, const Type*> types;
    return types;
}

// For each class with the macro DOWNLOADABLE: the functions that downloaded bundles may call, for example when a button
// is clicked.
static std::unordered_map<const Type*, std::vector<std::string>>& Offered() {
    static std::unordered_map<const Type*, std::vector<std::string>> operations;
    return operations;
}

void Type::Register() {
    // Inserting at the upper bound keeps the list sorted by name, as All() promises.
    Registered().insert(std::ranges::upper_bound(Registered(), name, {}, &Type::name), this);
    // Overwrite an existing entry, which can only be the short name of another class. For example, "Gate" may stand for
    // the class Shop.Gate until the class Gate is registered.
    Named()[name] = this;
    // Keeps an existing entry, so a short name never displaces a full name, and the first of two
    // classes with the same short name wins. The keys are views into `name`, which must therefore
    // stay unchanged.
    Named().try_emplace(ShortName(), this);
}

std::span<const Type* const> Type::All() { return Registered(); }

const Type* Type::Find(std::string_view name) {
    const auto found = Named().find(name);
    return found == Named().end() ? nullptr : found->second;
}

std::vector<const Type*> Type::Subclasses() const {
    std::vector<const Type*> found;
    for (const Type* type : Registered())
        if (type != this && type->IsA(*this)) found.push_back(type);
    return found;
}

// Looks for the last dot before any template arguments: "Shop.Box<Game.Item>" gives
// "Box<Game.Item>". Without a dot, npos + 1 wraps to 0 and the whole name is returned.
std::string_view Type::ShortName() const { return std::string_view(name).substr(name.rfind('.', name.find('<')) + 1); }

BoundMember Type::FindMember(std::string_view memberName, void* object) const {
    for (const Member& member : members)
        if (member.name == memberName) return {&member, object};
    // A second pass, so that an exact name wins over one with "m_" in the same class.
    for (const Member& member : members)
        if (member.name.starts_with("m_") && member.name.substr(2) == memberName) return {&member, object};
    // The base part may lie at another address within the object, so convert the pointer before
    // climbing.
    return base ? base->FindMember(memberName, toBase(object)) : BoundMember();
}

void Type::CopyFields(void* to, const void* from) const {
    // The accessors take only non-const pointers.
    void* source = const_cast<void*>(from);
    if (base) base->CopyFields(toBase(to), toBase(source));
    for (const Member& member : members)
        if (member.IsField()) member.shape().copy(member.field(to), member.field(source));
}

bool Type::Offer(std::string_view operations) const {
    // An empty list still creates an entry, which is all that IsDownloadable() checks.
    Offered()[this] = Split(ReplaceAll(operations, " ", ""), ',', EmptyParts::Drop);
    return true;
}

bool Type::IsDownloadable() const { return Offered().contains(this); }

bool Type::Offers(std::string_view operation) const {
    const auto own = Offered().find(this);
    if (own != Offered().end() && std::ranges::count(own->second, operation) > 0) return true;
    return base && base->Offers(operation);
}

std::string DottedName(std::string_view cppName) {
    return ReplaceAll(ReplaceAll(ReplaceAll(cppName, "(anonymous namespace)::", ""), "engine::", ""), "::", ".");
}

std::string FullNameOf(const std::type_info& type) {
    // __cxa_demangle allocates with malloc, hence std::free. It returns null on failure, and then
    // the mangled name is used.
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                           &std::free);
    return DottedName(name ? name.get() : type.name());
}

void* DescribedPart(Tracked& object) { return dynamic_cast<void*>(&object); }

BoundMember FindMember(Tracked& object, std::string_view name) {
    const Type* type = object.DescribedType();
    return type ? type->FindMember(name, DescribedPart(object)) : BoundMember();
}

void ForEachReference(void* field, const Shape& shape, const std::function<void(void*, const Shape&)>& visit) {
    using enum Shape::Kind;
    if (shape.kind == Reference) return visit(field, shape);
    if (shape.kind == Record)
        return shape.record().ForEachField(
            field, [&](const Member& member, void* part) { ForEachReference(part, member.shape(), visit); });
    if (shape.kind != List && shape.kind != Optional) return;

    const Shape& element = shape.element();
    // Skips lists of plain values without visiting their elements. A list of lists passes, because
    // its element shape has an `element` of its own.
    if (element.kind != Reference && element.kind != Record && !element.element) return;
    // The count is read once, so `visit` must not resize the list.
    for (std::size_t i = 0, count = shape.count(field); i < count; ++i)
        ForEachReference(shape.at(field, i), element, visit);
}

}
