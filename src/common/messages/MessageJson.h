#pragma once
#include "common/messages/Message.h"
#include "core/json/JSONHashtable.h"
#include "engine/base/Result.h"

// Converts messages to and from JSON objects, whose keys are the names of the fields.
namespace MessageJson {

using Tree = Quovell::JSONTree<Quovell::JSONHashtable>;

// Fails if a required field is absent.
engine::Result<Tree> EncodeJson(const MessageType& type, const void* message);
// A field is absent if its key is missing or its value has the wrong type. Fails if an element of a list has the wrong
// type.
engine::Result<> JsonInto(const MessageType& type, void* message, const Quovell::JSONHashtable& object);

template <class Message> engine::Result<Tree> EncodeJson(const Message& message) {
    return EncodeJson(Message::s_type, &message);
}
template <class Message> engine::Result<Message> DecodeJson(const Quovell::JSONHashtable& object) {
    Message message;
    if (auto read = JsonInto(Message::s_type, &message, object); !read) return engine::Failure(read.error());
    return message;
}

}
