#include "common/bundles/AssetBundleLoadingUtilities.h"
#include "common/bundles/AssetManagerConfiguration.h"
#include "core/logging/ConditionalOutput.h"

class AssetBundleLoadingLogger : public IConditionalLogger {};
static const LogCategory<AssetBundleLoadingLogger> logCategory;

namespace {

struct OwnerCounts {
    std::map<std::string, int, std::less<>> bundles, externalBundles;
};

OwnerCounts& Owners() { return Shared<OwnerCounts>(); }

}

void AssetBundleLoadingUtilities::LoadRefCountedBundle(std::string_view name) {
    // Increase the owner count before calling LoadBundle: if loading fails, LoadBundle's callback sets the count back
    // to 0.
    if (++Owners().bundles[std::string(name)] > 1) return;
    AssetManager::Instance()->LoadBundle(name, false, false, {}, [name = std::string(name)](bool success) {
        if (!success) Owners().bundles.erase(name); // so that the next owner tries to load the bundle again
    });
}

bool AssetBundleLoadingUtilities::UnloadRefCountedBundle(std::string_view name) {
    const auto owners = Owners().bundles.find(name);
    const Ref<AssetManager> manager = AssetManager::Instance();
    if (owners == Owners().bundles.end() || !manager) return false;
    if (!manager->IsBundleLoaded(name) && !manager->IsBundleLoading(name)) return false;
    if (--owners->second > 0) return true;
    Owners().bundles.erase(owners);
    manager->UnloadBundle(name);
    return true;
}

bool AssetBundleLoadingUtilities::StartLoadRefCountedBundleGroup(std::string_view group) {
    const std::span<const std::string> names = GetAllBundlesForBundleGroup(group);
    for (const std::string& name : names) LoadRefCountedBundle(name);
    return !names.empty();
}

bool AssetBundleLoadingUtilities::UnloadRefCountedBundleGroup(std::string_view group) {
    const std::span<const std::string> names = GetAllBundlesForBundleGroup(group);
    for (const std::string& name : names) UnloadRefCountedBundle(name);
    return !names.empty();
}

bool AssetBundleLoadingUtilities::HasBundleGroupFinishedLoading(std::string_view group, bool& loadSuccess) {
    const AssetManager& manager = *AssetManager::Instance();
    const std::span<const std::string> names = GetAllBundlesForBundleGroup(group);
    loadSuccess = !names.empty() && manager.AreBundlesLoaded(names);
    return std::ranges::all_of(names, [&](const std::string& name) {
        return manager.IsBundleLoaded(name) || manager.HasBundleFailedToLoad(name);
    });
}

std::span<const std::string> AssetBundleLoadingUtilities::GetAllBundlesForBundleGroup(std::string_view group) {
    return AssetManager::Instance()->Config().GetBundlesForGroup(group);
}

void AssetBundleLoadingUtilities::UnloadExternalAsset(std::string_view identifier) {
    const auto owners = Owners().externalBundles.find(identifier);
    if (owners == Owners().externalBundles.end() || --owners->second > 0) return;
    Owners().externalBundles.erase(owners);
    if (const Ref<AssetManager> manager = AssetManager::Instance()) manager->UnloadBundle(identifier);
}

void AssetBundleLoadingUtilities::HoldExternalAsset(std::string_view identifier, AssetManager::OnProgress progress,
                                                    AssetManager::OnAsset<Tracked> onLoaded) {
    const auto count = [name = std::string(identifier), onLoaded](Ref<Tracked> asset) {
        if (asset) ++Owners().externalBundles[name];
        else Owners().externalBundles.erase(name);
        onLoaded(asset);
    };
    AssetManager::Instance()->LoadExternalAsset<Tracked>(identifier, std::move(progress), count);
}
