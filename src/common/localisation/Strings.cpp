/*
 * Converts between text ids and their names. Names in content files are hashed while they load. A
 * hash cannot be reversed, so the way back searches the packaged list of names.
 */
#include "common/localisation/Strings.h"
#include "core/Engine.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"

namespace {

// The names of all text ids. The list is read at its first use, because names are rarely needed.
struct TextIdNames {
    TextIdNames() {
        // If the list cannot be read, byId stays empty and GetString returns a number for each id.
        Result<std::vector<std::string>> names = Files::ReadLines(Paths::Join(Folders::Package(), packagedTextIds));
        if (!names) LogError("The text ids have no names: {}", names.error());
        else
            for (const std::string& name : *names) byId.emplace(TextId(name), name);
    }

    std::unordered_map<Strings, std::string> byId;
};

}

void LoadAuthored(Strings& id, const Authored& data, Loader& loader) {
    if (!data.IsText()) return loader.Mistake(data, "a text id is written as its name");
    id = data.IsEmpty() ? Strings::NONE : TextId(data.text);
    if (id != Strings::NONE) loader.Mention(textIdList, data);
}

std::string EnumExtentions::GetString(Strings id) {
    const auto& names = Shared<TextIdNames>().byId;
    const auto found = names.find(id);
    // The cast keeps negative ids at eight digits: -1 becomes "0xFFFFFFFF".
    return found == names.end() ? fmt::format("0x{:08X}", unsigned(id)) : found->second;
}
