/*
 * Edits a string behind a shared pointer and returns the same builder from each edit, so that
 * calls can be chained.
 */
#include "spare/core/text/OpString.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include <thread>

namespace Quovell {

OpString OpString::i() {
    static const std::thread::id owner = std::this_thread::get_id();
    static OpString shared = Large();
    return std::this_thread::get_id() == owner ? shared.Assign("") : Small();
}

// Changes the left operand too: after `a + "b"`, `a` itself ends in `b`.
OpString& OpString::operator+(std::string_view text) {
    *m_text += text;
    return *this;
}

OpString& OpString::Remove(std::size_t start, std::size_t length) {
    m_text->erase(start, length);
    return *this;
}

OpString& OpString::Replace(std::string_view oldValue, std::string_view newValue) {
    return Assign(engine::ReplaceAll(*m_text, oldValue, newValue));
}

OpString& OpString::Clear() {
    // Swaps with a new string because `clear()` would usually keep the capacity.
    std::string().swap(*m_text);
    return *this;
}

OpString& OpString::ToLower() { return Assign(engine::ToLower(*m_text)); }
OpString& OpString::ToUpper() { return Assign(engine::ToUpper(*m_text)); }

OpString& OpString::TrimStart() {
    const std::string_view kept = engine::Trimmed(*m_text);
    // `kept` is a view into the text, so the difference of the pointers counts the leading bytes
    // to remove: 2 for two spaces before `ab`.
    return kept.empty() ? *this : Remove(0, kept.data() - m_text->data());
}

OpString& OpString::TrimEnd() {
    const std::string_view kept = engine::Trimmed(*m_text);
    return kept.empty() ? *this : Remove(kept.data() + kept.size() - m_text->data(), std::string::npos);
}

OpString& OpString::Assign(std::string_view text) {
    *m_text = text;
    return *this;
}

}
