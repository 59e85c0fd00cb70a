#pragma once
#include "common/messages/Message.h"
#include "engine/base/Result.h"
#include <string_view>

// The binary form of all messages: each field that is present as its tag and its value, by ascending tag.
namespace MessageCodec {

// These two fail for a message that lacks a required field.
engine::Result<int> EncodedLength(const MessageType& type, const void* message);
engine::Result<std::string> Encode(const MessageType& type, const void* message);
// Fields that the bytes leave out keep their values, required ones too.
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
