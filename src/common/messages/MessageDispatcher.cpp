/*
 * Finds the message type for a packet's id, decodes the bytes and calls the listeners for that
 * type. Dispatch reports failures of Deliver through onDispatchError, while Trigger hands an
 * already decoded message to the same listeners.
 */
#include "common/messages/MessageDispatcher.h"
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
    const MessageType* type = MessageType::Find(id, m_schema);
    // Bytes are decoded only if somebody listens. An unknown id goes to onUnknownPacket, or to
    // onUnhandledPacket if the former has no listeners.
    if (!type || m_onMessage[type].Empty()) {
        (type || onUnknownPacket.Empty() ? onUnhandledPacket : onUnknownPacket).Invoke(id, bytes);
        return {};
    }
    const Result<AnyMessage> message = MessageCodec::Decode(*type, bytes);
    if (!message) return Failure(message.error());
    Trigger(*message);
    return {};
} catch (const std::exception& error) {
    // Also catches what a listener throws, so that it reaches onDispatchError.
    return Failure(error.what());
}
