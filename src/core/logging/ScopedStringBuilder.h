#pragma once
#include <string>
#include <string_view>
#include <utility>

namespace Quovell {

// Collects the text of one report, and passes it to a callback at the end of its scope. Without a callback, ignores all
// text.
class [[nodiscard]] ScopedStringBuilder {
public:
    using DisposeCallback = void (*)(std::string text);

    ScopedStringBuilder() = default;
    ScopedStringBuilder(std::string buffer, DisposeCallback onDispose)
        : m_text(std::move(buffer)), m_disposeCallback(onDispose) {
        m_text.clear();
    }
    ScopedStringBuilder(ScopedStringBuilder&& other) noexcept
        : m_text(std::exchange(other.m_text, {})), m_disposeCallback(std::exchange(other.m_disposeCallback, nullptr)) {}
    ~ScopedStringBuilder() { Dispose(); }

    int Length() const { return int(m_text.size()); }
    void Append(std::string_view text) {
        if (m_disposeCallback) m_text += text;
    }
    void AppendLine(std::string_view text = {}) {
        Append(text);
        Append("\n");
    }
    void Dispose() {
        if (m_disposeCallback) std::exchange(m_disposeCallback, nullptr)(std::exchange(m_text, {}));
    }

private:
    std::string m_text;
    DisposeCallback m_disposeCallback = nullptr;
};

}

using Quovell::ScopedStringBuilder;
