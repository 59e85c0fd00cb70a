#include "common/ui/bindings/VriskPropertyBinding.h"
#include "content/Check.h"

namespace content {
namespace {

using enum Shape::Kind;

// Returns the type of the values that the property accepts. Returns null if the property is read-only.
const Shape* WrittenShape(const VriskPropertyReference& reference) {
    if (const NamedMember member(*reference.Target(), reference.Name()); member.IsWritable()) return member.GetShape();
    const BoundMember setter = FindMember(*reference.Target(), "Set" + reference.Name());
    return setter && setter.member->parameters.size() == 1 ? &setter.member->parameters[0]() : nullptr;
}

// True if every value of type `from` can be converted to type `to`. False from text to number, because not every text
// is a number.
bool Converts(const Shape& from, const Shape& to) {
    const auto isNumber = [](const Shape& shape) {
        return shape.kind == Integer || shape.kind == Float || shape.kind == Double || shape.kind == Enumeration;
    };
    if (from.kind == Record || from.kind == List || from.kind == Opaque) return false;
    if (to.kind == Text || (isNumber(from) && isNumber(to))) return true;
    return from.kind == to.kind && (from.kind != Floats || from.size == to.size);
}

const Check bindingsFit(+[](const VriskPropertyBinding& binding, Findings& findings) {
    const VriskPropertyReference &source = binding.Source(), &target = binding.Target();
    if (!source.IsValid() || !target.IsValid()) return; // nothing to check: game code connects this binding
    const Shape *from = NamedMember(*source.Target(), source.Name()).GetShape(), *to = WrittenShape(target);
    if (!from) findings.Mistake("source", fmt::format("{} has no value to read", source.Name()));
    else if (!to) findings.Mistake("target", fmt::format("{} can't be written", target.Name()));
    else if (!Converts(*from, *to))
        findings.Mistake("target", fmt::format("the value of {} does not fit {}", source.Name(), target.Name()));
});

}
}
