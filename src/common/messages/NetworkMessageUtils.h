#pragma once
#include "common/messages/Message.h"
#include "engine/base/Type.h"

// Copies messages from the server into the game's own data types.
namespace NetworkMessageUtils {

// Copies each field to the receiver's field of the same name, ignoring case and a leading "m_". Can convert
// milliseconds to a DateTime or TimeSpan.
void CopyNetworkDataToObjectInstance(const engine::Type& receiverType, void* receiver, const MessageType& providerType,
                                     const void* provider);

template <engine::Described Receiver, class Message>
void CopyNetworkDataToObjectInstance(Receiver& receiver, const Message& provider) {
    CopyNetworkDataToObjectInstance(engine::TypeOf<Receiver>(), &receiver, Message::s_type, &provider);
}

}
