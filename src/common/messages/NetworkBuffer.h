#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// Reads or writes values in the server's wire format, in bytes that the caller owns. Throws std::out_of_range if a
// value does not fit in the rest of the bytes.
class NetworkBuffer {
public:
    explicit NetworkBuffer(std::string_view bytes) : m_bytes(bytes) {}
    static NetworkBuffer ForWriting(std::span<char> bytes);

    int Offset() const { return m_offset; }
    int Remaining() const { return int(m_bytes.size()) - m_offset; }
    void Skip(int length) { ReadBytes(length); }
    // Returns a part of this buffer as a new buffer. `offset` counts from the start of this buffer.
    NetworkBuffer SubRange(int offset, int length) const;

    static int VarInt32Length(int value) { return VarInt64Length(std::uint32_t(value)); }
    static int VarInt64Length(std::int64_t value);
    static int VarInt32ZigZagLength(int value) { return VarInt32Length(ZigZag(value)); }
    static int StringLength(std::string_view text) { return VarInt32Length(int(text.size()) + 1) + int(text.size()); }

    // Writes seven bits per byte, the lowest first. Negative numbers always take 5 bytes, or 10 bytes with
    // WriteVarInt64. Use WriteSInt32 for numbers that are often negative.
    void WriteVarInt32(int value) { WriteVarInt64(std::uint32_t(value)); }
    void WriteVarInt64(std::int64_t value);
    void WriteSInt32(int value) { WriteVarInt32(ZigZag(value)); }
    void WriteByte(std::uint8_t value);
    void WriteFloat(float value);
    void WriteBytes(std::string_view bytes);
    void WriteString(std::string_view text);

    int ReadVarInt32();
    std::int64_t ReadVarInt64();
    int ReadSInt32();
    std::uint8_t ReadByte() { return ReadBytes(1)[0]; }
    float ReadFloat();
    std::string_view ReadBytes(int length);
    // Replaces invalid UTF-8 by the replacement character U+FFFD.
    std::string ReadString();
    // Reads the number of elements in a list. Throws if the remaining bytes cannot contain so many elements.
    // `elementLength` is the minimum length of an element.
    int ReadCount(int elementLength);

private:
    static int ZigZag(int value) { return int(unsigned(value) << 1) ^ (value >> 31); }
    template <class Bits> Bits ReadVarInt();

    std::string_view m_bytes;
    char* m_writable = nullptr; // the start of m_bytes, or null if the bytes are read-only
    int m_offset = 0;
};
