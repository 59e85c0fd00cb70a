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

// Assets, templates and scenes that are loaded and unloaded together. Each asset is made when it is first asked for, by
// code or by a reference, and is one object from then on. The BundleLibrary owns the bundles.
class AssetBundle final : public Tracked {
public:
    enum class Origin : bool {
        Package,
        Download // it may use only what is DOWNLOADABLE, and no other bundle refers to it
    };

    // The game gets its bundles from a BundleRequest. Opening the same bytes again gives the same bundle, which then
    // stays until it has been unloaded as often.
    static Result<Ref<AssetBundle>> Open(std::string bytes, Origin origin = Origin::Package);
    // Takes its assets and templates along. Copies of templates and loaded scenes live on.
    void Unload();

    std::string_view Name() const { return m_contents.name; }
    std::size_t Nodes() const { return m_contents.nodes; } // of authored data
    bool IsDownloaded() const { return m_origin == Origin::Download; }
    // Of a downloaded bundle: the first thing in it that it may not use. Empty if there is none so far.
    const std::string& Misuse() const { return m_misuse; }
    void NoteMisuse(std::string what) {
        if (m_misuse.empty()) m_misuse = std::move(what);
    }
    // Of its assets and templates, in stored order and lower case.
    std::vector<std::string> AssetPaths() const;

    // The first at this path that is a T: an asset, one of its parts, a template as Object, or a component at the root
    // of a template. None if there is no such.
    template <class T = Tracked> Ref<T> Load(std::string_view path) {
        Ref<T> found;
        LoadInto(&found, ShapeOf<Ref<T>>(), path);
        return found;
    }
    // The asset at this path and its parts, in stored order.
    template <class T = Asset> std::vector<Ref<T>> LoadAll(std::string_view path) {
        std::vector<Ref<T>> found;
        for (const BundleEntry* entry : AtPath(path))
            if (const Ref<T> fitting = Load(*entry).template As<T>()) found.push_back(fitting);
        return found;
    }
    // The same two over frames. They give nothing if the bundle goes meanwhile.
    template <class T = Tracked> static RoutineOf<Ref<T>> LoadLater(Ref<AssetBundle> bundle, std::string path) {
        co_await NextFrame();
        co_return bundle ? bundle->Load<T>(path) : Ref<T>();
    }
    template <class T = Asset>
    static RoutineOf<std::vector<Ref<T>>> LoadAllLater(Ref<AssetBundle> bundle, std::string path) {
        co_await NextFrame();
        co_return bundle ? bundle->LoadAll<T>(path) : std::vector<Ref<T>>();
    }

    // Entry by entry, for the rest of this module and the builder.
    std::span<const BundleEntry> Entries() const { return m_contents.entries; }
    std::span<const BundleEntry* const> AtPath(std::string_view path) const;
    std::span<const BundleEntry* const> Named(std::string_view name) const;
    const BundleEntry* FindEntry(BundleEntry::Kind kind, std::string_view name) const;
    Ref<Tracked> Load(const BundleEntry& entry); // none for scenes and notes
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
    std::vector<Ref<Tracked>> m_loaded; // for each entry
    int m_users = 1;
};

}
