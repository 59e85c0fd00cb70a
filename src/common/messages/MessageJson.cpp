/*
 * Converts messages to JSON trees and back by walking the fields of their MessageType, where the
 * Shape of a value decides which JSON node it becomes. WriteMessage and WriteValue call each other
 * for nested messages, and so do ReadMessage and ReadValue. While reading, a field of the wrong
 * kind only makes ReadValue return false, but a bad list element or an unknown message id throws
 * std::invalid_argument. EncodeJson and JsonInto turn that exception into a Failure.
 */
#include "common/messages/MessageJson.h"
#include "common/messages/MessageType.h"
#include <fmt/format.h>
#include <stdexcept>

using namespace engine;
using namespace Quovell;

namespace {

// Maximum number of messages in a JSON list. Each "{}" in the JSON text becomes a message, which takes far more memory
// than the text.
constexpr int longestList = 10'000;

// Returns true for a std::uint8_t. In lists, this type stands for a flag, which is true or false in JSON.
bool IsFlagInList(const Shape& shape) { return shape.kind == Shape::Kind::Integer && shape.size == 1; }
// Returns the JSON key for the message type of an AnyMessage field, such as "EffectMessageId" for the field
// "EffectMessage".
std::string IdKey(const MessageField& field) { return fmt::format("{}Id", field.name); }

MessageJson::Tree WriteMessage(const MessageType& type, const void* message);

JSONTree<> WriteValue(const MessageField& field, const Shape& shape, void* value) {
    // Must come before the switch, whose Integer case would write a number. The test looks only at
    // the shape, so a std::uint8_t outside a list becomes true or false too.
    if (IsFlagInList(shape)) return JSONBool::Create(shape.ReadInteger(value) != 0);
    switch (shape.kind) {
    case Shape::Kind::Bool: return JSONBool::Create(*static_cast<bool*>(value));
    case Shape::Kind::Integer:
    case Shape::Kind::Enumeration: return JSONLong::Create(shape.ReadInteger(value));
    case Shape::Kind::Float: return JSONDouble::Create(*static_cast<float*>(value));
    case Shape::Kind::Text: return JSONString::Create(*static_cast<std::string*>(value));
    case Shape::Kind::Optional:
        // IsDue leaves out a field that is empty, so the null is for empty elements of a list.
        return shape.count(value) ? WriteValue(field, shape.element(), shape.at(value, 0)) : nullptr;
    case Shape::Kind::List: {
        JSONTree<JSONArray> array = JSONArray::Create();
        for (std::size_t i = 0; i < shape.count(value); ++i)
            array->Add(WriteValue(field, shape.element(), shape.at(value, i)));
        return array;
    }
    default: return WriteMessage(*field.nested, value);
    }
}

MessageJson::Tree WriteMessage(const MessageType& type, const void* message) {
    MessageJson::Tree object = JSONHashtable::Create();
    for (const MessageField& field : type.GetFields()) {
        // `binaryOnly` is tested first, so a missing required field with this rule does not make
        // the JSON fail. Reserved tags have the rule too, which keeps their null shape from being
        // used.
        if (field.Is(MessageField::binaryOnly) || !field.IsDue(message)) continue;
        if (!field.HoldsAnyMessage()) {
            object->Add(field.name, WriteValue(field, *field.shape, const_cast<void*>(field.In(message))));
            continue;
        }
        const AnyMessage& any = *static_cast<const AnyMessage*>(field.In(message));
        // Both keys are needed to read the field back: ReadAny finds the type by the id and then
        // reads the object.
        object->Add(IdKey(field), any.GetType()->Id());
        object->Add(field.name, WriteMessage(*any.GetType(), any.Data()));
    }
    return object;
}

void ReadMessage(const MessageType& type, void* message, const JSONHashtable& object, int depth);
bool ReadValue(const MessageField& field, const Shape& shape, void* value, const IJsonObject* node, int depth);

// Changes the value only if the conversion succeeds.
template <class T> bool ReadScalar(void* value, const IJsonObject* node) {
    std::optional<T> read = JSONHelper::TryConvertToType<T>(node);
    if (read) *static_cast<T*>(value) = *std::move(read);
    return read.has_value();
}

bool ReadInteger(const Shape& shape, void* value, const IJsonObject* node) {
    std::optional<std::int64_t> read;
    if (!IsFlagInList(shape)) read = JSONHelper::TryConvertToType<std::int64_t>(node);
    else if (const auto* flag = dynamic_cast<const JSONBool*>(node)) read = flag->GetValue();
    if (read) shape.WriteInteger(value, *read);
    return read.has_value();
}

bool ReadList(const MessageField& field, const Shape& shape, void* list, const IJsonObject* node, int depth) {
    const auto* array = dynamic_cast<const JSONArray*>(node);
    if (!array) return false;
    // Tested before `reset` creates the elements: 10,000 messages pass and 10,001 throw. The throw
    // is outside the try block below, so the field's own `lenient` rule does not soften it.
    if (field.nested && array->Count() > longestList)
        throw std::invalid_argument(fmt::format("{} has {} elements", field.name, array->Count()));
    const Shape& element = shape.element();
    shape.reset(list, array->Count());
    for (int i = 0; i < array->Count(); ++i) {
        try {
            // Turns the false from ReadValue into an exception. A float of the wrong kind is
            // tolerated and keeps the value that `reset` gave it.
            if (!ReadValue(field, element, shape.at(list, i), (*array)[i], depth) && element.kind != Shape::Kind::Float)
                throw std::invalid_argument(fmt::format("element {} of {} is of the wrong kind", i, field.name));
        } catch (const std::invalid_argument&) {
            if (!field.Is(MessageField::lenient)) throw;
            // Empties only this element, even if the error arose deep inside it after some of its
            // fields were read. The other elements keep their positions.
            element.reset(shape.at(list, i), 0);
        }
    }
    return true;
}

// Returns false if the node is missing or has the wrong type.
bool ReadValue(const MessageField& field, const Shape& shape, void* value, const IJsonObject* node, int depth) {
    if (!node) return false;
    switch (shape.kind) {
    case Shape::Kind::Bool: return ReadScalar<bool>(value, node);
    case Shape::Kind::Integer:
    case Shape::Kind::Enumeration: return ReadInteger(shape, value, node);
    case Shape::Kind::Float: return ReadScalar<float>(value, node);
    case Shape::Kind::Text: return ReadScalar<std::string>(value, node);
    case Shape::Kind::List: return ReadList(field, shape, value, node, depth);
    case Shape::Kind::Optional: {
        // The optional needs an element to read into, and a value of the wrong kind takes it away
        // again. A missing key has already returned above, so in that case the old value stays.
        shape.reset(value, 1);
        const bool fits = ReadValue(field, shape.element(), shape.at(value, 0), node, depth);
        if (!fits) shape.reset(value, 0);
        return fits;
    }
    default:
        const auto* object = dynamic_cast<const JSONHashtable*>(node);
        // Only messages increase the depth, because the C++ type of a field limits how deeply its
        // lists can nest.
        if (object) ReadMessage(*field.nested, value, *object, depth + 1);
        return object;
    }
}

AnyMessage ReadAny(const MessageType& holder, const MessageField& field, const JSONHashtable& object, int depth) try {
    const int id = object.GetInt(IdKey(field));
    const MessageType* type = MessageType::Find(id, holder.Schema());
    // The id is checked before the object, so an unknown id fails even if there is no object. A
    // known id without an object gives an empty AnyMessage.
    if (!type) throw std::invalid_argument(fmt::format("no message has the id {}", id));
    const JSONHashtable* fields = object.GetObject(field.name);
    if (!fields) return {};
    const std::shared_ptr<void> message = type->CreateInstance();
    if (type->Has(MessageType::readsJson)) ReadMessage(*type, message.get(), *fields, depth + 1);
    return {*type, message};
} catch (const std::invalid_argument&) {
    // The handler covers the whole function, including the nested ReadMessage. With `lenient`, an
    // error at any depth of the object therefore empties just this field.
    if (!field.Is(MessageField::lenient)) throw;
    return {};
}

void ReadMessage(const MessageType& type, void* message, const JSONHashtable& object, int depth) {
    // Together with the `depth + 1` in ReadValue and ReadAny, this limits the recursion.
    if (depth > MessageType::deepestNesting) throw std::invalid_argument("messages are nested too deeply");
    for (const MessageField& field : type.GetFields()) {
        if (field.Is(MessageField::binaryOnly)) continue;
        // Without an object, an AnyMessage field is overwritten with an empty one, whereas other
        // fields keep their value if their key is missing. The result of ReadValue is ignored, so
        // a missing required field is no error here.
        if (field.HoldsAnyMessage()) *static_cast<AnyMessage*>(field.In(message)) = ReadAny(type, field, object, depth);
        else ReadValue(field, *field.shape, field.In(message), object.Get(field.name), depth);
    }
}

}

Result<MessageJson::Tree> MessageJson::EncodeJson(const MessageType& type, const void* message) {
    try {
        return WriteMessage(type, message);
    } catch (const std::invalid_argument& error) {
        return Failure(fmt::format("Cannot write {} as JSON: {}", type.Name(), error.what()));
    }
}

// After a failure, the message keeps the fields that were read before the error.
Result<> MessageJson::JsonInto(const MessageType& type, void* message, const JSONHashtable& object) {
    try {
        ReadMessage(type, message, object, 1);
        return {};
    } catch (const std::invalid_argument& error) {
        return Failure(fmt::format("Cannot read {} from JSON: {}", type.Name(), error.what()));
    }
}
