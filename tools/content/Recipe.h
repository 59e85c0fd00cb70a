#pragma once
#include "engine/base/Loader.h"
#include <fmt/format.h>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The content builder: checks the files in content/ and packs them for the game.
namespace content {

using namespace engine;

class ContentFolder;

// An asset, template or scene that a recipe has made.
struct Product {
    std::string name;
    std::string className; // of an asset; empty for a template or scene
    Authored data;         // an asset's fields, or what a template file or scene file would contain
    // For a part: the asset or template to which it belongs, such as the atlas of a sprite. Otherwise empty. If the
    // part's name isn't unique, content can refer to the part as "owner/part".
    std::string owner;
    bool listed = false; // the catalogue lists this part, so its name must be unique
    std::string bundle;  // empty: the bundle that holds the source file
};

// One run of a recipe, with its source and its results. The recipe uses it as the Loader for its settings and reports
// mistakes to it. After a mistake, all results of the job are dropped.
class Job final : public Loader {
public:
    // Something that the job has read from the content folder, with a digest of what it got.
    struct Input {
        enum class Kind : char { File = 'f', Yaml = 'y', Listing = 'l', Presence = 'p' };
        std::string PresentDigest(const ContentFolder& folder) const;

        Kind kind;
        std::string path, digest;
    };
    struct File {
        std::string path, bytes;
    };
    struct Output {
        std::vector<Product> products;
        std::vector<File> files;
        // Names that the recipe declares or uses, such as text ids. In each, `text` is the name, and `name` is its kind
        // ("text id").
        std::vector<Authored> declared, mentioned;
        std::vector<Input> inputs;
    };

    Job(const ContentFolder& folder, std::string path, std::string name, Authored source);

    // The file's name without its extension, or the key under `assets:`.
    const std::string& Name() const { return m_name; }
    const std::string& Path() const { return m_path; } // of the source file, relative to content/
    // What is written under the recipe's key. If the recipe handles a file extension, the text of the whole file.
    const Authored& Source() const { return m_source; }

    // Reads another file. The path is relative to the folder of the source file or to content/. An absolute path leads
    // to a file of the system, such as a font. Reports a missing file at `from`. If `from` is null, reports it at the
    // source.
    std::optional<std::string> ReadFile(std::string_view path, const Authored* from = nullptr);
    std::optional<Authored> ReadYaml(std::string_view path, const Authored* from = nullptr);
    // Reads another source, by its path relative to content/. Returns nothing if that fails: the other source's own job
    // reports the mistake.
    std::optional<std::string> ReadNeighbour(std::string path);
    bool HasFile(std::string_view path);
    // Returns the sorted paths of all files in a folder and its subfolders, relative to content/.
    std::vector<std::string> ListFiles(std::string_view folder);

    // `fields` is a map like the one under `ClassName:` in a data asset. The returned reference is valid until the next
    // product is added.
    Product& AddAsset(std::string name, std::string className, Authored fields);
    Product& AddPart(std::string owner, std::string name, std::string className, Authored fields);
    // Adds a template. `tree` has the same keys as a template file. If it has the key `objects`, the result is a scene.
    Product& AddTemplate(std::string name, Authored tree);
    // Adds a plain file to the package. `path` is relative to the package folder.
    void AddFile(std::string path, std::string bytes);
    // Adds a name to a list. MentionCheck compares the names that content mentions with this list.
    void Declare(std::string_view list, std::string name);
    void Mention(std::string_view list, const Authored& data) override;

    // The results so far. For the builder, not for recipes.
    Output& Made() { return m_output; }

private:
    std::optional<std::string> Locate(std::string_view path);
    std::optional<std::string> Require(std::string_view path, const Authored* from);
    void NoteInput(Input::Kind kind, std::string path);

    const ContentFolder& m_folder;
    std::string m_path, m_name;
    Authored m_source;
    Output m_output;
};

// Turns one kind of source into assets. Define it as a global variable:
//   const Recipe meshes("mesh", &MakeMesh);                       YAML with the top key `mesh:`
//   const Recipe pictures(".svg", &MakePicture, Recipe::Slow{});  files with this extension
class Recipe {
public:
    // A slow recipe runs on any thread, so it must not create Tracked objects or use PooledList or Shared. Its results
    // are cached until one of its inputs or the code of the recipes changes.
    struct Slow {};

    Recipe(std::string_view key, void (*make)(Job& job), std::optional<Slow> slow = {});
    Recipe(const Recipe&) = delete;

    static const Recipe* Find(std::string_view key);
    static std::vector<std::string_view> Keys();

    const std::string_view key;
    void (*const make)(Job& job);
    const std::optional<Slow> slow;
};

// Makes a place at which a mistake can be reported, such as At("palette.yaml:12").
inline Authored At(std::string where) { return {.where = std::move(where)}; }

// Makes a field of a map: Authored::Map({Field("m_width", 64), Field("m_pixels", std::move(bytes))})
inline Authored Field(std::string name, Authored value) {
    value.name = std::move(name);
    return value;
}
inline Authored Field(std::string name, std::string text) { return Authored::Text(std::move(text), std::move(name)); }
template <class T>
    requires std::is_arithmetic_v<T>
Authored Field(std::string name, T number) {
    return Field(std::move(name), fmt::to_string(number));
}

}
