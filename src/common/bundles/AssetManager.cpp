#include "common/bundles/AssetManager.h"
#include "common/bundles/AssetManagerConfiguration.h"
#include "common/bundles/AssetManagerNativeCallbackHandler.h"
#include "core/logging/QVOutput.h"
#include "core/platform/PlatformUtils.h"
#include "engine/assets/BundleRequest.h"

REGISTER_TYPE(AssetManager);
REGISTER_TYPE(AssetManagerNativeCallbackHandler);

namespace {

const LogCategory<AssetManager> logCategory;

constexpr int firstFailingResponseCode = 300;

bool Contains(std::span<const std::string> names, std::string_view name) {
    return std::ranges::find(names, name) != names.end();
}

// Calls a listener, if there is one. Catches and logs its exceptions, so that the remaining listeners are still called.
template <class Listener, class... Arguments> void Tell(Listener listener, Arguments... arguments) {
    try {
        if (listener) listener(arguments...);
    } catch (...) {
        LogCaught("AssetManager");
    }
}

}

const AssetManagerConfiguration& AssetManager::Config() const { return *m_config; }

void AssetManager::LoadBundle(std::string_view name, bool lowPriority, bool explicitLoad, OnProgress downloadProgress,
                              OnDone onLoaded) {
    CallbackContainer callbacks{std::move(downloadProgress), std::move(onLoaded)};
    if (explicitLoad) m_explicitBundles.emplace(name);
    else if (IsBundleLoaded(name)) return callbacks.Finish(true, LoadType::Load);
    AddBundleToLoadQueue(name, lowPriority, std::move(callbacks), false);
}

void AssetManager::LoadBundleList(std::span<const std::string> names, bool lowPriority, bool explicitLoad) {
    for (const std::string& name : names) LoadBundle(name, lowPriority, explicitLoad);
}

void AssetManager::LoadBundleGroup(std::string_view groupName, bool lowPriority, bool explicitLoad) {
    LoadBundleList(Config().GetBundlesForGroup(groupName), lowPriority, explicitLoad);
}

void AssetManager::DownloadBundleWithoutLoading(std::string_view name, bool lowPriority, OnProgress downloadProgress,
                                                OnDone onLoaded) {
    AddBundleToLoadQueue(name, lowPriority, {std::move(downloadProgress), std::move(onLoaded)}, true);
}

void AssetManager::UnloadBundle(std::string_view name, bool explicitUnload) {
    if (const auto mark = m_explicitBundles.find(name); mark != m_explicitBundles.end()) {
        if (!explicitUnload) return;
        m_explicitBundles.erase(mark);
    }
    if (const Request running = FindInProgress(name)) running->unloadWhenDone = true;
    else if (IsQueued(name))
        m_bundleLoadQueue.erase(std::ranges::find(m_bundleLoadQueue, name, &PendingLoadBundle::bundleName));
    else if (IsBundleLoaded(name)) UnloadBundleInternal(name);
}

void AssetManager::UnloadBundleList(std::span<const std::string> names, bool explicitUnload) {
    for (const std::string& name : names) UnloadBundle(name, explicitUnload);
}

Routine AssetManager::UnloadAllBundles(std::vector<std::string> bundlesToIgnore) {
    const auto goes = [&](const std::string& name) { return !Contains(bundlesToIgnore, name); };
    for (const auto& [name, request] : m_bundlesLoadingInProgress) request->unloadWhenDone |= goes(name);
    std::erase_if(m_bundleLoadQueue, [&](const Request& request) { return goes(request->bundleName); });
    std::erase_if(m_explicitBundles, goes);
    for (const auto& [name, bundle] : std::map(m_loadedBundles))
        if (bundle && goes(name)) UnloadBundleInternal(name);

    co_await Until([this] { return AreAllBundlesLoaded(); });
    co_await NextFrame();
}

void AssetManager::ClearLocalAssetBundles() {
    if (!PlatformUtils::ClearCache()) QVOutput::LogError("Cache clearing failed");
}

void AssetManager::Native_ResourceRequestLowDiskSpaceNotification(const std::string& data) const {
    if (m_nativeCallbackHandler) m_nativeCallbackHandler->ResourceRequestLowDiskSpaceNotification(data);
}

bool AssetManager::IsBundleLoading(std::string_view name) const { return IsQueued(name) || FindInProgress(name); }

bool AssetManager::HasBundleFailedToLoad(std::string_view name) const { return Contains(m_loadingFailedBundles, name); }

bool AssetManager::AreBundlesLoaded(std::span<const std::string> names) const {
    return std::ranges::all_of(names, [this](const std::string& name) { return IsBundleLoaded(name); });
}

std::vector<std::string> AssetManager::GetInProgressBundleNames() const {
    const auto names = std::views::keys(m_bundlesLoadingInProgress);
    return {names.begin(), names.end()};
}

