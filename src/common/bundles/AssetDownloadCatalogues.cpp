#include "common/bundles/AssetDownloadCatalogues.h"
#include "common/bundles/AssetManager.h"
#include "common/bundles/FileDownloader.h"
#include "common/bundles/Internet.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"

namespace {

using Status = AssetDownloadCatalogues::CatalogueStatus;
using LoadType = AssetBundleCatalogue::CatalogueLoadTypes;

constexpr double pollIntervalSeconds = 60;

Status StatusOf(LoadType loadType) {
    if (loadType == LoadType::NotLoaded) return Status::FailedToDownload;
    if (loadType == LoadType::LocalCache) return Status::LoadedFromCache;
    if (loadType == LoadType::Internet) return Status::Downloaded;
    QVOutput::LogError("The catalogue status is in an unexpected state {}.", NameOf(loadType));
    return Status::Unknown;
}

}

AssetDownloadCatalogues::AssetDownloadCatalogues() : m_url(FileDownloader::GetCdnExternalAssetBundlesURL()) {
    ProcessManager::SubscribeToAction(this, Quovell::SystemAction::Shutdown,
                                      Bind<&AssetDownloadCatalogues::Shutdown>(this));
}

void AssetDownloadCatalogues::DownloadCatalogues(bool useCachingLogic, bool alwaysReDownload) {
    if (m_isDownloading) return;
    StopRoutine(m_cataloguePoller);
    if (IsIn(useCachingLogic) && !alwaysReDownload) return;

    m_isDownloading = true;
    m_cataloguePoller = StartRoutine(*this, PollCatalogues(useCachingLogic));
    AssetManager::Instance()->LoadExternalAssetsCatalogue(
        m_url, useCachingLogic, Bind<&AssetDownloadCatalogues::UpdateDownloadedCatalogueStatus>(this),
        alwaysReDownload);
}

bool AssetDownloadCatalogues::AreCataloguesOfTypeDownLoaded(AssetBundleInfo::AssetBundleType type,
                                                            bool allowCachedLoad) const {
    return type == AssetBundleInfo::AssetBundleType::External && IsIn(allowCachedLoad);
}

bool AssetDownloadCatalogues::IsIn(bool allowCachedLoad) const {
    return m_status == Status::Downloaded || (allowCachedLoad && m_status == Status::LoadedFromCache);
}

void AssetDownloadCatalogues::Shutdown() {
    StopRoutine(m_cataloguePoller);
    m_isDownloading = false;
    m_status = Status::Unknown;
}

// Ignores whether the download succeeded and asks the AssetManager for the status: after a failed download, an earlier
// catalogue may still be in use.
void AssetDownloadCatalogues::UpdateDownloadedCatalogueStatus(bool /*success*/) {
    m_isDownloading = false;
    const Status status = StatusOf(AssetManager::Instance()->GetExternalAssetsCatalogueStatus(m_url));
    if (std::exchange(m_status, status) != status) EventDispatch::GenerateEvent("CatalogueStatusUpdated", *this);
}

Routine AssetDownloadCatalogues::PollCatalogues(bool useCachingLogic) {
    do co_await Seconds(pollIntervalSeconds);
    while (m_isDownloading || !Internet::ConnectionAvailable());
    DownloadCatalogues(useCachingLogic, false);
}
