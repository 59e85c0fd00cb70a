#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// A cursor over somebody else's bytes that reads and writes the values of the server's wire format. Whatever would pass
// its end throws std::out_of_range, before anything is allocated.
class NetworkBuffer {
public:
    explicit NetworkBuffer(std::string_view bytes) : m_bytes(bytes) {}
    static NetworkBuffer ForWriting(std::span<char> bytes);

    int Offset() const { return m_offset; }
    int Remaining() const { return int(m_bytes.size()) - m_offset; }
    void Skip(int length) { ReadBytes(length); }
    // Counted from this buffer's start; this one does not move.
    NetworkBuffer SubRange(int offset, int length) const;

    static int VarInt32Length(int value) { return VarInt64Length(std::uint32_t(value)); }
    static int VarInt64Length(std::int64_t value);
    static int VarInt32ZigZagLength(int value) { return VarInt32Length(ZigZag(value)); }
    static int StringLength(std::string_view text) { return VarInt32Length(int(text.size()) + 1) + int(text.size()); }

    // Seven bits a byte, the lowest first. A negative number takes 5 or 10 bytes, but for the zigzag form.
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
    // Invalid UTF-8 reads as the replacement character.
    std::string ReadString();
    // The count of a list whose elements take at least that many bytes each.
    int ReadCount(int elementLength);

private:
    static int ZigZag(int value) { return int(unsigned(value) << 1) ^ (value >> 31); }
    template <class Bits> Bits ReadVarInt();

    std::string_view m_bytes;
    char* m_writable = nullptr; // the same bytes, if they may be written
    int m_offset = 0;
};
