#pragma once
#include "common/bundles/AssetBundleCatalogue.h"
#include "common/bundles/BundledAsset.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/MonoSingleton.h"

class AssetManagerConfiguration;
class AssetManagerNativeCallbackHandler;

// Gets the game's content out of bundles: reads the catalogues, loads bundles by name, and finds assets in them. It
// counts no owners and follows no dependencies. One for the whole game; lives in the boot scene. Init comes first.
class AssetManager : public MonoSingleton<AssetManager>, public IConditionalLogger {
public:
    ENUMERATION(LoadType, Load, Download)
    FLAG_ENUMERATION(BundleAssetLocations, None = 0, Catalogue = 1, Loaded = 2, Queued = 4)
    using CatalogueLoadTypes = AssetBundleCatalogue::CatalogueLoadTypes;

    // All may be empty. They may come frames later: hand over a Bind, or a lambda that holds its object as a Ref.
    using OnProgress = std::function<void(float progress, LoadType)>;
    using OnDone = std::function<void(bool success)>;
    template <class T> using OnAsset = std::function<void(Ref<T>)>;

    // Ends when the packaged catalogue has been read.
    Routine Init(std::string activeVariant, std::string fallbackVariant);
    bool Initialised() const { return m_initialised; }
    const AssetManagerConfiguration& Config() const;
    const AssetBundleCatalogue& Catalogue() const { return *m_assetBundleCatalogue; }

    // Bundles. One request starts each frame, the latest first and those of low priority last. Only an explicit unload
    // takes away a bundle that was loaded explicitly.
    void LoadBundle(std::string_view name, bool lowPriority = false, bool explicitLoad = false,
                    OnProgress downloadProgress = {}, OnDone onLoaded = {});
    void LoadBundleList(std::span<const std::string> names, bool lowPriority = false, bool explicitLoad = false);
    void LoadBundleGroup(std::string_view groupName, bool lowPriority = false, bool explicitLoad = false);
    // Into the bundle cache only.
    void DownloadBundleWithoutLoading(std::string_view name, bool lowPriority = false, OnProgress downloadProgress = {},
                                      OnDone onLoaded = {});
    // A request that still waits is dropped without an answer; one in progress runs to its end and counts as failed.
    void UnloadBundle(std::string_view name, bool explicitUnload = true);
    void UnloadBundleList(std::span<const std::string> names, bool explicitUnload = false);
    Routine UnloadAllBundles(std::vector<std::string> bundlesToIgnore = {});
    static void ClearLocalAssetBundles();
    // The platform calls it by name.
    void Native_ResourceRequestLowDiskSpaceNotification(const std::string& data) const;

    bool IsBundleLoaded(std::string_view name) const { return m_loadedBundles.contains(name); }
    bool IsBundleLoading(std::string_view name) const;
    bool HasBundleFailedToLoad(std::string_view name) const; // until it is asked for again
    bool AreBundlesLoaded(std::span<const std::string> names) const;
    bool AreAllBundlesLoaded() const { return m_bundlesLoadingInProgress.empty(); } // whatever waits in the queue
    std::vector<std::string> GetInProgressBundleNames() const;
    const std::vector<std::string>& GetLoadingFailedBundleNames() const { return m_loadingFailedBundles; }
    BundleAssetLocations GetBundleAvailability(std::string_view name) const;
    std::int64_t GetBundleFileByteSizeEstimate(std::string_view name) const;
    Ref<AssetBundle> FindBundleByName(std::string_view name) const;

    // The first two never end for a bundle that fails; the third ends when nothing waits or is in progress.
    Routine WaitForBundleToLoad(std::string name);
    Routine WaitForBundlesToLoad(std::vector<std::string> names);
    Routine WaitForAllBundlesToLoad();