AssetManager::BundleAssetLocations AssetManager::GetBundleAvailability(std::string_view name) const {
    BundleAssetLocations locations = BundleAssetLocations::None;
    if (Catalogue().GetBundleInfo(name)) locations |= BundleAssetLocations::Catalogue;
    if (IsBundleLoaded(name)) locations |= BundleAssetLocations::Loaded;
    if (IsQueued(name)) locations |= BundleAssetLocations::Queued;
    return locations;
}

std::int64_t AssetManager::GetBundleFileByteSizeEstimate(std::string_view name) const {
    const AssetBundleInfo* info = FindBundleInfo(name);
    return info ? info->fileSizeBytes : 0;
}

Ref<AssetBundle> AssetManager::FindBundleByName(std::string_view name) const {
    if (const auto loaded = m_loadedBundles.find(name); loaded != m_loadedBundles.end()) return loaded->second;
    QVOutput::LogError("AssetManager: Could not find bundle {}.", name);
    return {};
}

Routine AssetManager::WaitForBundleToLoad(std::string name) {
    co_await Until([&] { return IsBundleLoaded(name); });
}

Routine AssetManager::WaitForBundlesToLoad(std::vector<std::string> names) {
    co_await Until([&] { return AreBundlesLoaded(names); });
}

Routine AssetManager::WaitForAllBundlesToLoad() {
    co_await Until([this] { return AreAllBundlesLoaded() && m_bundleLoadQueue.empty(); });
}

void AssetManager::AddBundleToLoadQueue(std::string_view name, bool lowPriority, CallbackContainer callbacks,
                                        bool downloadOnly) {
    const auto request = std::make_shared<PendingLoadBundle>();
    request->bundleName = name;
    // Don't use `name` after this line, because it may refer to the text that is erased here.
    std::erase(m_loadingFailedBundles, request->bundleName);
    if (const Request running = FindInProgress(request->bundleName))
        return running->Join(std::move(callbacks), downloadOnly);

    const auto waiting = std::ranges::find(m_bundleLoadQueue, request->bundleName, &PendingLoadBundle::bundleName);
    if (waiting != m_bundleLoadQueue.end()) {
        (*waiting)->Join(std::move(callbacks), downloadOnly);
        if (!lowPriority) std::swap(*waiting, m_bundleLoadQueue.back());
        return;
    }
    request->Join(std::move(callbacks), downloadOnly);
    m_bundleLoadQueue.insert(lowPriority ? m_bundleLoadQueue.begin() : m_bundleLoadQueue.end(), request);
    if (!m_processingQueue) StartRoutine(ProcessBundleRoutine());
}

bool AssetManager::IsQueued(std::string_view name) const {
    return std::ranges::count(m_bundleLoadQueue, name, &PendingLoadBundle::bundleName) > 0;
}

AssetManager::Request AssetManager::FindInProgress(std::string_view name) const {
    const auto running = m_bundlesLoadingInProgress.find(name);
    return running == m_bundlesLoadingInProgress.end() ? nullptr : running->second;
}

const AssetBundleInfo* AssetManager::FindBundleInfo(std::string_view name) const {
    const AssetBundleInfo* info = Catalogue().GetBundleInfo(name);
    if (!info) QVOutput::LogError("AssetManager: Unknown AssetBundle {}", name);
    return info;
}

Routine AssetManager::ProcessBundleRoutine() {
    m_processingQueue = true;
    const Finally idle([this] { m_processingQueue = false; });
    while (!m_bundleLoadQueue.empty()) {
        StartNextRequest();
        co_await NextFrame();
    }
}

void AssetManager::StartNextRequest() {
    const Request request = m_bundleLoadQueue.back();
    m_bundleLoadQueue.pop_back();
    const std::string& name = request->bundleName;
    if (m_bundlesToReload.erase(name) && IsBundleLoaded(name)) UnloadBundle(name);
    if (IsBundleLoaded(name)) return request->TriggerCallbacks(true, LoadType::Load);

    // Complete the request after all other callbacks, so that it counts as in progress while they run.
    request->callbacks.push_back({.onLoaded = [this, &started = *request](bool) { CompleteRequest(started); }});
    ConditionalLog("Fetching {}", name);
    m_bundlesLoadingInProgress[name] = request;
    StartRoutine(LoadBundleInternal(request));
}

void AssetManager::CompleteRequest(const PendingLoadBundle& request) {
    const std::string& name = request.bundleName;
    if (FindInProgress(name).get() != &request) return;
    if (request.unloadWhenDone) UnloadBundleInternal(name);
    if (!request.downloadOnly && !IsBundleLoaded(name)) m_loadingFailedBundles.push_back(name);
    m_bundlesLoadingInProgress.erase(name);
}

