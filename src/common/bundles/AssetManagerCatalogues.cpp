/*
 * Keeps the catalogue of known bundles up to date from three sources: the file installed with the
 * game, a download, and the stored copy of an earlier download. All three pass their text to
 * ReplaceCatalogue, which builds a new catalogue on another thread and swaps it in. A catalogue in
 * use is never edited in place: loading and unloading both change a copy and then replace the
 * shared pointer. Init clears the catalogue and sets the variants with which later ones are read,
 * so anything loaded before it would be lost.
 */
#include "common/bundles/AssetManager.h"
#include "common/bundles/AssetManagerConfiguration.h"
#include "core/QVCRC32.h"
#include "core/files/ResourceUtils.h"
#include "core/logging/QVOutput.h"
#include "core/platform/PlatformUtils.h"
#include "engine/assets/BundleCache.h"
#include "engine/base/BackgroundWork.h"
#include "engine/io/BackgroundWriter.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/HttpRequest.h"
#include "engine/text/Numbers.h"
#include <fmt/ranges.h>

using ResourceUtils::CombinePaths;

namespace {

// 4 × 1,048,576 = 4,194,304. Limits downloads and stored copies; the installed catalogue is read
// without this limit.
constexpr std::int64_t longestCatalogue = 4 << 20; // in bytes

std::string PlatformFolder(std::string_view base) {
    return CombinePaths(base, PlatformUtils::GetActivePlatformIdentifier());
}

// A negative number of days keeps everything, while 0 is passed on as a time span of zero seconds.
// A failure is only a warning, so that Init goes on to load the catalogue.
void DropExpiredBundles(int days) {
    if (days < 0) return;
    if (const Result<> dropped = BundleCache::DropUnusedFor(TimeSpan::FromDays(days).TotalSeconds()); !dropped)
        QVOutput::LogWarning(dropped.error());
}

}

Routine AssetManager::Init(std::string activeVariant, std::string fallbackVariant) {
    DropExpiredBundles(Config().BundleCacheExpirationDays());
    // Set before the catalogue is loaded, because ReplaceCatalogue copies the variants when it
    // starts to read.
    m_variants = {std::move(activeVariant), std::move(fallbackVariant)};
    m_assetBundleCatalogue = std::make_shared<AssetBundleCatalogue>();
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
    StartRoutine(LoadAssetBundleCatalogueCached(GetExternalAssetsCatalogueAndFolderPath(url), std::move(onCompleted)));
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
    // Work on a copy, because a ReplaceCatalogue in progress may still be reading the present one
    // on another thread. The new pointer also tells that call to start again from the changed
    // catalogue.
    const auto changed = std::make_shared<AssetBundleCatalogue>(Catalogue());
    const std::vector<std::string> names = changed->UnloadCatalogue(address);
    m_assetBundleCatalogue = changed;
    if (unloadAllAssetsImmediately) UnloadBundleList(names, explicitUnload);
    else m_bundlesToReload.insert(names.begin(), names.end());
}

CatalogueAddress AssetManager::GetExternalAssetsCatalogueAndFolderPath(std::string_view url) const {
    const std::string folder = PlatformFolder(url);
    return {CombinePaths(folder, Config().ExternalAssetsCatalogueFilename()), folder};
}

CatalogueAddress AssetManager::GetDownloadBundlesCatalogueAndFolderPath(std::string_view url,
                                                                        std::string_view buildCode) const {
    // The catalogue itself comes from the package, and only the bundles come from the url. So the
    // path is the same for every url, and only the bundle folder tells two addresses apart.
    return {CombinePaths(PlatformFolder(Config().BundlesCatalogueFolder()), Config().DownloadBundleCatalogueFilename()),
            PlatformFolder(CombinePaths(url, Config().CreateBuildCodeSubfolder() ? buildCode : ""))};
}

std::string AssetManager::CalculateCachedExternalCataloguePath(const CatalogueAddress& address) {
    // Both parts go into the checksum because download catalogues share one path: without the
    // bundle folder, the copies for two urls would land in the same file.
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
    // Ignore the result: if the installed catalogue is damaged, another attempt would not help.
    co_await ReplaceCatalogue(address, std::string(response.Text()), CatalogueLoadTypes::StreamingAssets);
    co_return true;
}

Routine AssetManager::LoadAssetBundleCatalogueCached(CatalogueAddress address, OnDone finished) {
    const bool loaded = co_await LoadCachedCatalogue(address);
    if (finished) finished(loaded);
}

