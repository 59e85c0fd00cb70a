/*
 * Escapes addresses through the engine, with extra care for plus signs if the input contains
 * spaces.
 */
#include "core/files/UrlUtils.h"
#include "engine/io/Urls.h"
#include "engine/text/Strings.h"
#include <algorithm>

namespace Quovell::UrlUtils {

std::string GetEscaped(std::string_view url) {
    const std::string escaped = engine::Urls::Escaped(url);
    const bool wasParsed = !escaped.contains(' ');
    if (!url.contains(' ') || !wasParsed) return escaped;
    // Without a "?", find returns npos, and the minimum makes the whole text count as path.
    const std::size_t query = std::min(escaped.find('?'), escaped.size());
    // Escape "+" only before the "?": "a+b?c+d" becomes "a%2Bb?c+d".
    return engine::ReplaceAll(escaped.substr(0, query), "+", "%2B") + escaped.substr(query);
}

}
