#pragma once
#include <expected>
#include <string>

namespace engine {

// A value, or a text that says what went wrong. For everything that can fail for outside reasons: files, network,
// saves, content.
template <class T = void> struct [[nodiscard]] Result : std::expected<T, std::string> {
    using std::expected<T, std::string>::expected;
};
using Failure = std::unexpected<std::string>;

}
