#pragma once
#include "engine/base/Memory.h"
#include <fmt/format.h>
#include <iterator>
#include <string>

namespace engine {

class DateTime;
struct DateForm;

// A string in the main thread's memory pool, for texts that are built again and again. Other threads must use
// std::string.
using PooledText = std::basic_string<char, std::char_traits<char>, Memory::Allocator<char>>;

template <class... Values> PooledText FormatPooled(fmt::format_string<Values...> pattern, Values&&... values) {
    PooledText text;
    fmt::format_to(std::back_inserter(text), pattern, std::forward<Values>(values)...);
    return text;
}
PooledText ToPooledText(DateTime date, DateForm form); // the same text as ToText()

}
