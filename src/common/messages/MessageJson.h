#pragma once
#include "common/messages/Message.h"
#include "core/json/JSONHashtable.h"
#include "engine/base/Result.h"

// The JSON form of all messages: an object whose keys are the names of the fields. An AnyMessage takes two keys, its
// name and its name with "Id".
namespace MessageJson {

using Tree = Quovell::JSONTree<Quovell::JSONHashtable>;

// Fails for a message that lacks a required field.
engine::Result<Tree> EncodeJson(const MessageType& type, const void* message);
// A key that is absent or of another kind is a field that is absent. A list fails with an element of another kind.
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
