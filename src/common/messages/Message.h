#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// Describes the fields of a message. Each kind of message is a plain struct, and its static member `s_type` is a
// MessageType.
class MessageType;

template <class T> using OptionalList = std::optional<std::vector<T>>;
template <class Message> using MessageList = OptionalList<std::optional<Message>>;

// Returns pointers to the messages of a list. Leaves out empty elements.
template <class Message> std::vector<const Message*> PresentIn(const MessageList<Message>& list) {
    std::vector<const Message*> present;
    if (!list) return present;
    for (const std::optional<Message>& message : *list)
        if (message) present.push_back(&*message);
    return present;
}

// A message of any type, or none. Copies share the same message.
class AnyMessage {
public:
    AnyMessage() = default;
    AnyMessage(const MessageType& type, std::shared_ptr<const void> message)
        : m_type(&type), m_message(std::move(message)) {}
    template <class Message>
        requires std::is_same_v<decltype(Message::s_type), const MessageType>
    AnyMessage(Message message) : AnyMessage(Message::s_type, std::make_shared<Message>(std::move(message))) {}

    explicit operator bool() const { return m_type; }
    const MessageType* GetType() const { return m_type; }
    const void* Data() const { return m_message.get(); }
    // Returns null if the message is of another type.
    template <class Message> const Message* As() const {
        return m_type == &Message::s_type ? static_cast<const Message*>(Data()) : nullptr;
    }

private:
    const MessageType* m_type = nullptr;
    std::shared_ptr<const void> m_message;
};
