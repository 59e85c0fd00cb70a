#pragma once
#include "common/messages/Message.h"
#include "engine/base/Result.h"
#include <string_view>

// Converts messages to and from their binary form: the tag and the value of each field that is present, in the order of
// the tags.
namespace MessageCodec {

// EncodedLength and Encode fail if a required field is absent.
engine::Result<int> EncodedLength(const MessageType& type, const void* message);
engine::Result<std::string> Encode(const MessageType& type, const void* message);
// Fields that the bytes do not contain keep their values, even required ones.
engine::Result<> DecodeInto(const MessageType& type, void* message, std::string_view bytes);

template <class Message> engine::Result<std::string> Encode(const Message& message) {
    return Encode(Message::s_type, &message);
}
template <class Message> engine::Result<Message> Decode(std::string_view bytes) {
    Message message;
    if (auto read = DecodeInto(Message::s_type, &message, bytes); !read) return engine::Failure(read.error());
    return message;
}
engine::Result<AnyMessage> Decode(const MessageType& type, std::string_view bytes);

}
