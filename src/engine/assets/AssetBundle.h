#pragma once
#include "engine/assets/BundleFormat.h"
#include "engine/base/Asset.h"
#include "engine/base/Routine.h"
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Scene;

// A collection of assets, templates and scenes, owned by the BundleLibrary. Each asset is created when it is first
// requested. Unloading the bundle destroys all its assets.
class AssetBundle final : public Tracked {
public:
    enum class Origin : bool {
        Package,
        // A bundle from the network. It may only use classes and functions with the macro DOWNLOADABLE, and other
        // bundles can't refer to its assets.
        Download
    };

    // Opens a bundle, or returns the open bundle that has the same bytes. Each Open needs one Unload. Game code should
    // open bundles with a BundleRequest.
    static Result<Ref<AssetBundle>> Open(std::string bytes, Origin origin = Origin::Package);
    // Must be called once for each Open. The last call destroys the bundle's assets and templates. Scenes and copies of
    // templates stay.
    void Unload();

    std::string_view Name() const { return m_contents.name; }
    std::size_t Nodes() const { return m_contents.nodes; } // size of the content: the number of texts, lists and maps
    bool IsDownloaded() const { return m_origin == Origin::Download; }
    // Returns the first forbidden class or function in this downloaded bundle, or an empty text. Only classes and
    // functions with the macro DOWNLOADABLE are allowed.
    const std::string& Misuse() const { return m_misuse; }
    void NoteMisuse(std::string what) {
        if (m_misuse.empty()) m_misuse = std::move(what);
    }
    // Returns the paths of all assets and templates, in stored order and in lower case.
    std::vector<std::string> AssetPaths() const;

    // Returns the asset or object template at this path, or null. For an object template, T is Object, or the class of
    // a component on the template's root object.
    template <class T = Tracked> Ref<T> Load(std::string_view path) {
        Ref<T> found;
        LoadInto(&found, ShapeOf<Ref<T>>(), path);
        return found;
    }
    // Loads the asset at this path and its parts, such as the sprites of an atlas, in stored order.
    template <class T = Asset> std::vector<Ref<T>> LoadAll(std::string_view path) {
        std::vector<Ref<T>> found;
        for (const BundleEntry* entry : AtPath(path))
            if (const Ref<T> fitting = Load(*entry).template As<T>()) found.push_back(fitting);
        return found;
    }
    // Like Load, but in the next frame. Returns null if the bundle has been unloaded by then.
    template <class T = Tracked> static RoutineOf<Ref<T>> LoadLater(Ref<AssetBundle> bundle, std::string path) {
        co_await NextFrame();
        co_return bundle ? bundle->Load<T>(path) : Ref<T>();
    }
    // Like LoadAll, but in the next frame. Returns an empty list if the bundle has been unloaded by then.
    template <class T = Asset>
    static RoutineOf<std::vector<Ref<T>>> LoadAllLater(Ref<AssetBundle> bundle, std::string path) {
        co_await NextFrame();
        co_return bundle ? bundle->LoadAll<T>(path) : std::vector<Ref<T>>();
    }

    // Only for the engine and the content builder: the game loads assets by path.
    std::span<const BundleEntry> Entries() const { return m_contents.entries; }
    std::span<const BundleEntry* const> AtPath(std::string_view path) const;
    std::span<const BundleEntry* const> Named(std::string_view name) const;
    const BundleEntry* FindEntry(BundleEntry::Kind kind, std::string_view name) const;
    Ref<Tracked> Load(const BundleEntry& entry); // returns null for an entry of the kind Scene or Note
    Ref<Tracked> IfLoaded(const BundleEntry& entry) const { return m_loaded[&entry - Entries().data()]; }
    void Unload(const BundleEntry& entry);
    void Fill(Scene& scene, const BundleEntry& entry);

private:
    friend class BundleLibrary;
    AssetBundle(std::string bytes, Origin origin) : m_bytes(std::move(bytes)), m_origin(origin) {}
    Result<> ReadContents();
    void LoadInto(void* reference, const Shape& shape, std::string_view path);

    const std::string m_bytes;
    const Origin m_origin;
    std::string m_misuse;
    BundleContents m_contents;
    std::vector<const BundleEntry*> m_byPath, m_byName;
    std::vector<Ref<Tracked>> m_loaded; // m_loaded[i] is the loaded content of Entries()[i], or null
    int m_users = 1;
};

}
