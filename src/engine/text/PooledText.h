#pragma once
#include "engine/base/Memory.h"
#include <fmt/format.h>
#include <iterator>
#include <string>

namespace engine {

class DateTime;
struct DateForm;

// A std::string from the pool of the main thread, for what is written again and again, such as the names of saved
// values: once the pool is warm it leaves the heap alone. Other threads get a copy as a std::string.
using PooledText = std::basic_string<char, std::char_traits<char>, Memory::Allocator<char>>;

template <class... Values> PooledText FormatPooled(fmt::format_string<Values...> pattern, Values&&... values) {
    PooledText text;
    fmt::format_to(std::back_inserter(text), pattern, std::forward<Values>(values)...);
    return text;
}
PooledText ToPooledText(DateTime date, DateForm form); // the same as ToText()

}
