/*
 * Turns messages into bytes and back by walking the field table of their MessageType. Encoding
 * runs the same Encoder twice: first over a LengthCounter to find the exact size, then over a
 * NetworkBuffer on a string of that size. Decoding uses one Decoder per message, and each Decoder
 * sees only the bytes of its own message. Problems with the data travel as exceptions,
 * std::invalid_argument while encoding and std::out_of_range while decoding, until the functions
 * of MessageCodec turn them into a Failure.
 */
#include "common/messages/MessageCodec.h"
#include "common/messages/MessageType.h"
#include "common/messages/NetworkBuffer.h"
#include <fmt/format.h>
#include <stdexcept>

using namespace engine;

namespace {

// Used in place of a NetworkBuffer, so that the Encoder can also compute the length of a message.
struct LengthCounter {
    void WriteVarInt32(int value) { length += NetworkBuffer::VarInt32Length(value); }
    void WriteVarInt64(std::int64_t value) { length += NetworkBuffer::VarInt64Length(value); }
    void WriteSInt32(int value) { length += NetworkBuffer::VarInt32ZigZagLength(value); }
    void WriteByte(std::uint8_t) { ++length; }
    void WriteFloat(float) { length += sizeof(float); }
    void WriteString(std::string_view text) { length += NetworkBuffer::StringLength(text); }

    int length = 0;
};

// Declared ahead because Encoder::WriteNested needs it, while its body needs Encoder.
int LengthOf(const MessageType& type, const void* message);

template <class Output> class Encoder {
public:
    explicit Encoder(Output& output) : m_output(output) {}

    // Writes the fields with ascending tags, an order that Decoder::ReadMessage insists on. IsDue
    // throws if a required field is absent.
    void WriteMessage(const MessageType& type, const void* message) {
        for (const MessageField* field : type.FieldsByTag()) {
            if (!field || !field->IsDue(message)) continue;
            m_output.WriteVarInt32(field->tag);
            WriteValue(*field, *field->shape, const_cast<void*>(field->In(message)));
        }
    }

private:
    void WriteValue(const MessageField& field, const Shape& shape, void* value) {
        switch (shape.kind) {
        case Shape::Kind::Bool: return; // write no value, because the field's tag alone means true
        case Shape::Kind::Integer:
        case Shape::Kind::Enumeration: return WriteInteger(field, shape, shape.ReadInteger(value));
        case Shape::Kind::Float: return m_output.WriteFloat(*static_cast<float*>(value));
        case Shape::Kind::Text: return m_output.WriteString(*static_cast<std::string*>(value));
        // For a field of its own, IsDue has already found a value in the optional, so element 0
        // exists.
        case Shape::Kind::Optional: return WriteValue(field, shape.element(), shape.at(value, 0));
        case Shape::Kind::List: return WriteList(field, shape, value);
        default:
            // Without `nested`, the value is an AnyMessage, which has to name its type in the
            // bytes.
            return field.nested ? WriteNested(*field.nested, value, 0) : WriteAny(*static_cast<AnyMessage*>(value));
        }
    }

    // Chooses the encoding by the size of the C++ type. The zigZag rule matters only after the
    // sizes of 1 and 8 bytes are ruled out. Decoder::ReadInteger must make the same choices,
    // because the bytes do not tell which encoding was used.
    void WriteInteger(const MessageField& field, const Shape& shape, std::int64_t value) {
        if (shape.size == sizeof(std::uint8_t)) m_output.WriteByte(std::uint8_t(value));
        else if (shape.size == sizeof(std::int64_t)) m_output.WriteVarInt64(value);
        else if (field.Is(MessageField::zigZag)) m_output.WriteSInt32(int(value));
        else m_output.WriteVarInt32(int(value));
    }

    // Writes a list. If the elements are messages, their lengths are written plus 1, because 0 means an absent message.
    void WriteList(const MessageField& field, const Shape& shape, void* list) {
        const Shape& element = shape.element();
        const std::size_t count = shape.count(list);
        m_output.WriteVarInt32(int(count));
        for (std::size_t i = 0; i < count; ++i) {
            void* value = shape.at(list, i);
            // For example, an absent message, a message without any due field and a message of 5
            // bytes give the count 3, then 0, then 1, then 6 followed by the 5 bytes.
            if (!field.nested) WriteValue(field, element, value);
            else if (element.count(value) == 0) m_output.WriteVarInt32(0);
            else WriteNested(*field.nested, element.at(value, 0), 1);
        }
    }

    void WriteAny(const AnyMessage& message) {
        m_output.WriteVarInt32(message.GetType()->Id());
        WriteNested(*message.GetType(), message.Data(), 0);
    }

    // `addedToLength` changes only the number that is written, not how many bytes follow it. It is
    // 1 for list elements and 0 elsewhere.
    void WriteNested(const MessageType& type, const void* message, int addedToLength) {
        const int length = LengthOf(type, message);
        m_output.WriteVarInt32(length + addedToLength);
        // While counting, the known length is simply added. Walking through the nested message
        // again would double the work at each level of nesting.
        if constexpr (std::is_same_v<Output, LengthCounter>) m_output.length += length;
        else WriteMessage(type, message);
    }

    Output& m_output;
};

int LengthOf(const MessageType& type, const void* message) {
    LengthCounter counter;
    Encoder(counter).WriteMessage(type, message);
    return counter.length;
}

// Reads the bytes of one message. Each nested message gets a Decoder of its own.
class Decoder {
public:
    Decoder(const MessageType& type, std::string_view bytes, int depth)
        : m_type(type), m_buffer(bytes), m_depth(depth) {
        // The outermost message has depth 1, so 100 levels can be read and the 101st throws before
        // any of its fields are read.
        if (depth > MessageType::deepestNesting) throw std::out_of_range("messages are nested too deeply");
    }

