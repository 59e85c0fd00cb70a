#pragma once
#include "core/QVCRC32.h"
#include <string>

namespace engine {
class Loader;
struct Authored;
}

// A text id: the hash of its name, whatever the case. The names are listed in content/texts/_ids.txt, so that a new one
// compiles nothing. Code writes "BUTTON_PLAY"_text, and a test sees that each of those has a text.
enum class Strings : int { NONE = QVCRC32::GenerateInt("NONE") };

// For names that are put together at run time.
constexpr Strings TextId(std::string_view name) { return Strings(QVCRC32::GenerateInt(name)); }
consteval Strings operator""_text(const char* name, std::size_t length) { return TextId({name, length}); }

// Authored by its name, which the builder checks as a mention of this list. Nothing stands for NONE.
inline constexpr std::string_view textIdList = "text id";
void LoadAuthored(Strings& id, const engine::Authored& data, engine::Loader& loader);

// The list as the builder packs it, one name a line.
inline constexpr std::string_view packagedTextIds = "text-ids";

namespace EnumExtentions {

// The name as it is listed; for an id that is not, its bits: "0x00000005".
std::string GetString(Strings id);

}
