#pragma once
#include "engine/text/Numbers.h"
#include <memory>
#include <string>
#include <string_view>

namespace Quovell {

// Builds a text piece by piece: `std::string name = OpString::i() + "ring_" + count`. Lengths are in bytes. Copies
// share one text.
class OpString {
public:
    explicit OpString(std::size_t capacity) { m_text->reserve(capacity); }
    static OpString Small() { return OpString(64); }
    static OpString Medium() { return OpString(256); }
    static OpString Large() { return OpString(1024); }
    // Empties and returns the shared builder of the first thread that calls this function. Don't use it twice in one
    // expression, not even in a function that the expression calls. Other threads get a new small builder.
    static OpString i();

    const std::string& ToString() const { return *m_text; }
    operator std::string() const { return *m_text; }
    std::size_t Capacity() const { return m_text->capacity(); }
    void SetCapacity(std::size_t capacity) { m_text->reserve(capacity); }
    std::size_t Length() const { return m_text->size(); }
    void SetLength(std::size_t length) { m_text->resize(length); }

    OpString& operator+(std::string_view text);
    OpString& operator+(const OpString& other) { return *this + *other.m_text; }
    template <class T>
        requires std::is_arithmetic_v<T>
    OpString& operator+(T value) {
        if constexpr (std::is_same_v<T, char>) return *this + std::string_view(&value, 1);
        else return *this + engine::ToText(value);
    }

    OpString& Remove(std::size_t start, std::size_t length);
    OpString& Replace(std::string_view oldValue, std::string_view newValue);
    OpString& Clear(); // also frees the memory
    OpString& ToLower();
    OpString& ToUpper();
    // Removes white space at the start. A text that contains only white space stays unchanged.
    OpString& TrimStart();
    OpString& TrimEnd();
    OpString& Trim() { return TrimEnd().TrimStart(); }

private:
    OpString& Assign(std::string_view text);

    const std::shared_ptr<std::string> m_text = std::make_shared<std::string>();
};

}

using Quovell::OpString;
