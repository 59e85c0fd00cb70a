#pragma once
#include "core/QVCRC32.h"
#include <string>

namespace engine {
class Loader;
struct Authored;
}

// A text id: the hash of the text's name. In code, write "BUTTON_PLAY"_text. The file content/texts/_ids.txt lists all
// names.
enum class Strings : int { NONE = QVCRC32::GenerateInt("NONE") };

// For a fixed name, write for example "BUTTON_PLAY"_text.
constexpr Strings TextId(std::string_view name) { return Strings(QVCRC32::GenerateInt(name)); }
consteval Strings operator""_text(const char* name, std::size_t length) { return TextId({name, length}); }

// The content builder collects the ids of all translated texts in a list with this name. It reports an error if a
// content file uses an id that is not in the list.
inline constexpr std::string_view textIdList = "text id";
// Reads the name of a text, such as BUTTON_PLAY, from a content file, and converts the name to an id. An empty name
// means NONE.
void LoadAuthored(Strings& id, const engine::Authored& data, engine::Loader& loader);

// The file that lists the names of all text ids, one per line. Installed with the game.
inline constexpr std::string_view packagedTextIds = "text-ids";

namespace EnumExtentions {

// Returns the name of a text id, such as "BUTTON_PLAY". If the id has no known name, returns its number, such as
// "0x00000005".
std::string GetString(Strings id);

}
