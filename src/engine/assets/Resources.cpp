/*
 * Finds and unloads content by going through the package's entries. Each function first gets the
 * open package and does nothing, or returns an empty list, if it can't be opened.
 */
#include "engine/assets/Resources.h"
#include "engine/assets/ContentLoader.h"
#include "engine/assets/Package.h"
#include "engine/io/Paths.h"
#include "engine/text/Unicode.h"

namespace engine::Resources {
namespace {

Ref<AssetBundle> OpenPackage() { return Package::Open().value_or(nullptr); }

}

void LoadInto(void* reference, const Shape& shape, std::string_view path) {
    const Ref<AssetBundle> package = OpenPackage();
    if (!package) return;
    const std::string stem = std::string(folder) + ToLower(path);
    // What follows the stem must be just the extension: "UI/Icon" finds "resources/ui/icon.png"
    // but not "resources/ui/icon_big.png". Several entries can match, so the search goes on until
    // PointAt accepts one.
    for (const BundleEntry& entry : package->Entries())
        if (entry.path.starts_with(stem) && entry.path.substr(stem.size()) == Paths::Extension(entry.path))
            if (PointAt(reference, shape, package->Load(entry))) return;
}

std::vector<Ref<Asset>> LoadAll(const Type& type) {
    std::vector<Ref<Asset>> found;
    if (const Ref<AssetBundle> package = OpenPackage())
        for (const BundleEntry& entry : package->Entries())
            if (FindMakeable(entry.className, type)) found.push_back(package->Load(entry).As<Asset>());
    return found;
}

void Unload(Ref<Tracked> resource) {
    const Ref<AssetBundle> package = OpenPackage();
    // A null resource must stop here, or it would match an entry for which IfLoaded gives null.
    if (!package || !resource) return;
    for (const BundleEntry& entry : package->Entries()) {
        if (package->IfLoaded(entry) != resource) continue;
        for (const BundleEntry* neighbour : package->AtPath(entry.path)) package->Unload(*neighbour);
        return;
    }
}

}
