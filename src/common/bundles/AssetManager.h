#pragma once
#include "common/bundles/AssetBundleCatalogue.h"
#include "common/bundles/BundledAsset.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/MonoSingleton.h"

class AssetManagerConfiguration;
class AssetManagerNativeCallbackHandler;

// Loads bundles of game content by name, and finds the assets in them. Call Init before any other function. Does not
// load the bundles on which a bundle depends.
class AssetManager : public MonoSingleton<AssetManager>, public IConditionalLogger {
public:
    ENUMERATION(LoadType, Load, Download)
    FLAG_ENUMERATION(BundleAssetLocations, None = 0, Catalogue = 1, Loaded = 2, Queued = 4)
    using CatalogueLoadTypes = AssetBundleCatalogue::CatalogueLoadTypes;

    // Callbacks may be empty. Don't capture plain pointers to objects in them, because an object may be destroyed
    // before the callback is called. Use Bind or a Ref.
    using OnProgress = std::function<void(float progress, LoadType)>;
    using OnDone = std::function<void(bool success)>;
    template <class T> using OnAsset = std::function<void(Ref<T>)>;

    // Reads the catalogue of the bundles that are installed with the game.
    Routine Init(std::string activeVariant, std::string fallbackVariant);
    bool Initialised() const { return m_initialised; }
    const AssetManagerConfiguration& Config() const;
    const AssetBundleCatalogue& Catalogue() const { return *m_assetBundleCatalogue; }

    // Queues a bundle for loading. The latest request is loaded first. UnloadBundle needs `explicitUnload` to unload a
    // bundle that was loaded with `explicitLoad`.
    void LoadBundle(std::string_view name, bool lowPriority = false, bool explicitLoad = false,
                    OnProgress downloadProgress = {}, OnDone onLoaded = {});
    void LoadBundleList(std::span<const std::string> names, bool lowPriority = false, bool explicitLoad = false);
    void LoadBundleGroup(std::string_view groupName, bool lowPriority = false, bool explicitLoad = false);
    void DownloadBundleWithoutLoading(std::string_view name, bool lowPriority = false, OnProgress downloadProgress = {},
                                      OnDone onLoaded = {});
    // If the bundle is still waiting in the queue, its callbacks are never called.
    void UnloadBundle(std::string_view name, bool explicitUnload = true);
    void UnloadBundleList(std::span<const std::string> names, bool explicitUnload = false);
    Routine UnloadAllBundles(std::vector<std::string> bundlesToIgnore = {});
    static void ClearLocalAssetBundles();
    // The platform calls this function by its name when the disk is almost full.
    void Native_ResourceRequestLowDiskSpaceNotification(const std::string& data) const;

    bool IsBundleLoaded(std::string_view name) const { return m_loadedBundles.contains(name); }
    bool IsBundleLoading(std::string_view name) const;
    bool HasBundleFailedToLoad(std::string_view name) const; // false again after the next request for the bundle
    bool AreBundlesLoaded(std::span<const std::string> names) const;
    // Also true while requests still wait in the queue.
    bool AreAllBundlesLoaded() const { return m_bundlesLoadingInProgress.empty(); }
    std::vector<std::string> GetInProgressBundleNames() const;
    const std::vector<std::string>& GetLoadingFailedBundleNames() const { return m_loadingFailedBundles; }
    BundleAssetLocations GetBundleAvailability(std::string_view name) const;
    std::int64_t GetBundleFileByteSizeEstimate(std::string_view name) const;
    Ref<AssetBundle> FindBundleByName(std::string_view name) const;

    // Never ends if the bundle fails to load.
    Routine WaitForBundleToLoad(std::string name);
    // Never ends if one of the bundles fails to load.
    Routine WaitForBundlesToLoad(std::vector<std::string> names);
    // Ends when no request is in progress or in the queue.
    Routine WaitForAllBundlesToLoad();

