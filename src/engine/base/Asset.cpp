/*
 * Keeps the assets made here in one shared list until their memory is freed. Making an asset adds
 * it to the list, and Finish then runs OnCreate. Destroy only ends the asset's life and sets a
 * flag, and FreeDestroyed later removes and deletes it.
 */
#include "engine/base/Asset.h"
#include "engine/base/Log.h"
#include "engine/base/Routine.h"
#include <stdexcept>

namespace engine {

REGISTER_TYPE(Asset);

namespace {

struct Owned {
    std::vector<Asset*> all; // includes destroyed assets until their memory is freed
    std::uint64_t countOfMade = 0;
    bool hasDestroyed = false;
};

// Never destroyed, because destructors of Shared objects may still make and destroy assets.
Owned& TheAssets() {
    static Owned& owned = *new Owned;
    return owned;
}

}

Asset& Asset::MakeUnfinished(const Type& type, std::string name) {
    if (!type.make || !type.IsA(s_type)) throw std::logic_error(type.name + " is no asset that can be made");
    auto& asset = dynamic_cast<Asset&>(*type.make());
    asset.m_assetName = std::move(name);
    TheAssets().all.push_back(&asset);
    ++TheAssets().countOfMade;
    return asset;
}

Asset& Asset::Make(const Type& type, std::string name) {
    Asset& asset = MakeUnfinished(type, std::move(name));
    asset.Finish();
    return asset;
}

Asset& Asset::CopyAsset() const {
    Asset& copy = MakeUnfinished(GetType(), m_assetName);
    GetType().CopyFields(DescribedPart(copy), dynamic_cast<const void*>(this));
    copy.Finish();
    return copy;
}

void Asset::Finish() {
    // OnCreate runs at most once, and not at all if the asset was destroyed before it was
    // finished.
    if (!m_leaving && !std::exchange(m_finished, true)) Call(&Asset::OnCreate);
}

void Asset::Destroy() {
    // Marked first, so that a Destroy call from within OnDestroy returns here.
    if (std::exchange(m_leaving, true)) return;
    StopRoutines(*this);
    // The hook runs before EndLife, while Refs to the asset still work. An asset that was never
    // finished gets no OnDestroy.
    if (m_finished) Call(&Asset::OnDestroy);
    EndLife();
    TheAssets().hasDestroyed = true;
}

// Catches what a hook throws, so that Destroy still reaches EndLife and sets the flag for
// FreeDestroyed.
void Asset::Call(void (Asset::*hook)()) try { (this->*hook)(); } catch (...) {
    LogCaught(ToText());
}

std::string Asset::ToText() const { return fmt::format("{} ({})", m_assetName, GetType().name); }

std::vector<Ref<Asset>> Asset::All() {
    std::vector<Ref<Asset>> living;
    for (Asset* asset : TheAssets().all)
        if (!asset->m_leaving) living.push_back(asset);
    return living;
}

std::uint64_t Asset::CountOfMade() { return TheAssets().countOfMade; }

void Asset::FreeDestroyed() {
    Owned& owned = TheAssets();
    // Repeat until no asset is left to free: an asset's destructor may destroy other assets.
    while (std::exchange(owned.hasDestroyed, false)) {
        PooledList<Asset*> destroyed;
        std::erase_if(owned.all, [&](Asset* asset) {
            if (asset->m_leaving) destroyed.push_back(asset);
            return asset->m_leaving;
        });
        // Deleting waits until erase_if is done, because a destructor may add assets to the list.
        for (Asset* asset : destroyed) delete asset;
    }
}

void Asset::DestroyAll() {
    const std::vector<Asset*>& all = TheAssets().all;
    while (!all.empty()) {
        // Uses an index, because OnDestroy may make assets and so move the list's memory. Such new
        // assets are left for the next round.
        for (std::size_t i = all.size(); i-- > 0;) all[i]->Destroy();
        FreeDestroyed();
    }
}

}
