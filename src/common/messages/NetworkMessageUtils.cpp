/*
 * Copies a decoded message into a game object by walking the receiver's fields and looking up a
 * provider field for each by name. A matching pair becomes two Places, each a shape with the
 * address of a value, and Copy picks a rule by their shapes. It unwraps optionals, walks lists and
 * enters nested messages by calling the public function again. What remains is copied as a plain
 * value and converted if the types differ.
 */
#include "common/messages/NetworkMessageUtils.h"
#include "common/messages/MessageType.h"
#include "core/logging/ConditionalOutput.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Date.h"

class NetworkMessageUtilsLogger : public IConditionalLogger {};
static const LogCategory<NetworkMessageUtilsLogger> logCategory;

namespace {

// Refers to a value of any type.
struct Place {
    bool Is(Shape::Kind kind) const { return shape.kind == kind; }
    std::size_t Count() const { return shape.count(value); }
    Place Element(std::size_t index) const { return {shape.element(), shape.at(value, index)}; }

    const Shape& shape;
    void* value;
};

void Copy(Place to, Place from, const MessageType* nested);

// Numbers and other plain values match none of these cases and keep their old content without a
// log entry, so a reused receiver can still show data from an earlier message.
void CopyAbsence(Place to) {
    if (to.Is(Shape::Kind::Optional) || to.Is(Shape::Kind::List)) to.shape.reset(to.value, 0);
    else if (to.Is(Shape::Kind::Text)) static_cast<std::string*>(to.value)->clear();
    else if (to.Is(Shape::Kind::Record))
        QVOutput::LogError("Attempting to populate receiver {} with an empty provider.", to.shape.name);
}

// The reset comes first because it makes room for the elements. The smaller count bounds the loop,
// so a target that holds fewer elements takes just the first ones.
void CopyList(Place to, Place from, const MessageType* nested) {
    to.shape.reset(to.value, from.Count());
    for (std::size_t i = 0; i < std::min(to.Count(), from.Count()); ++i) Copy(to.Element(i), from.Element(i), nested);
}

// Sets a DateTime or a TimeSpan. Returns false if `to` has another type. A DateTime stays unchanged if `milliseconds`
// is not a valid date.
bool CopyMilliseconds(Place to, std::int64_t milliseconds) {
    if (&to.shape == &ShapeOf<DateTime>()) {
        DateTime& date = *static_cast<DateTime*>(to.value);
        date = DateTime::FromUnixMilliseconds(milliseconds).value_or(date);
        return true;
    }
    if (&to.shape != &ShapeOf<TimeSpan>()) return false;
    *static_cast<TimeSpan*>(to.value) = TimeSpan::FromMilliseconds(double(milliseconds));
    return true;
}

void CopyPlainValue(Place to, Place from) {
    if (&to.shape == &from.shape) return to.shape.copy(to.value, from.value);
    // This goes before the general conversion, so that an integer 1500 becomes a TimeSpan of 1.5
    // seconds.
    if (from.Is(Shape::Kind::Integer) && CopyMilliseconds(to, from.shape.ReadInteger(from.value))) return;
    Value value;
    value.Read(from.value, from.shape);
    if (!value.Write(to.value, to.shape)) QVOutput::LogError("Cannot copy {} into {}.", from.shape.name, to.shape.name);
}

void Copy(Place to, Place from, const MessageType* nested) {
    // The source is unwrapped before the target. In the other order, an empty source would leave
    // the target optional with a value in it.
    if (from.Is(Shape::Kind::Optional)) return from.Count() ? Copy(to, from.Element(0), nested) : CopyAbsence(to);
    if (to.Is(Shape::Kind::Optional)) {
        to.shape.reset(to.value, 1);
        return Copy(to.Element(0), from, nested);
    }
    if (from.Is(Shape::Kind::List) && to.Is(Shape::Kind::List)) return CopyList(to, from, nested);
    if (nested && from.Is(Shape::Kind::Opaque) && to.Is(Shape::Kind::Record))
        return NetworkMessageUtils::CopyNetworkDataToObjectInstance(to.shape.record(), to.value, *nested, from.value);
    CopyPlainValue(to, from);
}

}

void NetworkMessageUtils::CopyNetworkDataToObjectInstance(const Type& receiverType, void* receiver,
                                                          const MessageType& providerType, const void* provider) {
    receiverType.ForEachField(receiver, [&](const Member& member, void* value) {
        // A field m_syncTime looks up "syncTime". Without a match, the receiver's field stays as
        // it is and nothing is logged.
        const MessageField* field = providerType.FindField(member.name.substr(member.name.starts_with("m_") ? 2 : 0));
        if (field)
            Copy({member.shape(), value}, {*field->shape, const_cast<void*>(field->In(provider))}, field->nested);
    });
}