    // Assets of loaded bundles. What is not found gives none and is logged.
    // By its entry in the catalogue.
    template <class T>
    Ref<T> LoadAsset(std::string_view name, std::string_view bundle = {}, bool okIfMissing = false) const;
    template <class T>
    void LoadAssetAsync(std::string_view name, OnAsset<T> onLoaded, std::string_view bundle = {},
                        bool okIfMissing = false) const;
    // The same, or else by its file name in the named bundle.
    template <class T> Ref<T> LoadObject(std::string_view name, std::string_view bundle = {}) const;
    template <class T>
    void LoadObjectAsync(std::string_view name, OnAsset<T> onLoaded, std::string_view bundle = {}) const;
    // Loads the bundle of that name explicitly, then the asset of that name from it.
    template <class T> void LoadExternalAsset(std::string_view name, OnProgress downloadProgress, OnAsset<T> onLoaded);
    std::vector<std::string> GetAllBundlesForAsset(std::string_view name) const;

    // Catalogues of the content network. With `useCachingLogic`, the last good copy serves where the fetch fails.
    void LoadExternalAssetsCatalogue(std::string_view url, bool useCachingLogic = false, OnDone onCompleted = {},
                                     bool alwaysReDownload = false);
    void LoadDownloadableAssetsCatalogue(std::string_view url, std::string_view buildCode, bool useCachingLogic = false,
                                         OnDone onCompleted = {}, bool alwaysReDownload = false);
    void LoadCachedExternalCatalogue(std::string_view url, OnDone onCompleted = {});
    CatalogueLoadTypes GetExternalAssetsCatalogueStatus(std::string_view url) const;
    CatalogueLoadTypes GetDownloadableAssetsCatalogueStatus(std::string_view url, std::string_view buildCode) const;
    // Unless they go at once, its loaded bundles stay until they are asked for again.
    void UnloadCatalogue(const CatalogueAddress& address, bool unloadAllAssetsImmediately, bool explicitUnload);
    CatalogueAddress GetExternalAssetsCatalogueAndFolderPath(std::string_view url) const;
    CatalogueAddress GetDownloadBundlesCatalogueAndFolderPath(std::string_view url, std::string_view buildCode) const;
    static std::string CalculateCachedExternalCataloguePath(const CatalogueAddress& address);

private:
    using Names = std::set<std::string, std::less<>>;

    struct CallbackContainer {
        void Finish(bool succeeded, LoadType type) const;

        OnProgress downloadProgress;
        OnDone onLoaded;
    };
    struct PendingLoadBundle {
        void Join(CallbackContainer caller, bool wantsDownloadOnly);
        void ReportProgress(float progress, LoadType type) const;
        void TriggerCallbacks(bool succeeded, LoadType type) const;

        std::string bundleName;
        std::vector<CallbackContainer> callbacks;
        bool downloadOnly = true; // until somebody wants it loaded
        bool unloadWhenDone = false;
    };
    using Request = std::shared_ptr<PendingLoadBundle>; // its routine answers callers after it has left the tables

    // AssetManager.cpp
    void AddBundleToLoadQueue(std::string_view name, bool lowPriority, CallbackContainer callbacks, bool downloadOnly);
    bool IsQueued(std::string_view name) const;
    Request FindInProgress(std::string_view name) const;
    const AssetBundleInfo* FindBundleInfo(std::string_view name) const;
    Routine ProcessBundleRoutine();
    void StartNextRequest();
    void CompleteRequest(const PendingLoadBundle& request);
    Routine LoadBundleInternal(Request request);
    RoutineOf<Ref<AssetBundle>> LoadBundleFromFilePath(AssetBundleInfo info, Request request);
    RoutineOf<Ref<AssetBundle>> DownloadWebRequestBundle(AssetBundleInfo info, Request request);
    void BundleFinishedLoading(const std::string& name, Ref<AssetBundle> bundle);
    void FinishRequest(const PendingLoadBundle& request, bool succeeded);
    void UnloadBundleInternal(std::string_view name);
    static bool CheckWebRequestValid(std::string_view address, std::string_view error, int responseCode);

    // AssetManagerAssets.cpp
    std::optional<BundledAsset> FindAssetBundleAndInfo(std::string_view name, std::string_view bundle,
                                                       bool okIfMissing) const;
    std::optional<BundledAsset> FindAssetBundleAndPath(std::string_view name, std::string_view bundle) const;
    static void ReportAssetNotLoaded(const BundledAsset& asset);
    static void ReportObjectNotLoaded(const BundledAsset& asset, std::string_view bundle);
    static void InNextFrame(std::function<void()> load);

