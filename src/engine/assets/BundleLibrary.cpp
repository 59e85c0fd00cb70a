/*
 * Owns all open bundles and searches across them. Add gives callers with equal bytes and origin
 * the same bundle and counts them, and Release hands the bundle back when the last one is done.
 * The searches visit bundles in the order in which they were opened, so the earlier one comes
 * first among equal matches.
 */
#include "engine/assets/BundleLibrary.h"
#include "engine/io/Paths.h"
#include "engine/text/Unicode.h"
#include <algorithm>

namespace engine {
namespace {

bool EndsWithSteps(std::string_view path, std::string_view steps) {
    // The match must begin at a whole step: "hero" matches "art/hero" but not "art/superhero". The
    // sizes are compared first, so the index can't fall before the start.
    return path.ends_with(steps) && (path.size() == steps.size() || path[path.size() - steps.size() - 1] == '/');
}

// Returns whether the entry lies in the folder or asset `place`. For example, a sprite lies in its atlas.
bool LiesIn(const BundleEntry& entry, std::string_view place) {
    // A part has the path of its asset, so the path without its extension can name the place: a
    // part at "ui/icons.png" lies in "icons" as well as in "ui".
    const std::string_view stem = entry.path.substr(0, entry.path.size() - Paths::Extension(entry.path).size());
    return EndsWithSteps(Paths::Folder(entry.path), place) ||
           (entry.kind == BundleEntry::Kind::Part && EndsWithSteps(stem, place));
}

}

Result<Ref<AssetBundle>> BundleLibrary::Add(std::string bytes, AssetBundle::Origin origin) {
    for (const std::unique_ptr<AssetBundle>& bundle : m_bundles) {
        // Equal bytes aren't enough, because a download has fewer rights than a package.
        if (bundle->m_origin != origin || bundle->m_bytes != bytes) continue;
        ++bundle->m_users;
        return Ref(*bundle);
    }
    std::unique_ptr<AssetBundle> bundle(new AssetBundle(std::move(bytes), origin));
    // A bundle joins the list only after it was read. If that fails, it is destroyed here.
    if (const Result<> read = bundle->ReadContents(); !read) return Failure(read.error());
    return Ref(*m_bundles.emplace_back(std::move(bundle)));
}

std::unique_ptr<AssetBundle> BundleLibrary::Release(AssetBundle& bundle) {
    if (--bundle.m_users != 0) return nullptr;
    const auto place = std::ranges::find(m_bundles, &bundle, &std::unique_ptr<AssetBundle>::get);
    // Moved out before the erase, which would otherwise delete the bundle while its own Unload is
    // still running.
    std::unique_ptr<AssetBundle> released = std::move(*place);
    m_bundles.erase(place);
    return released;
}

std::vector<BundledEntry> BundleLibrary::Candidates(std::string_view reference, BundledEntry from) const {
    const std::string_view name = Paths::FileName(reference);
    // Only the folder is put in lower case, like the stored paths. Names keep their capitals and
    // must match exactly.
    const std::string place = ToLower(Paths::Folder(reference));
    std::vector<BundledEntry> found;
    for (const std::unique_ptr<AssetBundle>& bundle : m_bundles) {
        // A downloaded bundle is searched only for references that come from itself.
        if (bundle->IsDownloaded() && bundle.get() != from.bundle) continue;
        for (const BundleEntry* entry : bundle->Named(name))
            if (entry->kind <= BundleEntry::Kind::Template && (place.empty() || LiesIn(*entry, place)))
                found.push_back({bundle.get(), entry});
    }

    // The nearest candidates come first: 0 for the same path in the same bundle, 1 for the same
    // bundle, 2 for another. `from.entry` is read only if the bundles match, so it may be null
    // when `from.bundle` is null.
    const auto distance = [&](const BundledEntry& candidate) {
        if (candidate.bundle != from.bundle) return 2;
        return candidate.entry->path == from.entry->path ? 0 : 1;
    };
    if (found.size() > 1) std::ranges::stable_sort(found, {}, distance);
    return found;
}

std::optional<BundledEntry> BundleLibrary::FindScene(std::string_view name) const {
    for (const std::unique_ptr<AssetBundle>& bundle : m_bundles)
        if (const BundleEntry* entry = bundle->FindEntry(BundleEntry::Kind::Scene, name))
            return BundledEntry{bundle.get(), entry};
    return {};
}

}
