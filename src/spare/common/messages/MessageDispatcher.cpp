/*
 * Dispatch passes a packet to Deliver, which finds its type, decodes it and calls Trigger.
 * Decoding errors and exceptions come back as a failed Result, which Dispatch reports through
 * onDispatchError.
 */
#include "spare/common/messages/MessageDispatcher.h"
#include "common/messages/MessageCodec.h"

bool MessageDispatcher::Trigger(const AnyMessage& message) {
    FastAction<const AnyMessage&>& listeners = m_onMessage[message.GetType()];
    if (listeners.Empty()) return false;
    listeners.Invoke(message);
    return true;
}

void MessageDispatcher::Dispatch(int id, std::string_view bytes) {
    if (const Result<> delivered = Deliver(id, bytes); !delivered) onDispatchError.Invoke(delivered.error(), id, bytes);
}

Result<> MessageDispatcher::Deliver(int id, std::string_view bytes) try {
    // Search all message types, because MessageType::Find skips those with the option outsideTheFactory.
    const auto all = MessageType::All();
    // The id alone isn't enough: the type must also belong to this dispatcher's schema.
    const auto found =
        std::ranges::find_if(all, [&](const MessageType* it) { return it->Id() == id && it->Schema() == m_schema; });
    const MessageType* type = found == all.end() ? nullptr : *found;
    // Listeners are checked before decoding, so a packet that nobody wants is never decoded.
    if (!type || m_onMessage[type].Empty()) {
        (type || onUnknownPacket.Empty() ? onUnhandledPacket : onUnknownPacket).Invoke(id, bytes);
        // A packet without listeners counts as a success, so onDispatchError isn't called for it.
        return {};
    }
    const Result<AnyMessage> message = MessageCodec::Decode(*type, bytes);
    if (!message) return Failure(message.error());
    Trigger(*message);
    return {};
} catch (const std::exception& error) {
    return Failure(error.what());
}
