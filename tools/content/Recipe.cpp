/*
 * Finds recipes by their key and gives a running recipe its Job, through which it reads other
 * files and hands over what it makes. Each lookup, read or listing is noted as an input with a
 * digest of its present state, even if nothing was found. Calling PresentDigest() again later
 * shows whether that input has changed.
 */
#include "content/Recipe.h"
#include "content/ContentFolder.h"
#include "engine/assets/BundleFormat.h"
#include "engine/io/Crypto.h"
#include "engine/io/Paths.h"
#include <filesystem>
#include <map>

namespace content {
namespace {

std::map<std::string_view, const Recipe*>& Recipes() {
    // Recipes are static objects in several source files, and the order in which those are
    // constructed is not fixed. A static variable inside the function exists as soon as the first
    // recipe needs it.
    static std::map<std::string_view, const Recipe*> recipes;
    return recipes;
}

std::string Normal(std::string_view path) { return std::filesystem::path(path).lexically_normal().generic_string(); }

std::string Beside(std::string_view file, std::string_view path) {
    // From "ui/menu.yaml", the path "../a.png" leads to "a.png".
    return Normal((std::filesystem::path(Paths::Folder(file)) / path).generic_string());
}

}

Recipe::Recipe(std::string_view key, void (*make)(Job& job), std::optional<Slow> slow)
    : key(key), make(make), slow(slow) {
    // The map keeps the address of the recipe and a view of its key, so both must last as long as
    // the map is used.
    if (!Recipes().emplace(key, this).second) throw std::logic_error(fmt::format("two recipes have the key {}", key));
}

const Recipe* Recipe::Find(std::string_view key) {
    const auto found = Recipes().find(key);
    return found == Recipes().end() ? nullptr : found->second;
}

std::vector<std::string_view> Recipe::Keys() {
    std::vector<std::string_view> keys;
    for (const auto& recipe : Recipes()) keys.push_back(recipe.first);
    return keys;
}

std::string Job::Input::PresentDigest(const ContentFolder& folder) const {
    // Mistakes are dropped here, since this only compares states. A file that can't be read gets a
    // fixed digest, so the digest changes once it can be read.
    Loader unheard;
    switch (kind) {
    case Kind::File: return Crypto::Md5(folder.ReadFile(path, unheard).value_or("unreadable"));
    case Kind::Yaml:
        // Uses the data that was read, not the text of the file.
        return Crypto::Md5(EncodeAuthored(folder.ReadYaml(path, unheard).value_or(Authored::Text("unreadable"))));
    // Covers the names of the files, not their contents.
    case Kind::Listing: return Crypto::Md5(fmt::to_string(fmt::join(folder.ListFiles(path), "\n")));
    case Kind::Presence: return folder.HasFile(path) ? "there" : "missing";
    }
    return {};
}

Job::Job(const ContentFolder& folder, std::string path, std::string name, Authored source)
    : m_folder(folder), m_path(std::move(path)), m_name(std::move(name)), m_source(std::move(source)) {}

void Job::NoteInput(Input::Kind kind, std::string path) {
    Input& input = m_output.inputs.emplace_back(kind, std::move(path));
    input.digest = input.PresentDigest(m_folder);
}

std::optional<std::string> Job::Locate(std::string_view path) {
    // A path is tried beside the job's own file first and then from the top of the content folder.
    // The failed attempt is noted as well, because a file that appears there later would be chosen
    // instead.
    for (const std::string& candidate : {Beside(m_path, path), Normal(path)}) {
        NoteInput(Input::Kind::Presence, candidate);
        if (m_folder.HasFile(candidate)) return candidate;
    }
    return {};
}

std::optional<std::string> Job::Require(std::string_view path, const Authored* from) {
    if (std::optional<std::string> found = Locate(path)) return found;
    // `known` holds views of these strings, so the list must stay alive and unchanged. Files in
    // the job's own folder are offered twice, with the full and the short path, as both can be
    // written.
    std::vector<std::string> files = m_folder.ListFiles();
    const std::string ownFolder = std::string(Paths::Folder(m_path)) + "/";
    std::vector<std::string_view> known(files.begin(), files.end());
    for (const std::string_view file : files)
        if (file.starts_with(ownFolder)) known.push_back(file.substr(ownFolder.size()));
    Unknown(from ? *from : m_source, "file", path, known);
    return {};
}

// A missing file is no mistake here, but the question still counts as an input.
bool Job::HasFile(std::string_view path) { return Locate(path).has_value(); }

std::optional<std::string> Job::ReadFile(std::string_view path, const Authored* from) {
    const std::optional<std::string> found = Require(path, from);
    if (!found) return {};
    NoteInput(Input::Kind::File, *found);
    return m_folder.ReadFile(*found, *this);
}

std::optional<std::string> Job::ReadNeighbour(std::string path) {
    // The path is used as it is, without a search. A missing file is not reported, yet it is an
    // input, so its later appearance is noticed.
    NoteInput(Input::Kind::File, path);
    Loader unheard;
    return m_folder.ReadFile(path, unheard);
}

std::optional<Authored> Job::ReadYaml(std::string_view path, const Authored* from) {
    const std::optional<std::string> found = Require(path, from);
    if (!found) return {};
    NoteInput(Input::Kind::Yaml, *found);
    return m_folder.ReadYaml(*found, *this);
}

std::vector<std::string> Job::ListFiles(std::string_view folder) {
    for (const std::string& candidate : {Beside(m_path, folder), Normal(folder)}) {
        // Noted before the folder turns out to be empty, so that a first file added there changes
        // the digest.
        NoteInput(Input::Kind::Listing, candidate);
        if (std::vector<std::string> files = m_folder.ListFiles(candidate); !files.empty()) return files;
    }
    return {};
}

Product& Job::AddAsset(std::string name, std::string className, Authored fields) {
    return m_output.products.emplace_back(std::move(name), std::move(className), std::move(fields));
}

Product& Job::AddPart(std::string owner, std::string name, std::string className, Authored fields) {
    return m_output.products.emplace_back(std::move(name), std::move(className), std::move(fields), std::move(owner));
}

// A template is a product without a class name.
Product& Job::AddTemplate(std::string name, Authored tree) { return AddAsset(std::move(name), {}, std::move(tree)); }

void Job::AddFile(std::string path, std::string bytes) {
    m_output.files.push_back({std::move(path), std::move(bytes)});
}

void Job::Declare(std::string_view list, std::string name) {
    // The list becomes the field's name and the declared name its text.
    m_output.declared.push_back(Authored::Text(std::move(name), std::string(list)));
}

void Job::Mention(std::string_view list, const Authored& data) {
    m_output.mentioned.push_back(Field(std::string(list), data));
}

}
