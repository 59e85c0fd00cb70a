/*
 * Reads and writes the basic values of the binary form at a position that moves forward through a
 * range of bytes. The buffer does not own the bytes, so they must outlive it. Lengths and counts
 * are checked by RequireRoom, which throws std::out_of_range.
 */
#include "common/messages/NetworkBuffer.h"
#include "engine/text/Unicode.h"
#include <bit>
#include <stdexcept>

namespace {

constexpr int bitsPerByte = 7, payloadBits = 0x7F, moreFollows = 0x80;

void RequireRoom(int length, int room) {
    // A length from a message can be negative, because it is read as an int.
    if (length < 0 || length > room) throw std::out_of_range("a length leads out of the message");
}

bool IsValidUtf8(std::string_view text) {
    for (std::size_t position = 0; position < text.size();) {
        if (!(text[position] & 0x80)) ++position;
        else if (engine::NextCharacter(text, position) == engine::replacementCharacter) return false;
    }
    return true;
}

}

NetworkBuffer NetworkBuffer::ForWriting(std::span<char> bytes) {
    NetworkBuffer buffer({bytes.data(), bytes.size()});
    buffer.m_writable = bytes.data();
    return buffer;
}

NetworkBuffer NetworkBuffer::SubRange(int offset, int length) const {
    // The offset counts from the start of the bytes, not from the current position. It is checked
    // first, so the room for the length is not negative.
    RequireRoom(offset, int(m_bytes.size()));
    RequireRoom(length, int(m_bytes.size()) - offset);
    return m_writable ? ForWriting({m_writable + offset, std::size_t(length)})
                      : NetworkBuffer(m_bytes.substr(offset, length));
}

int NetworkBuffer::VarInt64Length(std::int64_t value) {
    // The `| 1` makes 0 take one byte. For 300, which has 9 bits, the result is (9 + 6) / 7 = 2,
    // and a negative number takes 10.
    return (std::bit_width(std::uint64_t(value) | 1) + bitsPerByte - 1) / bitsPerByte;
}

void NetworkBuffer::WriteVarInt64(std::int64_t value) {
    std::uint64_t bits = value;
    // Writes the lowest seven bits first: 300 becomes 0xAC, 0x02. The bits are unsigned, so
    // shifting a negative number brings in zeros and the loop ends.
    for (; bits > payloadBits; bits >>= bitsPerByte) WriteByte(bits | moreFollows);
    WriteByte(bits);
}

void NetworkBuffer::WriteByte(std::uint8_t value) {
    const char byte = value;
    WriteBytes({&byte, 1});
}

void NetworkBuffer::WriteFloat(float value) {
    // The lowest byte goes first on every machine: 1.0 becomes 00 00 80 3F.
    for (int shift = 0; shift < 32; shift += 8) WriteByte(std::bit_cast<std::uint32_t>(value) >> shift);
}

void NetworkBuffer::WriteBytes(std::string_view bytes) {
    // A buffer that was not made by ForWriting has no room.
    RequireRoom(int(bytes.size()), m_writable ? Remaining() : 0);
    m_offset += int(bytes.copy(m_writable + m_offset, bytes.size()));
}

void NetworkBuffer::WriteString(std::string_view text) {
    // An empty string is written as 1. ReadString also accepts 0 as empty.
    WriteVarInt32(int(text.size()) + 1);
    WriteBytes(text);
}

// `Bits` is an unsigned type with 32 or 64 bits. Even a -1 that was written with 64 bits can be read with 32 bits.
template <class Bits> Bits NetworkBuffer::ReadVarInt() {
    Bits bits = 0;
    for (unsigned shift = 0;; shift += bitsPerByte) {
        const std::uint8_t byte = ReadByte();
        // The modulo keeps the shift below the width of `Bits`, as C++ demands. In a -1 of ten
        // bytes, the sixth has the shift 35, which becomes 3 for 32 bits and sets bits that are
        // set already.
        bits |= Bits(byte & payloadBits) << shift % (8 * sizeof(Bits));
        if (!(byte & moreFollows)) return bits;
    }
}

int NetworkBuffer::ReadVarInt32() { return int(ReadVarInt<std::uint32_t>()); }
std::int64_t NetworkBuffer::ReadVarInt64() { return std::int64_t(ReadVarInt<std::uint64_t>()); }

int NetworkBuffer::ReadSInt32() {
    const unsigned bits = ReadVarInt32();
    // Undoes the zigzag order: 0, 1, 2, 3 become 0, -1, 1, -2.
    return int(bits >> 1 ^ -(bits & 1));
}

float NetworkBuffer::ReadFloat() {
    std::uint32_t bits = 0;
    for (int shift = 0; shift < 32; shift += 8) bits |= std::uint32_t(ReadByte()) << shift;
    return std::bit_cast<float>(bits);
}

std::string_view NetworkBuffer::ReadBytes(int length) {
    RequireRoom(length, Remaining());
    m_offset += length;
    // Returns a view of the buffer's bytes, not a copy.
    return {m_bytes.data() + m_offset - length, std::size_t(length)};
}

std::string NetworkBuffer::ReadString() {
    const unsigned lengthPlusOne = ReadVarInt32();
    if (lengthPlusOne == 0) return {};
    const std::string_view text = ReadBytes(int(lengthPlusOne - 1));
    // Text that is not valid UTF-8 is not rejected but encoded anew by way of UTF-32.
    return IsValidUtf8(text) ? std::string(text) : engine::ToUtf8(engine::ToUtf32(text));
}

int NetworkBuffer::ReadCount(int elementLength) {
    const int count = ReadVarInt32();
    // Dividing the room avoids the overflow that multiplying a huge count could cause.
    RequireRoom(count, Remaining() / elementLength);
    return count;
}
