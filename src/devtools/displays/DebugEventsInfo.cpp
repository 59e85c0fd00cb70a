#include "devtools/displays/DebugEventsInfo.h"
#include "engine/ui/gui/DeveloperRows.h"
#include "progress/liveevents/EventManager.h"

REGISTER_TYPE(DebugEventManagerSystemInfo);
REGISTER_TYPE(DebugEffectInfo);
REGISTER_TYPE(DebugEventInfo);
REGISTER_TYPE(DebugEventsInfo);

namespace {

std::string Shown(DateTime time) {
    return time == DateTime::Max() ? "never" : ToText(time, {"ddd yyyy-MM-dd HH:mm 'UTC'"});
}

}

void DebugEventManagerSystemInfo::Refresh() {
    const Ref<EventManager> manager = EventManager::Instance();
    m_managerInitialisedCheckBox = manager && manager->Initialised();
    m_cataloguesDownloadedCheckBox = manager && manager->ExternalCataloguesDownloaded();
    m_receivedNetworkDataCheckBox = manager && manager->ReceivedNetworkData();
}

void DebugEffectInfo::Show(const EventEffect& effect) {
    constexpr std::string_view prefix = "EventEffect";
    m_effectIdentifier = effect.FullClassName();
    if (const std::size_t at = m_effectIdentifier.rfind(prefix); at != std::string::npos)
        m_effectIdentifier.erase(0, at + prefix.size());
    m_instanceId = effect.InstanceId();
    m_isReady = effect.IsInitialised();
    m_isActive = effect.IsActive(effect.ParentEvent()->Status());
    m_isCompleted = effect.IsCompleted();
    GetObject().SetActive(true);
}

std::string DebugEffectInfo::Summary() const {
    return fmt::format("{}: {}", m_effectIdentifier,
                       !m_isReady      ? "not ready"
                       : m_isCompleted ? "completed"
                       : m_isActive    ? "active"
                                       : "idle");
}

void DebugEventInfo::Show(const Event& event) {
    m_eventIdentifier = event.EventId();
    m_instanceIdentifier = event.UniqueId();
    m_eventStatus = NameOf(event.Status());
    m_eventStartDate = Shown(event.StartUtc());
    m_eventEndDate = Shown(event.EndUtc());
    m_nextSyncTime = Shown(event.NextSyncTime());
    m_assetBundleName = event.AssetBundleIdentifier();
    m_assetBundleDownloaded = event.AssetBundleIsLoaded();
    m_initialised = event.Initialised();
    for (const auto& effect : event.GetAllEffects()) CopyOf(*m_effectInfoInstance, GetObject()).Show(*effect);
    GetObject().Get<DeveloperRows>().SetHeading(m_eventIdentifier);
    GetObject().SetActive(true);
}

void DebugEventsInfo::Refresh() {
    for (const Ref<Object>& copy : m_copies) copy->Destroy();
    m_copies.clear();
    for (const auto& event : EventManager::GetEvents()) {
        DebugEventInfo& info = CopyOf(*m_eventInfoInstance, GetObject());
        m_copies.push_back(info.GetObject());
        info.Show(*event);
    }
}
