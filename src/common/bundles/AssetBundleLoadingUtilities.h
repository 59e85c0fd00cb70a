#pragma once
#include "common/bundles/AssetManager.h"

// Lets several owners share a bundle, which is unloaded when the last owner has released it. Each call of a Load
// function needs a call of the matching Unload function.
class AssetBundleLoadingUtilities {
public:
    static void LoadRefCountedBundle(std::string_view name);
    // Releases the bundle for one owner. Returns false if the bundle was not loaded.
    static bool UnloadRefCountedBundle(std::string_view name);

    // Returns false if the group is unknown or empty.
    static bool StartLoadRefCountedBundleGroup(std::string_view group);
    // Returns false if the group is unknown or empty.
    static bool UnloadRefCountedBundleGroup(std::string_view group);
    // Returns true once each bundle of the group has either loaded or failed. `loadSuccess` is true only if all have
    // loaded.
    static bool HasBundleGroupFinishedLoading(std::string_view group, bool& loadSuccess);
    static std::span<const std::string> GetAllBundlesForBundleGroup(std::string_view group);

    // Loads an asset from the content network, from the bundle of the same name. Release the bundle with
    // UnloadExternalAsset, even if `onLoaded` gets null because the asset is not a T.
    template <class T>
    static void LoadExternalAsset(std::string_view identifier, AssetManager::OnProgress progress,
                                  AssetManager::OnAsset<T> onLoaded) {
        HoldExternalAsset(identifier, std::move(progress), [onLoaded](Ref<Tracked> asset) {
            if (onLoaded) onLoaded(asset.As<T>());
        });
    }
    static void UnloadExternalAsset(std::string_view identifier);

private:
    static void HoldExternalAsset(std::string_view identifier, AssetManager::OnProgress progress,
                                  AssetManager::OnAsset<Tracked> onLoaded);
};
