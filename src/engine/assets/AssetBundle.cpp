/*
 * Indexes the entries of a bundle and creates their content on demand. ReadContents runs once,
 * before any lookup, and builds two sorted lists of pointers into the entries for binary search.
 * `m_loaded` runs parallel to the entries and remembers what ContentLoader has created, so a
 * repeated Load returns the same content. BundleLibrary owns the bundles and counts their users.
 */
#include "engine/assets/AssetBundle.h"
#include "engine/assets/BundleLibrary.h"
#include "engine/assets/ContentLoader.h"
#include "engine/base/Shared.h"
#include "engine/text/Unicode.h"
#include <algorithm>

namespace engine {

using Kind = BundleEntry::Kind;

Result<Ref<AssetBundle>> AssetBundle::Open(std::string bytes, Origin origin) {
    return Shared<BundleLibrary>().Add(std::move(bytes), origin);
}

Result<> AssetBundle::ReadContents() {
    Result<BundleContents> contents = DecodeBundle(m_bytes);
    if (!contents) return Failure(contents.error());
    m_contents = std::move(*contents);
    m_loaded.resize(Entries().size());
    // From here on the list of entries must not change: these pointers and the indices of
    // `m_loaded` depend on its storage.
    for (const BundleEntry& entry : Entries()) m_byPath.push_back(&entry);
    m_byName = m_byPath;
    // A stable sort keeps entries with equal keys in stored order, which LoadAll promises and
    // which decides the first match elsewhere.
    std::ranges::stable_sort(m_byPath, {}, &BundleEntry::path);
    std::ranges::stable_sort(m_byName, {}, &BundleEntry::name);
    return {};
}

void AssetBundle::Unload() {
    // Null as long as other users remain. Otherwise `self` keeps this bundle alive until the
    // function returns, and then deletes it.
    const std::unique_ptr<AssetBundle> self = Shared<BundleLibrary>().Release(*this);
    if (!self) return;
    EndLife(); // makes all Refs to this bundle null, so that nothing is loaded from it while its assets are destroyed
    for (const BundleEntry& entry : Entries()) Unload(entry);
}

void AssetBundle::Unload(const BundleEntry& entry) {
    const Ref<Tracked> loaded = IfLoaded(entry);
    if (const Ref<Asset> asset = loaded.As<Asset>()) asset->Destroy();
    if (const Ref<Object> root = loaded.As<Object>()) root->DestroyNow();
}

std::vector<std::string> AssetBundle::AssetPaths() const {
    std::vector<std::string> paths;
    for (const BundleEntry& entry : Entries())
        if (entry.kind == Kind::Asset || entry.kind == Kind::Template) paths.emplace_back(entry.path);
    return paths;
}

std::span<const BundleEntry* const> AssetBundle::AtPath(std::string_view path) const {
    // The stored paths are in lower case, so the search text must be too. The result points into
    // `m_byPath`, not into the temporary text.
    return std::ranges::equal_range(m_byPath, std::string_view(ToLower(path)), {}, &BundleEntry::path);
}

std::span<const BundleEntry* const> AssetBundle::Named(std::string_view name) const {
    return std::ranges::equal_range(m_byName, name, {}, &BundleEntry::name);
}

const BundleEntry* AssetBundle::FindEntry(Kind kind, std::string_view name) const {
    for (const BundleEntry* entry : Named(name))
        if (entry->kind == kind) return entry;
    return nullptr;
}

void AssetBundle::LoadInto(void* reference, const Shape& shape, std::string_view path) {
    // An asset and its parts share a path. The first entry that fits the reference's type wins, so
    // a request for a sprite passes over its atlas, although the atlas gets loaded.
    for (const BundleEntry* entry : AtPath(path))
        if (PointAt(reference, shape, Load(*entry))) return;
}

Ref<Tracked> AssetBundle::Load(const BundleEntry& entry) {
    // The index comes from the entry's address, so `entry` must be an element of Entries() and not
    // a copy.
    Ref<Tracked>& loaded = m_loaded[&entry - Entries().data()];
    // Relies on the order of the kinds: Scene and Note come after Template, and their slots stay
    // null.
    if (loaded || entry.kind > Kind::Template) return loaded;
    ContentLoader loader({this, &entry});
    if (entry.kind == Kind::Template) loader.LoadTemplate(loaded);
    else loader.LoadAsset(loaded);
    return loaded;
}

void AssetBundle::Fill(Scene& scene, const BundleEntry& entry) { ContentLoader({this, &entry}).LoadScene(scene); }

}
