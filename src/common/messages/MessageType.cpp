/*
 * Keeps the list of all message types and decides which fields of a message are written. Each
 * MessageType indexes its fields by tag and adds itself to the list when it is constructed, and
 * Find later searches the list by id and schema. Both the binary and the JSON encoder ask IsDue
 * about a field before they write it.
 */
#include "common/messages/MessageType.h"
#include "engine/text/Unicode.h"
#include <fmt/format.h>
#include <stdexcept>

using engine::Shape;

namespace {

// Filled while the program starts, and not changed after that.
std::vector<const MessageType*>& AllTypes() {
    // Created on the first call, so types that are global objects can register in any order.
    static std::vector<const MessageType*> types;
    return types;
}

}

bool MessageField::IsDue(const void* message) const {
    // Must come first, because a reserved tag has this rule and no shape.
    if (Is(neverWritten)) return false;
    const void* value = In(message);
    switch (shape->kind) {
    // A false is left out even if the field is required, because in the binary form the tag alone
    // means true.
    case Shape::Kind::Bool: return *static_cast<const bool*>(value);
    case Shape::Kind::Float: return Is(required) || *static_cast<const float*>(value) != 0;
    case Shape::Kind::Integer:
    case Shape::Kind::Enumeration: return Is(required) || shape->ReadInteger(value) != 0;
    case Shape::Kind::List: return Is(required) || shape->count(value) > 0;
    default: break;
    }
    // Only the kinds that get here can throw. A required number or list is written even if it is 0
    // or empty.
    const bool present = HoldsAnyMessage() ? bool(*static_cast<const AnyMessage*>(value)) : shape->count(value) > 0;
    if (!present && Is(required)) throw std::invalid_argument(fmt::format("the required field {} is missing", name));
    return present;
}

MessageType::MessageType(int id, std::string_view fullName, std::vector<MessageField> fields, unsigned options,
                         Create create)
    : m_id(id), m_fullName(fullName), m_fields(std::move(fields)), m_options(options), m_create(create) {
    for (const MessageField& field : m_fields) {
        if (field.tag == MessageField::jsonOnly) continue;
        // Fills gaps with null: the tags 1 and 4 give five entries, of which 0, 2 and 3 are null.
        if (field.tag >= std::ssize(m_fieldsByTag)) m_fieldsByTag.resize(field.tag + 1);
        // Points into m_fields, which must therefore not change after this.
        m_fieldsByTag[field.tag] = &field;
    }
    AllTypes().push_back(this);
}

const MessageType* MessageType::Find(int id, std::string_view schema) {
    for (const MessageType* type : AllTypes())
        if (type->m_id == id && type->Schema() == schema && !type->Has(outsideTheFactory)) return type;
    return nullptr;
}

std::span<const MessageType* const> MessageType::All() { return AllTypes(); }

const MessageField* MessageType::FindField(std::string_view nameInAnyCase) const {
    for (const MessageField& field : m_fields)
        if (field.name.size() == nameInAnyCase.size() && !field.IsReserved() &&
            engine::EqualIgnoringCase(field.name, nameInAnyCase))
            return &field;
    return nullptr;
}
