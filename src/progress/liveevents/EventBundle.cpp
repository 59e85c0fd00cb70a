#include "progress/liveevents/EventBundle.h"
#include "common/AppModes.h"
#include "common/bundles/AssetBundleLoadingUtilities.h"
#include "common/bundles/AssetDownloadCatalogues.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "progress/liveevents/EventData.h"

namespace ZoltVrisk::Server {
namespace {

struct HeldBundles {
    std::map<std::string, std::weak_ptr<const EventBundle>> byName;
};

EventBundleHold FindHeld(const std::string& name) {
    const auto& held = Shared<HeldBundles>().byName;
    const auto found = held.find(name);
    return found == held.end() ? nullptr : found->second.lock();
}

// True if the bundle comes from the content network. Events must not use the game's own bundles, because the end of an
// event unloads its bundle.
bool IsOnTheContentNetwork(const std::string& name) {
    const AssetBundleCatalogue& catalogue = AssetManager::Instance()->Catalogue();
    return std::ranges::count(catalogue.GetBundleNames(), name) &&
           catalogue.GetBundleInfo(name)->bundleType == AssetBundleInfo::AssetBundleType::External;
}

Routine FetchCatalogueAnew() {
    const auto catalogues = ProcessManager::GetSystem<AssetDownloadCatalogues>();
    catalogues->DownloadCatalogues(/*useCachingLogic=*/false, /*alwaysReDownload=*/true);
    co_await Until([&] { return !catalogues->AreCataloguesBeingDownloaded(); });
}

}

RoutineOf<EventBundleHold> EventBundle::Load(std::string name) {
    if (name.empty()) co_return nullptr;
    for (bool isReported = false;;) {
        // If the bundle isn't listed, download the list again: the bundle may have been published after the game
        // started.
        if (!FindHeld(name) && !IsOnTheContentNetwork(name)) co_await FetchCatalogueAnew();

        if (const EventBundleHold bundle = Request(name)) {
            co_await Until([&] { return !bundle->m_isLoading; });
            if (bundle->m_data) co_return bundle;
        }
        if (!std::exchange(isReported, true))
            QVOutput::LogError("The content network has given no event bundle {}.", name);
        co_await Seconds(DownloadAssetBundleIntervalSeconds);
        co_await Until([] { return AppModes::GetMode() == AppMode::Menu; });
    }
}

EventBundleHold EventBundle::Provide(const std::string& name, Ref<const EventData> data) {
    const std::shared_ptr<EventBundle> bundle = Add(name);
    bundle->m_data = data;
    return bundle;
}

EventBundle::~EventBundle() {
    if (HeldBundles* held = SharedIfMade<HeldBundles>())
        std::erase_if(held->byName, [](const auto& entry) { return entry.second.expired(); });
    if (m_mustUnload && AssetManager::NotNull()) AssetBundleLoadingUtilities::UnloadExternalAsset(m_name);
}

std::shared_ptr<EventBundle> EventBundle::Add(const std::string& name) {
    const auto bundle = std::make_shared<EventBundle>(name);
    Shared<HeldBundles>().byName[name] = bundle;
    return bundle;
}

// Starts to load the bundle, unless it is loaded already. Returns null if the content network doesn't have the bundle.
EventBundleHold EventBundle::Request(const std::string& name) {
    if (const EventBundleHold held = FindHeld(name)) return held;
    if (!IsOnTheContentNetwork(name)) return {};
    const std::shared_ptr<EventBundle> bundle = Add(name);
    bundle->m_isLoading = true;
    AssetBundleLoadingUtilities::LoadExternalAsset<EventData>(
        // Capture `bundle` to keep the EventBundle alive until the data is loaded. If the EventBundle were destroyed
        // earlier, nothing would unload the data.
        name, {}, [bundle](Ref<EventData> data) { bundle->OnLoaded(data); });
    return bundle;
}

void EventBundle::OnLoaded(Ref<const EventData> data) {
    m_isLoading = false;
    m_data = data;
    m_mustUnload = bool(data);
    if (data) return;
    // The bundle has failed to load, or has no EventData. Forget and unload it, so that the next attempt loads it
    // again.
    Shared<HeldBundles>().byName.erase(m_name);
    AssetBundleLoadingUtilities::UnloadExternalAsset(m_name);
    if (AssetManager::Instance()->IsBundleLoaded(m_name)) AssetManager::Instance()->UnloadBundle(m_name);
}

}
