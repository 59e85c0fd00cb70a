#pragma once
#include "common/messages/MessageType.h"
#include "core/events/FastAction.h"

// Decodes the packets of one schema and tells those who listen for their kind of message.
class MessageDispatcher {
public:
    static constexpr std::uint32_t HASH = 0xFA7636A2; // names this version of the game server's schema

    explicit MessageDispatcher(std::string_view schema = MessageType::gameSchema) : m_schema(schema) {}

    template <class Message> FastAction<const AnyMessage&>& On() { return m_onMessage[&Message::s_type]; }
    // False if nobody listens.
    bool Trigger(const AnyMessage& message);
    void Dispatch(int id, std::string_view bytes);

    // Each with the id and the bytes. An unknown packet counts as unhandled while nobody listens for those.
    FastAction<int, std::string_view> onUnknownPacket, onUnhandledPacket;
    // With the error first: that of the decoder or of a listener.
    FastAction<std::string_view, int, std::string_view> onDispatchError;

private:
    Result<> Deliver(int id, std::string_view bytes);

    std::string m_schema;
    std::map<const MessageType*, FastAction<const AnyMessage&>> m_onMessage;
};