    // AssetManagerCatalogues.cpp
    RoutineOf<bool> LoadAssetBundleCatalogueLocal(CatalogueAddress address);
    Routine LoadAssetBundleCatalogueCached(CatalogueAddress address, OnDone finished);
    Routine LoadAssetBundleCatalogueRemote(CatalogueAddress address, bool useCachingLogic, OnDone finished,
                                           bool alwaysReDownload);
    RoutineOf<bool> FetchCatalogue(CatalogueAddress address);
    RoutineOf<bool> LoadCachedCatalogue(CatalogueAddress address);
    // False, and no change, for a text that is no catalogue.
    RoutineOf<bool> ReplaceCatalogue(CatalogueAddress address, std::string json, CatalogueLoadTypes loadType);

    // Authored
    Ref<AssetManagerConfiguration> m_config;
    Ref<AssetManagerNativeCallbackHandler> m_nativeCallbackHandler; // may be left out

    std::shared_ptr<const AssetBundleCatalogue> m_assetBundleCatalogue = std::make_shared<AssetBundleCatalogue>();
    AssetBundleCatalogue::Variants m_variants;
    bool m_initialised = false;

    std::map<std::string, Ref<AssetBundle>, std::less<>> m_loadedBundles;
    Names m_explicitBundles;
    Names m_bundlesToReload; // their catalogue has been replaced
    std::vector<std::string> m_loadingFailedBundles;

    std::vector<Request> m_bundleLoadQueue; // the last is the next
    std::map<std::string, Request, std::less<>> m_bundlesLoadingInProgress;
    bool m_processingQueue = false;

    DESCRIBE(AssetManager, MonoSingleton<AssetManager>, m_config, m_nativeCallbackHandler,
             Native_ResourceRequestLowDiskSpaceNotification)
};

template <class T>
Ref<T> AssetManager::LoadAsset(std::string_view name, std::string_view bundle, bool okIfMissing) const {
    const std::optional<BundledAsset> asset = FindAssetBundleAndInfo(name, bundle, okIfMissing);
    if (!asset) return {};
    const Ref<T> loaded = asset->AsListed<T>();
    if (!loaded && !okIfMissing) ReportAssetNotLoaded(*asset);
    return loaded;
}

template <class T>
void AssetManager::LoadAssetAsync(std::string_view name, OnAsset<T> onLoaded, std::string_view bundle,
                                  bool okIfMissing) const {
    const std::optional<BundledAsset> asset = FindAssetBundleAndInfo(name, bundle, okIfMissing);
    if (!onLoaded) return;
    if (asset) InNextFrame([asset, onLoaded] { onLoaded(asset->AsListed<T>()); });
    else onLoaded({});
}

template <class T> Ref<T> AssetManager::LoadObject(std::string_view name, std::string_view bundle) const {
    const std::optional<BundledAsset> asset = FindAssetBundleAndPath(name, bundle);
    if (!asset) return {};
    const Ref<T> loaded = asset->AsObject<T>();
    if (!loaded) ReportObjectNotLoaded(*asset, bundle);
    return loaded;
}

template <class T>
void AssetManager::LoadObjectAsync(std::string_view name, OnAsset<T> onLoaded, std::string_view bundle) const {
    const std::optional<BundledAsset> asset = FindAssetBundleAndPath(name, bundle);
    if (!onLoaded) return;
    if (asset) InNextFrame([asset, onLoaded] { onLoaded(asset->AsObject<T>()); });
    else onLoaded({});
}

template <class T>
void AssetManager::LoadExternalAsset(std::string_view name, OnProgress downloadProgress, OnAsset<T> onLoaded) {
    LoadBundle(name, false, true, std::move(downloadProgress),
               [this, name = std::string(name), onLoaded](bool success) {
                   if (success) LoadObjectAsync<T>(name, onLoaded, name);
                   else if (onLoaded) onLoaded({});
               });
}
