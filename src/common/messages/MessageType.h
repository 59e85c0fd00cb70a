#pragma once
#include "common/messages/Message.h"
#include "engine/base/Shape.h"
#include <initializer_list>
#include <span>

// One row of a message's table. The member's C++ type says how it travels.
class MessageField {
public:
    enum Rule : unsigned {
        required = 1,     // written even if it is 0; a message that lacks it cannot be written
        binaryOnly = 2,   // left out of JSON
        neverWritten = 4, // still read, from older servers
        zigZag = 8,       // an integer that is often negative
        lenient = 16,     // in JSON, a message in it that is unknown or cannot be read is absent, and the rest is read
    };
    static constexpr int jsonOnly = -1; // in place of a tag

    template <class Message, class Member>
    MessageField(int tag, std::string_view name, Member Message::* member, unsigned rules = 0)
        : tag(tag), name(name), shape(&engine::ShapeOf<Member>()), nested(NestedType(static_cast<Member*>(nullptr))),
          m_rules(rules), m_member(reinterpret_cast<AnyMember>(member)),
          m_locate([](void* message, AnyMember any) -> void* {
              return &(static_cast<Message*>(message)->*reinterpret_cast<Member Message::*>(any));
          }) {}
    // A tag that is accepted and carries nothing. Other gaps between tags are refused.
    static MessageField Reserved(int tag) { return MessageField(tag); }

    bool Is(Rule rule) const { return m_rules & rule; }
    bool IsReserved() const { return !shape; }
    bool HoldsAnyMessage() const { return shape == &engine::ShapeOf<AnyMessage>(); }
    void* In(void* message) const { return m_locate(message, m_member); }
    const void* In(const void* message) const { return In(const_cast<void*>(message)); }
    // Whether a writer has to write it. Throws for a required one that is absent.
    bool IsDue(const void* message) const;

    int tag;
    std::string_view name;
    const engine::Shape* shape = nullptr;
    const MessageType* nested = nullptr; // of the message in it, or of those in its list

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

// The rows of a message, in the order of its JSON form.
template <class Message> struct MessageFields : std::vector<MessageField> {
    MessageFields(std::initializer_list<MessageField> rows) : vector(rows) {}
};

// All that is known of one kind of message. It is defined in a source file, and so joins the schema that is named like
// the message's namespace.
class MessageType {
public:
    enum Option : unsigned {
        readsJson = 1,         // also where it stands in an AnyMessage
        refusesLaterTags = 2,  // others skip what a newer server has added
        outsideTheFactory = 4, // never travels in an AnyMessage
    };
    static constexpr std::string_view gameSchema = "GameServerAPI";
    // Messages can hold messages of their own kind, and readers must not run out of stack.
    static constexpr int deepestNesting = 100;

    template <class Message>
    MessageType(std::uint32_t id, MessageFields<Message> fields, unsigned options = 0)
        : MessageType(int(id), engine::CppName<Message>(), std::move(fields), options,
                      []() -> std::shared_ptr<void> { return std::make_shared<Message>(); }) {}
    MessageType(const MessageType&) = delete;

    // The factory. None for a message that the schema does not have.
    static const MessageType* Find(int id, std::string_view schema = gameSchema);
    static std::span<const MessageType* const> All();
    std::shared_ptr<void> CreateInstance() const { return m_create(); }

    int Id() const { return m_id; }
    std::string_view Schema() const { return m_fullName.substr(0, m_fullName.rfind("::")); }
    std::string_view Name() const { return m_fullName.substr(m_fullName.rfind(':') + 1); }
    bool Has(Option option) const { return m_options & option; }

    std::span<const MessageField> GetFields() const { return m_fields; }
    // Up to the highest tag; none in a gap.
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
