#pragma once
#include "common/messages/MessageType.h"
#include "core/events/FastAction.h"

// Decodes the packets of one message schema, and passes each message to the listeners for its type.
class MessageDispatcher {
public:
    static constexpr std::uint32_t HASH = 0xFA7636A2; // identifies this version of the game server's schema

    explicit MessageDispatcher(std::string_view schema = MessageType::gameSchema) : m_schema(schema) {}

    template <class Message> FastAction<const AnyMessage&>& On() { return m_onMessage[&Message::s_type]; }
    // Passes the message to its listeners. Returns false if there are none.
    bool Trigger(const AnyMessage& message);
    void Dispatch(int id, std::string_view bytes);

    // Called with the id and bytes of each packet that has no listener. Packets with an unknown id go to
    // onUnknownPacket if it has listeners, all others to onUnhandledPacket.
    FastAction<int, std::string_view> onUnknownPacket, onUnhandledPacket;
    // Called with the error, id and bytes of a packet if decoding or a listener fails.
    FastAction<std::string_view, int, std::string_view> onDispatchError;

private:
    Result<> Deliver(int id, std::string_view bytes);

    std::string m_schema;
    std::map<const MessageType*, FastAction<const AnyMessage&>> m_onMessage;
};