    // Reads tags until the bytes run out. A message has no end mark, which is why a nested message
    // is stored with its length.
    void ReadMessage(void* message) {
        const auto fields = m_type.FieldsByTag();
        for (int previous = 0; m_buffer.Remaining() > 0;) {
            const int tag = m_buffer.ReadVarInt32();
            const bool isLater = tag >= std::ssize(fields);
            // The value of an unknown tag cannot be skipped, because nothing in the bytes tells
            // its kind or length. Stopping loses no known field, since tags ascend and all known
            // tags are lower.
            if (isLater && !m_type.Has(MessageType::refusesLaterTags)) return;
            // `isLater` must be tested before `fields[tag]`, which would otherwise be read out of
            // range. A negative tag is caught by the first test, because `previous` starts at 0. A
            // repeated tag is accepted, and its value is read over the earlier one.
            if (tag < previous || isLater || !fields[tag])
                throw std::out_of_range(fmt::format("tag {} is out of place in {}", tag, m_type.Name()));
            const MessageField& field = *fields[tag];
            if (!field.IsReserved()) ReadValue(field, *field.shape, field.In(message));
            previous = tag;
        }
    }

private:
    void ReadValue(const MessageField& field, const Shape& shape, void* value) {
        switch (shape.kind) {
        case Shape::Kind::Bool: *static_cast<bool*>(value) = true; return;
        case Shape::Kind::Integer:
        case Shape::Kind::Enumeration: return shape.WriteInteger(value, ReadInteger(field, shape));
        case Shape::Kind::Float: *static_cast<float*>(value) = m_buffer.ReadFloat(); return;
        case Shape::Kind::Text: *static_cast<std::string*>(value) = m_buffer.ReadString(); return;
        // The optional needs an element before anything can be read into it.
        case Shape::Kind::Optional: shape.reset(value, 1); return ReadValue(field, shape.element(), shape.at(value, 0));
        case Shape::Kind::List: return ReadList(field, shape, value);
        default:
            if (field.nested) ReadNested(*field.nested, value, m_buffer.ReadVarInt32());
            else *static_cast<AnyMessage*>(value) = ReadAny();
        }
    }