Routine AssetManager::LoadAssetBundleCatalogueRemote(CatalogueAddress address, bool useCachingLogic, OnDone finished,
                                                     bool alwaysReDownload) {
    // Only a catalogue that came from the network counts as loaded here. One that was read from
    // the stored copy is fetched again, so a game that started offline can get the newer list at
    // the next call.
    bool loaded = !alwaysReDownload && Catalogue().GetCatalogueLoadStatus(address) == CatalogueLoadTypes::Internet;
    if (!loaded) loaded = co_await FetchCatalogue(address);
    if (!loaded && useCachingLogic && Files::Exists(CalculateCachedExternalCataloguePath(address)))
        loaded = co_await LoadCachedCatalogue(address);
    if (finished) finished(loaded);
}

RoutineOf<bool> AssetManager::FetchCatalogue(CatalogueAddress address) {
    // Download catalogues have a path inside the package, so files must be allowed for them. An
    // address outside it is requested without that permission.
    const bool isPackaged = address.path.starts_with(Config().BundlesCatalogueFolder());
    const HttpRequest request =
        HttpRequest::Get(address.path, {.maxBytes = longestCatalogue, .allowFiles = isPackaged});
    co_await request;
    const HttpResponse& response = request.Response();
    if (!CheckWebRequestValid(address.path, response.error, response.code)) co_return false;

    // This fails if the response is not a catalogue, but for example the login page of a public Wi-Fi network.
    if (!co_await ReplaceCatalogue(address, std::string(response.Text()), CatalogueLoadTypes::Internet))
        co_return false;
    // Written only after the text has been accepted, so a bad response leaves the earlier stored
    // copy as it was for the next fallback.
    BackgroundWriter::Write(CalculateCachedExternalCataloguePath(address), response.Text());
    co_return true;
}

RoutineOf<bool> AssetManager::LoadCachedCatalogue(CatalogueAddress address) {
    if (Catalogue().GetCatalogueLoadStatus(address) == CatalogueLoadTypes::LocalCache) co_return true;
    const HttpRequest file = HttpRequest::Get(CalculateCachedExternalCataloguePath(address),
                                              {.maxBytes = longestCatalogue, .allowFiles = true});
    co_await file;
    if (file.Response().Failed()) {
        QVOutput::LogError(file.Response().error);
        co_return false;
    }
    co_return co_await ReplaceCatalogue(address, std::string(file.Response().Text()), CatalogueLoadTypes::LocalCache);
}

// Adds the new catalogue to a copy of m_assetBundleCatalogue on another thread, then replaces m_assetBundleCatalogue by
// the copy. Starts again if m_assetBundleCatalogue has changed meanwhile.
RoutineOf<bool> AssetManager::ReplaceCatalogue(CatalogueAddress address, std::string json,
                                               CatalogueLoadTypes loadType) {
    struct Change {
        std::shared_ptr<const AssetBundleCatalogue> catalogue;
        std::vector<std::string> formerNames, refusedNames;
    };
    while (true) {
        // Holding this pointer keeps the old catalogue alive for the other thread, even if
        // m_assetBundleCatalogue is replaced meanwhile.
        const std::shared_ptr<const AssetBundleCatalogue> before = m_assetBundleCatalogue;
        // The lambda copies all it uses, the variants included, so the other thread does not touch
        // the manager's own members.
        BackgroundWork reading([=, variants = m_variants]() -> Result<Change> {
            const auto contents = AssetBundleCatalogue::Parse(json);
            if (!contents) return Failure(contents.error());
            const auto after = std::make_shared<AssetBundleCatalogue>(*before);
            // Removed first, so that loading the same address twice replaces its bundles instead
            // of adding to them.
            std::vector<std::string> formerNames = after->UnloadCatalogue(address);
            std::vector<std::string> refusedNames = after->LoadCatalogue(*contents, address, variants, loadType);
            return Change{after, std::move(formerNames), std::move(refusedNames)};
        });
        co_await reading;
        const Result<Change> change = reading.Take();
        if (!change) {
            QVOutput::LogError(change.error());
            co_return false;
        }
        // Suppose loads A and B both start from catalogue 1. A finishes first and installs 2; B
        // then finds 2 instead of 1, drops its result and builds again from 2, so that A's bundles
        // are kept. Comparing pointers is enough because `before` still owns the old catalogue, so
        // a new one cannot have the same address.
        if (m_assetBundleCatalogue != before) continue;
        m_assetBundleCatalogue = change->catalogue;
        // Marked only after the swap, so a failed or repeated attempt marks nothing.
        m_bundlesToReload.insert(change->formerNames.begin(), change->formerNames.end());
        if (!change->refusedNames.empty())
            QVOutput::LogError("AssetManager: {} may list none of the game's own bundles: {}", address.path,
                               fmt::to_string(fmt::join(change->refusedNames, ", ")));
        co_return true;
    }
}
