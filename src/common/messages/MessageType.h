#pragma once
#include "common/messages/Message.h"
#include "engine/base/Shape.h"
#include <initializer_list>
#include <span>

// One field of a message. The C++ type of the field determines how the field is encoded.
class MessageField {
public:
    enum Rule : unsigned {
        required = 1,     // the field must have a value, or encoding fails; numbers are written even if they are 0
        binaryOnly = 2,   // left out of JSON
        neverWritten = 4, // for fields that older servers still send: the game reads them, but never writes them
        zigZag = 8,       // a more compact encoding for an integer that is often negative
        // If a nested object in this field can't be read from JSON, only the nested object is left out. Without
        // `lenient`, reading the whole JSON fails.
        lenient = 16,
    };
    static constexpr int jsonOnly = -1; // used as the tag of a field that the binary form does not have

    template <class Message, class Member>
    MessageField(int tag, std::string_view name, Member Message::* member, unsigned rules = 0)
        : tag(tag), name(name), shape(&engine::ShapeOf<Member>()), nested(NestedType(static_cast<Member*>(nullptr))),
          m_rules(rules), m_member(reinterpret_cast<AnyMember>(member)),
          m_locate([](void* message, AnyMember any) -> void* {
              return &(static_cast<Message*>(message)->*reinterpret_cast<Member Message::*>(any));
          }) {}
    // For a tag that stands alone in the binary data, without a value. Decoding ignores the tag.
    static MessageField Reserved(int tag) { return MessageField(tag); }

    bool Is(Rule rule) const { return m_rules & rule; }
    bool IsReserved() const { return !shape; }
    bool HoldsAnyMessage() const { return shape == &engine::ShapeOf<AnyMessage>(); }
    void* In(void* message) const { return m_locate(message, m_member); }
    const void* In(const void* message) const { return In(const_cast<void*>(message)); }
    // Returns true if the field must be written. Throws if a required field is absent.
    bool IsDue(const void* message) const;

    int tag;
    std::string_view name;
    const engine::Shape* shape = nullptr;
    const MessageType* nested = nullptr; // type of the message or messages in this field

private:
    using AnyMember = char MessageField::*;

    explicit MessageField(int tag) : tag(tag), m_rules(binaryOnly | neverWritten) {}
    static const MessageType* NestedType(const void*) { return nullptr; }
    template <class T> static const MessageType* NestedType(std::vector<T>*) {
        return NestedType(static_cast<T*>(nullptr));
    }
    template <class T> static const MessageType* NestedType(std::optional<T>*) {
        if constexpr (requires { T::s_type; }) return &T::s_type;
        else return NestedType(static_cast<T*>(nullptr));
    }

    unsigned m_rules;
    AnyMember m_member = nullptr;
    void* (*m_locate)(void* message, AnyMember member) = nullptr;
};

// JSON contains the fields in this order.
template <class Message> struct MessageFields : std::vector<MessageField> {
    MessageFields(std::initializer_list<MessageField> rows) : vector(rows) {}
};

// Describes one type of message. The namespace of the message's C++ struct is called its schema.
class MessageType {
public:
    enum Option : unsigned {
        // Allows a message of this type to be read from JSON when it is in an AnyMessage. Without this option, its
        // fields keep their default values.
        readsJson = 1,
        // Decoding fails if the message contains a higher tag than all known fields. Without this option, decoding
        // ignores such tags.
        refusesLaterTags = 2,
        // MessageType::Find ignores types with this option. The game can therefore not read a message of this type from
        // an AnyMessage.
        outsideTheFactory = 4,
    };
    static constexpr std::string_view gameSchema = "GameServerAPI";
    // Messages that are nested more deeply are rejected, because reading them could overflow the stack.
    static constexpr int deepestNesting = 100;

    template <class Message>
    MessageType(std::uint32_t id, MessageFields<Message> fields, unsigned options = 0)
        : MessageType(int(id), engine::CppName<Message>(), std::move(fields), options,
                      []() -> std::shared_ptr<void> { return std::make_shared<Message>(); }) {}
    MessageType(const MessageType&) = delete;

    // Returns null if the schema has no such message.
    static const MessageType* Find(int id, std::string_view schema = gameSchema);
    static std::span<const MessageType* const> All();
    std::shared_ptr<void> CreateInstance() const { return m_create(); }

    int Id() const { return m_id; }
    std::string_view Schema() const { return m_fullName.substr(0, m_fullName.rfind("::")); }
    std::string_view Name() const { return m_fullName.substr(m_fullName.rfind(':') + 1); }
    bool Has(Option option) const { return m_options & option; }

    std::span<const MessageField> GetFields() const { return m_fields; }
    // Lists the fields by tag, up to the highest tag. Null for tags without a field.
    std::span<const MessageField* const> FieldsByTag() const { return m_fieldsByTag; }
    const MessageField* FindField(std::string_view nameInAnyCase) const;

private:
    using Create = std::shared_ptr<void> (*)();
    MessageType(int id, std::string_view fullName, std::vector<MessageField> fields, unsigned options, Create create);

    int m_id;
    std::string_view m_fullName;
    std::vector<MessageField> m_fields;
    std::vector<const MessageField*> m_fieldsByTag;
    unsigned m_options;
    Create m_create;
};
