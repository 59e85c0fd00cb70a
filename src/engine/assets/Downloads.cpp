/*
 * Opens a bundle from the network and tries it out by loading its entries one after another.
 * Memory is checked before and after, and the first entry that causes misuse ends the trial. A
 * bundle that fails is unloaded, and the caller gets only the reason.
 */
#include "engine/assets/Downloads.h"
#include "engine/graphics/assets/Texture.h"

namespace engine::Downloads {
namespace {

// Limits for a downloaded bundle. They are many times higher than any bundle of the game needs.
constexpr std::size_t mostNodes = 50'000;
// 64 << 20 is 67,108,864 bytes, for all pictures of a bundle together.
constexpr std::int64_t mostPictureBytes = 64 << 20;

// The first check rejects a bundle with too many nodes before any entry is loaded. The last one is
// needed because the pictures count only once they are loaded.
Result<> Try(AssetBundle& bundle) {
    if (const Result<> fits = CheckMemory(bundle); !fits) return fits;
    for (const BundleEntry& entry : bundle.Entries()) {
        // Relies on the order of the Kind values: all kinds after Template are refused.
        if (entry.kind > BundleEntry::Kind::Template) return Failure("The bundle holds a scene or settings");
        bundle.Load(entry);
        if (!bundle.Misuse().empty())
            return Failure(fmt::format("The bundle uses {}, which is unknown or not for downloads", bundle.Misuse()));
    }
    return CheckMemory(bundle);
}

}

Result<> CheckMemory(const AssetBundle& bundle) {
    if (bundle.Nodes() > mostNodes) return Failure("The bundle holds too much");
    std::int64_t pictureBytes = 0;
    for (const BundleEntry& entry : bundle.Entries())
        if (const Ref<Texture> texture = bundle.IfLoaded(entry).As<Texture>()) pictureBytes += texture->ByteCount();
    if (pictureBytes > mostPictureBytes) return Failure("The bundle's pictures take too much memory");
    return {};
}

Result<Ref<AssetBundle>> Open(std::string bytes) {
    const Result<Ref<AssetBundle>> bundle = AssetBundle::Open(std::move(bytes), AssetBundle::Origin::Download);
    if (!bundle) return bundle;
    const Result<> tried = Try(**bundle);
    if (tried) return bundle;
    (*bundle)->Unload();
    return Failure(tried.error());
}

}
