#pragma once
#include "engine/base/Loader.h"
#include <fmt/format.h>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The content builder. Its files say `using namespace engine` here, as the game's do.
namespace content {

using namespace engine;

class ContentFolder;

// An asset, template or scene that a recipe has made.
struct Product {
    std::string name;
    std::string className; // of an asset; empty for a template or scene
    Authored data;         // an asset's fields, or a tree in the ordinary form
    // A part lies at the path of the asset or template that owns it, as a sprite in its atlas. Its name need not be
    // unique: "owner/part" refers to it, and so does "part" alone, looking first among the parts of the same owner.
    std::string owner;
    bool listed = false; // a part that the catalogue lists; its name must then be unique
    std::string bundle;  // where it goes, if not into the bundle of its source file
};

// One run of a recipe: what it is given and what it makes. It is also the loader of the recipe's own records and takes
// its mistakes; after a mistake nothing that was made is used.
class Job final : public Loader {
public:
    // What has been asked of the content folder, and a digest of the answer.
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
        std::vector<Authored> declared, mentioned; // each named like its list
        std::vector<Input> inputs;
    };

    Job(const ContentFolder& folder, std::string path, std::string name, Authored source);

    const std::string& Name() const { return m_name; } // of the file without extension, or the key under `assets:`
    const std::string& Path() const { return m_path; } // of the file, from content/
    // What stands under the recipe's key; for a recipe of an extension, the whole file as a text.
    const Authored& Source() const { return m_source; }

    // Other files of the content. A path is tried from the source's folder, then from content/; one that begins with
    // "/" is a file of the system, such as a font. What is missing is a mistake, told at `from` or else at the source.
    std::optional<std::string> ReadFile(std::string_view path, const Authored* from = nullptr);
    std::optional<Authored> ReadYaml(std::string_view path, const Authored* from = nullptr);
    // Another source, by its path from content/. Its own job tells what is wrong with it; here it is none then.
    std::optional<std::string> ReadNeighbour(std::string path);
    bool HasFile(std::string_view path);
    // The paths from content/ of all files in and below a folder, sorted.
    std::vector<std::string> ListFiles(std::string_view folder);

    // `fields` is a map, as under `ClassName:` in a data asset. Each answer lasts until the next product is added.
    Product& AddAsset(std::string name, std::string className, Authored fields);
    Product& AddPart(std::string owner, std::string name, std::string className, Authored fields);
    // The tree may use `like` and all else that a template file may. With the key `objects` it is a scene.
    Product& AddTemplate(std::string name, Authored tree);
    // A plain file, by its path in the package.
    void AddFile(std::string path, std::string bytes);
    // Puts a name on a list against which mentions are checked: see MentionCheck.
    void Declare(std::string_view list, std::string name);
    void Mention(std::string_view list, const Authored& data) override;

    // For the builder.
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

// Turns one kind of source into assets. It is a variable of its source file:
//   const Recipe meshes("mesh", &MakeMesh);                       YAML with the top key `mesh:`
//   const Recipe pictures(".svg", &MakePicture, Recipe::Slow{});  files with this extension
class Recipe {
public:
    // A slow recipe runs on any thread, so it makes nothing Tracked and uses no PooledList or Shared. What it makes is
    // kept until one of its inputs or the code of the recipes changes.
    struct Slow {};

    Recipe(std::string_view key, void (*make)(Job& job), std::optional<Slow> slow = {});
    Recipe(const Recipe&) = delete;

    static const Recipe* Find(std::string_view key);
    static std::vector<std::string_view> Keys();

    const std::string_view key;
    void (*const make)(Job& job);
    const std::optional<Slow> slow;
};

// A place to tell a mistake at.
inline Authored At(std::string where) { return {.where = std::move(where)}; }

// For fields that recipes write: Authored::Map({Field("m_width", 64), Field("m_pixels", std::move(bytes))})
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
