// How the asset manager gets its catalogues: from the package, the content network, or the copy of the last fetch.
#include "common/bundles/AssetManager.h"
#include "common/bundles/AssetManagerConfiguration.h"
#include "core/QVCRC32.h"
#include "core/files/ResourceUtils.h"
#include "core/logging/QVOutput.h"
#include "core/platform/PlatformUtils.h"
#include "engine/assets/BundleCache.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/HttpRequest.h"
#include "engine/text/Numbers.h"

using ResourceUtils::CombinePaths;

namespace {

std::string PlatformFolder(std::string_view base) {
    return CombinePaths(base, PlatformUtils::GetActivePlatformIdentifier());
}

void DropExpiredBundles(int days) {
    if (days < 0) return;
    if (const Result<> dropped = BundleCache::DropUnusedFor(TimeSpan::FromDays(days).TotalSeconds()); !dropped)
        QVOutput::LogWarning(dropped.error());
}

}

Routine AssetManager::Init(std::string activeVariant, std::string fallbackVariant) {
    DropExpiredBundles(Config().BundleCacheExpirationDays());
    m_variants = {std::move(activeVariant), std::move(fallbackVariant)};
    m_assetBundleCatalogue = {};
    const std::string catalogueFolder = PlatformFolder(Config().BundlesCatalogueFolder());
    m_initialised =
        co_await LoadAssetBundleCatalogueLocal({CombinePaths(catalogueFolder, Config().InAppBundleCatalogueFilename()),
                                                PlatformFolder(Config().InAppBundlesFolder())});
}

void AssetManager::LoadExternalAssetsCatalogue(std::string_view url, bool useCachingLogic, OnDone onCompleted,
                                               bool alwaysReDownload) {
    StartRoutine(LoadAssetBundleCatalogueRemote(GetExternalAssetsCatalogueAndFolderPath(url), useCachingLogic,
                                                std::move(onCompleted), alwaysReDownload));
}

void AssetManager::LoadDownloadableAssetsCatalogue(std::string_view url, std::string_view buildCode,
                                                   bool useCachingLogic, OnDone onCompleted, bool alwaysReDownload) {
    StartRoutine(LoadAssetBundleCatalogueRemote(GetDownloadBundlesCatalogueAndFolderPath(url, buildCode),
                                                useCachingLogic, std::move(onCompleted), alwaysReDownload));
}

void AssetManager::LoadCachedExternalCatalogue(std::string_view url, OnDone onCompleted) {
    const bool loaded = LoadCachedCatalogue(GetExternalAssetsCatalogueAndFolderPath(url));
    if (onCompleted) onCompleted(loaded);
}

AssetManager::CatalogueLoadTypes AssetManager::GetExternalAssetsCatalogueStatus(std::string_view url) const {
    return Catalogue().GetCatalogueLoadStatus(GetExternalAssetsCatalogueAndFolderPath(url));
}

AssetManager::CatalogueLoadTypes AssetManager::GetDownloadableAssetsCatalogueStatus(std::string_view url,
                                                                                    std::string_view buildCode) const {
    return Catalogue().GetCatalogueLoadStatus(GetDownloadBundlesCatalogueAndFolderPath(url, buildCode));
}

void AssetManager::UnloadCatalogue(const CatalogueAddress& address, bool unloadAllAssetsImmediately,
                                   bool explicitUnload) {
    const std::vector<std::string> names = m_assetBundleCatalogue.UnloadCatalogue(address);
    if (unloadAllAssetsImmediately) UnloadBundleList(names, explicitUnload);
    else m_bundlesToReload.insert(names.begin(), names.end());
}

CatalogueAddress AssetManager::GetExternalAssetsCatalogueAndFolderPath(std::string_view url) const {
    const std::string folder = PlatformFolder(url);
    return {CombinePaths(folder, Config().ExternalAssetsCatalogueFilename()), folder};
}

CatalogueAddress AssetManager::GetDownloadBundlesCatalogueAndFolderPath(std::string_view url,
                                                                        std::string_view buildCode) const {
    return {CombinePaths(PlatformFolder(Config().BundlesCatalogueFolder()), Config().DownloadBundleCatalogueFilename()),
            PlatformFolder(CombinePaths(url, Config().CreateBuildCodeSubfolder() ? buildCode : ""))};
}

std::string AssetManager::CalculateCachedExternalCataloguePath(const CatalogueAddress& address) {
    return CombinePaths(Folders::Data(),
                        engine::ToText(QVCRC32::GenerateInt(address.path + "_" + address.bundleFolder)));
}

RoutineOf<bool> AssetManager::LoadAssetBundleCatalogueLocal(CatalogueAddress address) {
    const HttpRequest request = HttpRequest::Get(address.path, {.allowFiles = true});
    co_await request;
    const HttpResponse& response = request.Response();
    if (response.Failed()) {
        QVOutput::LogError("AssetManager: Asset list loading error: {}", response.error);
        co_return false;
    }
    // Asking again would not mend a packaged one, so it counts as read even if it is no catalogue.
    ReplaceCatalogue(address, AssetBundleCatalogue::Parse(response.Text()).value_or(CatalogueContents()),
                     CatalogueLoadTypes::StreamingAssets);
    co_return true;
}

Routine AssetManager::LoadAssetBundleCatalogueRemote(CatalogueAddress address, bool useCachingLogic, OnDone finished,
                                                     bool alwaysReDownload) {
    bool loaded = !alwaysReDownload && Catalogue().GetCatalogueLoadStatus(address) == CatalogueLoadTypes::Internet;
    if (!loaded) loaded = co_await FetchCatalogue(address);
    if (!loaded && useCachingLogic && Files::Exists(CalculateCachedExternalCataloguePath(address)))
        loaded = LoadCachedCatalogue(address);
    if (finished) finished(loaded);
}

RoutineOf<bool> AssetManager::FetchCatalogue(CatalogueAddress address) {
    const bool isPackaged = address.path.starts_with(Config().BundlesCatalogueFolder());
    const HttpRequest request = HttpRequest::Get(address.path, {.allowFiles = isPackaged});
    co_await request;
    const HttpResponse& response = request.Response();
    if (!CheckWebRequestValid(address.path, response.error, response.code)) co_return false;

    // A hotel's login page comes with code 200 too.
    const std::optional<CatalogueContents> contents = AssetBundleCatalogue::Parse(response.Text());
    if (!contents) co_return false;
    ReplaceCatalogue(address, *contents, CatalogueLoadTypes::Internet);
    if (const Result<> cached = Files::Write(CalculateCachedExternalCataloguePath(address), response.Text()); !cached)
        QVOutput::LogError(cached.error());
    co_return true;
}

bool AssetManager::LoadCachedCatalogue(const CatalogueAddress& address) {
    if (Catalogue().GetCatalogueLoadStatus(address) == CatalogueLoadTypes::LocalCache) return true;
    const Result<std::string> text = Files::ReadText(CalculateCachedExternalCataloguePath(address));
    if (!text) {
        QVOutput::LogError(text.error());
        return false;
    }
    const std::optional<CatalogueContents> contents = AssetBundleCatalogue::Parse(*text);
    if (contents) ReplaceCatalogue(address, *contents, CatalogueLoadTypes::LocalCache);
    return contents.has_value();
}

void AssetManager::ReplaceCatalogue(const CatalogueAddress& address, const CatalogueContents& contents,
                                    CatalogueLoadTypes loadType) {
    UnloadCatalogue(address, false, true);
    m_assetBundleCatalogue.LoadCatalogue(contents, address, m_variants, loadType);
}