    // Finds an asset in the loaded bundles by its name in the catalogue. If it is not found, returns null and logs an
    // error.
    template <class T>
    Ref<T> LoadAsset(std::string_view name, std::string_view bundle = {}, bool okIfMissing = false) const;
    template <class T>
    void LoadAssetAsync(std::string_view name, OnAsset<T> onLoaded, std::string_view bundle = {},
                        bool okIfMissing = false) const;
    // Finds an asset in the loaded bundles by its name in the catalogue. If `bundle` is given, also finds assets that
    // the catalogue does not list, by their file name.
    template <class T> Ref<T> LoadObject(std::string_view name, std::string_view bundle = {}) const;
    template <class T>
    void LoadObjectAsync(std::string_view name, OnAsset<T> onLoaded, std::string_view bundle = {}) const;
    // Loads the bundle with this name, and then the asset with the same name from the bundle. The bundle stays loaded
    // until UnloadBundle is called.
    template <class T> void LoadExternalAsset(std::string_view name, OnProgress downloadProgress, OnAsset<T> onLoaded);
    std::vector<std::string> GetAllBundlesForAsset(std::string_view name) const;

    // Downloads a catalogue from the content network. If the download fails and `useCachingLogic` is true, uses the
    // stored copy of an earlier download.
    void LoadExternalAssetsCatalogue(std::string_view url, bool useCachingLogic = false, OnDone onCompleted = {},
                                     bool alwaysReDownload = false);
    void LoadDownloadableAssetsCatalogue(std::string_view url, std::string_view buildCode, bool useCachingLogic = false,
                                         OnDone onCompleted = {}, bool alwaysReDownload = false);
    void LoadCachedExternalCatalogue(std::string_view url, OnDone onCompleted = {});
    CatalogueLoadTypes GetExternalAssetsCatalogueStatus(std::string_view url) const;
    CatalogueLoadTypes GetDownloadableAssetsCatalogueStatus(std::string_view url, std::string_view buildCode) const;
    // Removes a catalogue's bundles from the list of known bundles. If `unloadAllAssetsImmediately` is true, also
    // unloads them. Bundles that LoadBundle() loaded with `explicitLoad` stay loaded, unless `explicitUnload` is true.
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
        bool downloadOnly = true; // false once any caller wants the bundle loaded
        bool unloadWhenDone = false;
    };
    // A shared_ptr, because a request is still used after it has been removed from m_bundlesLoadingInProgress.
    using Request = std::shared_ptr<PendingLoadBundle>;

    // Defined in AssetManager.cpp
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

    // Defined in AssetManagerAssets.cpp
    std::optional<BundledAsset> FindAssetBundleAndInfo(std::string_view name, std::string_view bundle,
                                                       bool okIfMissing) const;
    std::optional<BundledAsset> FindAssetBundleAndPath(std::string_view name, std::string_view bundle) const;
    static void ReportAssetNotLoaded(const BundledAsset& asset);
    static void ReportObjectNotLoaded(const BundledAsset& asset, std::string_view bundle);
    static void InNextFrame(std::function<void()> load);

    // Defined in AssetManagerCatalogues.cpp
    RoutineOf<bool> LoadAssetBundleCatalogueLocal(CatalogueAddress address);
    Routine LoadAssetBundleCatalogueCached(CatalogueAddress address, OnDone finished);
    Routine LoadAssetBundleCatalogueRemote(CatalogueAddress address, bool useCachingLogic, OnDone finished,
                                           bool alwaysReDownload);
    RoutineOf<bool> FetchCatalogue(CatalogueAddress address);
    RoutineOf<bool> LoadCachedCatalogue(CatalogueAddress address);
    // Returns false and changes nothing if the text is not a catalogue.
    RoutineOf<bool> ReplaceCatalogue(CatalogueAddress address, std::string json, CatalogueLoadTypes loadType);

    Ref<AssetManagerConfiguration> m_config;
    Ref<AssetManagerNativeCallbackHandler> m_nativeCallbackHandler; // optional

    std::shared_ptr<const AssetBundleCatalogue> m_assetBundleCatalogue = std::make_shared<AssetBundleCatalogue>();
    AssetBundleCatalogue::Variants m_variants;
    bool m_initialised = false;

    std::map<std::string, Ref<AssetBundle>, std::less<>> m_loadedBundles;
    Names m_explicitBundles;
    // Bundles whose catalogue has been replaced or unloaded. Each bundle is loaded again when it is next requested.
    Names m_bundlesToReload;
    std::vector<std::string> m_loadingFailedBundles;

    std::vector<Request> m_bundleLoadQueue; // the last one starts next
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