Routine AssetManager::LoadBundleInternal(Request request) {
    const AssetBundleInfo* info = FindBundleInfo(request->bundleName);
    if (!info) co_return FinishRequest(*request, false);
    if (request->downloadOnly && !info->ComesFromNetwork()) co_return FinishRequest(*request, true);

    const Ref<AssetBundle> bundle = co_await (info->ComesFromNetwork() ? DownloadWebRequestBundle(*info, request)
                                                                       : LoadBundleFromFilePath(*info, request));
    const bool fetched = bool(bundle);
    if (!request->downloadOnly) BundleFinishedLoading(request->bundleName, bundle);
    else if (fetched) bundle->Unload();
    FinishRequest(*request, fetched);
}

RoutineOf<Ref<AssetBundle>> AssetManager::LoadBundleFromFilePath(AssetBundleInfo info, Request request) {
    const bool checked = info.bundleType == AssetBundleInfo::AssetBundleType::PlatformDownload
                             ? Config().InAppPlatformDownloadBundleCRCLoadCheck()
                             : Config().InAppBundleCRCLoadCheck();
    const BundleRequest fetch(info.path, info.hash, checked ? info.crc : 0);
    co_await fetch;
    if (!fetch.Error().empty()) QVOutput::LogError("AssetManager: AssetBundle loading error: {}", fetch.Error());
    request->ReportProgress(fetch.Progress(), LoadType::Load);
    co_return fetch.Bundle();
}

RoutineOf<Ref<AssetBundle>> AssetManager::DownloadWebRequestBundle(AssetBundleInfo info, Request request) {
    const std::uint32_t checksum = Config().DownloadBundleCRCLoadCheck() ? info.crc : 0;
    const BundleRequest fetch(info.path, info.hash, checksum, BundleRequest::Source::Network);
    while (!fetch.Done()) {
        request->ReportProgress(fetch.Progress(), LoadType::Download);
        co_await NextFrame();
    }
    co_return CheckWebRequestValid(fetch.Address(), fetch.Error(), fetch.ResponseCode()) ? fetch.Bundle() : nullptr;
}

void AssetManager::BundleFinishedLoading(const std::string& name, Ref<AssetBundle> bundle) {
    if (!bundle) return QVOutput::LogError("AssetManager: Failed to load AssetBundle {}", name);
    QVOutput::Breadcrumb("Bundle loaded {}", name);
    m_loadedBundles[name] = bundle;
}

void AssetManager::FinishRequest(const PendingLoadBundle& request, bool succeeded) {
    if (!request.downloadOnly) return request.TriggerCallbacks(succeeded, LoadType::Load);
    // Complete the request before its callbacks run, because a callback may request the same bundle again.
    CompleteRequest(request);
    request.TriggerCallbacks(succeeded, LoadType::Download);
}

void AssetManager::UnloadBundleInternal(std::string_view name) {
    const auto found = m_loadedBundles.find(name);
    if (found == m_loadedBundles.end())
        return QVOutput::LogError("AssetManager: Attempting to find bundle {} which is not loaded.", name);
    const auto loaded = m_loadedBundles.extract(found);
    QVOutput::Breadcrumb("Bundle unloaded {}", name);
    if (loaded.mapped()) loaded.mapped()->Unload();
}

bool AssetManager::CheckWebRequestValid(std::string_view address, std::string_view error, int responseCode) {
    if (!error.empty()) QVOutput::LogError("Webrequest error at URL: {}, with the error: {}.", address, error);
    else if (responseCode >= firstFailingResponseCode)
        QVOutput::LogError("Webrequest ResponseCode error at URL: {}, with the responseCode: {}.", address,
                           responseCode);
    else return true;
    return false;
}

void AssetManager::CallbackContainer::Finish(bool succeeded, LoadType type) const {
    Tell(downloadProgress, 1.0f, type);
    Tell(onLoaded, succeeded);
}

void AssetManager::PendingLoadBundle::Join(CallbackContainer caller, bool wantsDownloadOnly) {
    callbacks.push_back(std::move(caller));
    downloadOnly &= wantsDownloadOnly;
    unloadWhenDone = false;
}

// A callback may add others to the list. So ReportProgress and TriggerCallbacks loop by index, and copy each callback
// before the call.
void AssetManager::PendingLoadBundle::ReportProgress(float progress, LoadType type) const {
    for (std::size_t i = 0; i < callbacks.size(); ++i) Tell(callbacks[i].downloadProgress, progress, type);
}

void AssetManager::PendingLoadBundle::TriggerCallbacks(bool succeeded, LoadType type) const {
    for (std::size_t i = 0; i < callbacks.size(); ++i) CallbackContainer(callbacks[i]).Finish(succeeded, type);
}
