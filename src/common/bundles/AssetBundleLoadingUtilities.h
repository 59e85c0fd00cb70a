#pragma once
#include "common/bundles/AssetManager.h"

// Lets several owners share a bundle: it is unloaded when the last has let go. Every load needs its unload.
class AssetBundleLoadingUtilities {
public:
    static void LoadRefCountedBundle(std::string_view name);
    // False if there was nothing to let go of.
    static bool UnloadRefCountedBundle(std::string_view name);

    // Both are false for a group that is unknown or empty.
    static bool StartLoadRefCountedBundleGroup(std::string_view group);
    static bool UnloadRefCountedBundleGroup(std::string_view group);
    // A bundle that has failed is finished too, and so is a group that is unknown or empty; neither is a success.
    static bool HasBundleGroupFinishedLoading(std::string_view group, bool& loadSuccess);
    static std::span<const std::string> GetAllBundlesForBundleGroup(std::string_view group);

    // From the bundle of the same name on the content network. An asset of another class gives none, but is held.
    template <class T>
    static void LoadExternalAsset(std::string_view identifier, AssetManager::OnProgress progress,
                                  AssetManager::OnAsset<T> onLoaded) {
        HoldExternalAsset(identifier, std::move(progress), [onLoaded](Ref<Tracked> asset) {
            if (onLoaded) onLoaded(asset.As<T>());
        });
    }
    static void UnloadExternalAsset(std::string_view identifier);

    // For who lacks what no run can do without. False if every bundle that came with the game has loaded so far.
    static bool GiveUpIfPackageIsDamaged();

private:
    static void HoldExternalAsset(std::string_view identifier, AssetManager::OnProgress progress,
                                  AssetManager::OnAsset<Tracked> onLoaded);
};
