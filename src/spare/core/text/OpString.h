#pragma once
#include "engine/text/Numbers.h"
#include <string>
#include <string_view>

namespace Quovell {

// A text that grows by appending: `std::string name = OpString::i() + "ring_" + count`. Lengths count bytes.
class OpString {
public:
    explicit OpString(std::size_t capacity) { m_text.reserve(capacity); }
    static OpString Small() { return OpString(64); }
    static OpString Medium() { return OpString(256); }
    static OpString Large() { return OpString(1024); }
    // This thread's shared builder, emptied. Call nothing in the same expression that may use it too.
    static OpString& i();

    const std::string& ToString() const { return m_text; }
    operator std::string() const { return m_text; }
    std::size_t Capacity() const { return m_text.capacity(); }
    void SetCapacity(std::size_t capacity) { m_text.reserve(capacity); }
    std::size_t Length() const { return m_text.size(); }
    void SetLength(std::size_t length) { m_text.resize(length); }

    OpString& operator+(std::string_view text);
    OpString& operator+(const OpString& other) { return *this + other.m_text; }
    template <class T>
        requires std::is_arithmetic_v<T>
    OpString& operator+(T value) {
        if constexpr (std::is_same_v<T, char>) return *this + std::string_view(&value, 1);
        else return *this + engine::ToText(value);
    }

    OpString& Remove(std::size_t start, std::size_t length);
    OpString& Replace(std::string_view oldValue, std::string_view newValue);
    OpString& Clear(); // gives up its memory too
    OpString& ToLower();
    OpString& ToUpper();
    // A text of white space alone stays as it is.
    OpString& TrimStart();
    OpString& TrimEnd();
    OpString& Trim() { return TrimEnd().TrimStart(); }

private:
    OpString& Assign(std::string_view text);

    std::string m_text;
};

}

using Quovell::OpString;
