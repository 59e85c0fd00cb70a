#pragma once
#include "common/messages/Message.h"
#include "engine/base/Type.h"

// Moves what a message says into the game's own described records.
namespace NetworkMessageUtils {

// Each field goes into the receiver's field of the same name, whatever its case and with or without "m_". Dates and
// time spans are made from milliseconds. What is absent becomes none in an optional and empty in a text or a list.
void CopyNetworkDataToObjectInstance(const engine::Type& receiverType, void* receiver, const MessageType& providerType,
                                     const void* provider);

template <engine::Described Receiver, class Message>
void CopyNetworkDataToObjectInstance(Receiver& receiver, const Message& provider) {
    CopyNetworkDataToObjectInstance(engine::TypeOf<Receiver>(), &receiver, Message::s_type, &provider);
}

}