    // Mirrors Encoder::WriteInteger, with the tests in the same order.
    std::int64_t ReadInteger(const MessageField& field, const Shape& shape) {
        if (shape.size == sizeof(std::uint8_t)) return m_buffer.ReadByte();
        if (shape.size == sizeof(std::int64_t)) return m_buffer.ReadVarInt64();
        return field.Is(MessageField::zigZag) ? m_buffer.ReadSInt32() : m_buffer.ReadVarInt32();
    }

    void ReadList(const MessageField& field, const Shape& shape, void* list) {
        const Shape& element = shape.element();
        // Checks the count against the remaining bytes before `reset` makes room for the elements,
        // so a wrong count cannot request a huge list. With 10 bytes left, a list of floats can
        // have at most 2 elements.
        const int count = m_buffer.ReadCount(element.kind == Shape::Kind::Float ? sizeof(float) : 1);
        shape.reset(list, count);
        for (int i = 0; i < count; ++i) {
            void* value = shape.at(list, i);
            if (!field.nested) {
                ReadValue(field, element, value);
            } else if (const unsigned lengthPlusOne = m_buffer.ReadVarInt32()) {
                element.reset(value, 1);
                // The subtraction is unsigned and cannot overflow. A huge number turns into a
                // negative or overlong length, and ReadBytes throws for both.
                ReadNested(*field.nested, element.at(value, 0), int(lengthPlusOne - 1));
            }
        }
    }

    // Returns an empty AnyMessage if the type is unknown, because a newer server may send new types of messages.
    AnyMessage ReadAny() {
        // The id is looked up in the schema of the message that holds the field, not in the
        // default one.
        const MessageType* type = MessageType::Find(m_buffer.ReadVarInt32(), m_type.Schema());
        // Read before the type is checked, because skipping an unknown message needs the length as
        // well.
        const int length = m_buffer.ReadVarInt32();
        if (!type) {
            m_buffer.Skip(length);
            return {};
        }
        const std::shared_ptr<void> message = type->CreateInstance();
        ReadNested(*type, message.get(), length);
        return {*type, message};
    }

    void ReadNested(const MessageType& type, void* message, int length) {
        // ReadBytes moves this buffer past the whole nested message. Reading therefore continues
        // at the right place even if the nested Decoder stops early at a later tag.
        Decoder(type, m_buffer.ReadBytes(length), m_depth + 1).ReadMessage(message);
    }

    const MessageType& m_type;
    NetworkBuffer m_buffer;
    int m_depth;
};

}

Result<int> MessageCodec::EncodedLength(const MessageType& type, const void* message) {
    try {
        return LengthOf(type, message);
    } catch (const std::invalid_argument& error) {
        return Failure(fmt::format("Cannot encode {}: {}", type.Name(), error.what()));
    }
}

Result<std::string> MessageCodec::Encode(const MessageType& type, const void* message) {
    // A missing required field already shows up in this pass. The message must not change before
    // the second pass, which relies on the length and runs outside the try block.
    const Result<int> length = EncodedLength(type, message);
    if (!length) return Failure(length.error());
    std::string bytes(*length, '\0');
    NetworkBuffer buffer = NetworkBuffer::ForWriting(bytes);
    Encoder(buffer).WriteMessage(type, message);
    return bytes;
}

// After a failure, the message keeps the fields that were read before the error.
Result<> MessageCodec::DecodeInto(const MessageType& type, void* message, std::string_view bytes) {
    try {
        Decoder(type, bytes, 1).ReadMessage(message);
        return {};
    } catch (const std::out_of_range& error) {
        return Failure(fmt::format("Cannot decode {}: {}", type.Name(), error.what()));
    }
}

// Reads into a new instance, so the caller never receives a message that was read only in part.
Result<AnyMessage> MessageCodec::Decode(const MessageType& type, std::string_view bytes) {
    const std::shared_ptr<void> message = type.CreateInstance();
    if (const Result<> read = DecodeInto(type, message.get(), bytes); !read) return Failure(read.error());
    return AnyMessage(type, message);
}
