#include "progress/liveevents/EventManager.h"
#include "common/AppModes.h"
#include "common/bundles/AssetDownloadCatalogues.h"
#include "common/bundles/Hosts.h"
#include "common/events/LoadEvent.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "common/saves/ActiveProperties.h"
#include "common/time/TimeValidation.h"
#include "core/logging/QVOutput.h"
#include "progress/liveevents/EventAnalytics.h"
#include "progress/liveevents/EventStorage.h"
#include "progress/liveevents/effects/EventMoments.h"
#include "progress/tutorial/FTUEManager.h"
#include "services/server/VriskServer.h"
#include "services/server/home/EventMessage.h"

namespace ZoltVrisk::Server {
namespace {

const LogCategory<EventManager> logCategory;

constexpr double EventRefreshRateSeconds = 0.1;
// Limits for the server's list of events. More would take too long to create in one frame, and too much room in the
// save.
constexpr std::size_t mostEvents = 100, mostBytes = 512 << 10;

AssetDownloadCatalogues& Catalogues() { return *ProcessManager::GetSystem<AssetDownloadCatalogues>(); }

bool IsMenuAtRest() {
    return AppModes::InMenu() && !Catalogues().AreCataloguesBeingDownloaded() &&
           ProcessManager::GetSystem<VriskServer>()->ConnectionStatus() != VriskServer::ConnectStatus::Connecting;
}

Routine Poll(std::function<bool()> holds) {
    while (!holds()) co_await Seconds(EventRefreshRateSeconds);
}

}

EventManager::EventManager()
    : m_storage(std::make_unique<EventStorage>()), m_eventAnalytics(std::make_unique<EventAnalytics>()) {
    LoadEvent::RegisterInterest(this, &EventManager::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &EventManager::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("VriskServerConnectionAttempt", this,
                                    &EventManager::Event_VriskServerConnectionAttempt);
}

EventManager::~EventManager() = default;

bool EventManager::ExternalCataloguesDownloaded() const {
    return Catalogues().AreCataloguesOfTypeDownLoaded(AssetBundleInfo::AssetBundleType::External, UseCachingLogic());
}

std::span<const std::unique_ptr<Event>> EventManager::GetEvents() {
    if (const Ref<EventManager> manager = Instance()) return manager->m_events;
    return {};
}

Event* EventManager::GetEvent(std::string_view uniqueId, bool includeUninitialised) {
    for (const auto& event : GetEvents())
        if (event->UniqueId() == uniqueId && (includeUninitialised || event->Initialised())) return event.get();
    return nullptr;
}

bool EventManager::Fits(const Event& event, const Query& query) {
    if (query.eventUniqueId.empty()) return event.Initialised();
    return event.UniqueId() == query.eventUniqueId && (query.includeInactive || event.Initialised());
}

bool EventManager::Fits(const EventEffect& effect, const Query& query) {
    if (!query.includeInactive && !effect.IsActive(effect.ParentEvent()->Status())) return false;
    return query.includeCompleted || !effect.IsCompleted();
}

void EventManager::LogMoreThanOne(std::string_view type) {
    QVOutput::LogError("More than one effect of type {} found.", type);
}

// Sets all events up again if this is a different save, such as one from the cloud.
void EventManager::Event_OnGameDataLoaded(const ActiveProperties& save) {
    m_isSaveLoaded = true;
    if (m_storage->LoadProgress(save)) RestartSetUp();
}

void EventManager::Event_OnGameDataSaveRequest() {
    if (m_initialised) StoreEvents();
}

void EventManager::StoreEvents() {
    for (const auto& event : m_events)
        if (event->Status() == EventStatus::Closed) ParkIfUnsettled(*event);
    m_storage->Store(m_events);
}

// Takes the list of events from a login. A login without a list leaves the events as they are.
void EventManager::Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection) {
    m_attemptedToConnectToServer = true;
    if (!connection.Connected()) return;
    if (const auto& listed = connection.networkMessage->events) ReceiveServerEvents(*listed);
}

void EventManager::ReceiveServerEvents(std::span<const std::optional<GameServerAPI::Event>> listed) {
    m_serverEvents.emplace();
    for (const auto& event : listed) {
        if (!event) m_serverEvents->emplace_back();
        else m_serverEvents->push_back({event->uniqueId.value_or(""), std::make_shared<GameServerAPI::Event>(*event)});
    }
    if (!m_initialised) return RestartSetUp();
    if (!m_refreshingEventsWithServerData)
        m_refreshingEventsWithServerData = StartRoutine(*this, RefreshEventsWithServerDataWhenPossible());
}

// Chooses events from the server's list, up to the limits `mostEvents` and `mostBytes`. Events that the player already
// has come first.
void EventManager::ChooseServerEvents() {
    if (!m_serverEvents) return;
    std::ranges::stable_partition(*m_serverEvents, [this](const ServerEvent& event) {
        return GetEvent(event.uniqueId, /*includeUninitialised=*/true) || m_storage->Knows(event.uniqueId);
    });
    for (ServerEvent& event : *m_serverEvents) event.message.reset();
    bool haveAllRoom = m_serverEvents->size() <= mostEvents;
    std::size_t room = mostBytes;
    for (auto& [uniqueId, listed, message] : *m_serverEvents | std::views::take(mostEvents)) {
        if (!listed) continue;
        const EventMessage::Checked checked = EventMessage::Check(*listed);
        if (!checked) {
            QVOutput::LogError("Unable to load new network event {} due to failed data integrity check. {}.",
                               listed->eventId.value_or("Unknown"), checked.error());
        } else if (const std::size_t size = (*checked)->LargestSize(); size > room) {
            haveAllRoom = false;
        } else {
            message = *checked;
            room -= size;
        }
    }
    if (!haveAllRoom)
        QVOutput::LogError("The server lists {} events; some are left out until others have ended.",
                           m_serverEvents->size());
}

void EventManager::RestartSetUp() {
    StopRoutine(m_refreshingEventsWithServerData);
    StopRoutine(m_initialiseWhenReady);
    m_initialised = false;
    DestroyEvents();
    m_initialiseWhenReady = StartRoutine(*this, InitialiseWhenReady());
}

Routine EventManager::InitialiseWhenReady() {
    if (Hosts::contentNetwork().empty()) co_return; // without a content network there are no event bundles
    // Wait for the next frame, so that all other systems have read the new save.
    co_await NextFrame();
    co_await Until([this] { return m_isSaveLoaded && VriskServer::HasVriskServerInitialised(); });
    co_await Poll([this] {
        return m_attemptedToConnectToServer && FTUEManager::Initialised() && FTUEManager::AllowNormalGameplay();
    });
    co_await DownloadAssetCatalogue();
    InitialiseEvents();

    co_await Until(&EventMoments::MainMenuIsFree);
    m_storage->PayWhatParkedOwe();
}

// Downloads the list of event bundles. If the server has sent events, a cached list isn't enough, because these events
// may need new bundles.
Routine EventManager::DownloadAssetCatalogue() {
    co_await Poll(&IsMenuAtRest);
    if (ExternalCataloguesDownloaded()) co_return;
    Catalogues().DownloadCatalogues(UseCachingLogic(), /*alwaysReDownload=*/!UseCachingLogic());
    co_await Poll([this] { return ExternalCataloguesDownloaded() && AppModes::InMenu(); });
}

void EventManager::InitialiseEvents() {
    DestroyEvents();
    m_initialised = true;
    ChooseServerEvents();
    m_storage->ForgetParked();
    m_storage->LoadCachedNetworkData();
    for (const auto& [uniqueId, json] : std::vector(m_storage->Progress())) {
        if (json.empty()) QVOutput::LogError("Serialised event {} is empty.", uniqueId);
        else if (!GetEvent(uniqueId, /*includeUninitialised=*/true)) RestoreEvent(uniqueId, json);
    }
    RefreshEventsWithServerData();
}

void EventManager::RestoreEvent(const std::string& uniqueId, const std::string& json) {
    const ServerEvent* listed = FindServerEvent(uniqueId);
    const Event::Message fresh = listed ? listed->message : nullptr;
    if (!CreateEvent(json, m_storage->CachedMessage(uniqueId), fresh) && !fresh) m_storage->Park(uniqueId);
}

Routine EventManager::RefreshEventsWithServerDataWhenPossible() {
    co_await Until(&IsMenuAtRest);
    if (ExternalCataloguesDownloaded()) {
        ChooseServerEvents();
        co_return RefreshEventsWithServerData();
    }
    StoreEvents();
    RestartSetUp();
}

void EventManager::RefreshEventsWithServerData() {
    if (!m_serverEvents) return;
    std::vector<std::string> broken;
    for (const auto& [uniqueId, listed, message] : std::vector(*m_serverEvents)) {
        if (!message) broken.push_back(uniqueId);
        else if (Event* known = GetEvent(uniqueId, /*includeUninitialised=*/true)) known->UpdateEvent(message);
        else if (const auto parked = m_storage->TakeParked(uniqueId); !parked || !CreateEvent(*parked, "", message))
            CreateEvent(message);
    }
    m_storage->ForgetLongParked(/*but=*/broken);
    for (std::size_t i = 0; i < m_events.size(); ++i)
        if (IsDropped(*m_events[i])) m_events[i]->Terminate();
}

const EventManager::ServerEvent* EventManager::FindServerEvent(std::string_view uniqueId) const {
    if (!m_serverEvents) return nullptr;
    const auto found = std::ranges::find(*m_serverEvents, uniqueId, &ServerEvent::uniqueId);
    return found == m_serverEvents->end() ? nullptr : &*found;
}

// True if the server no longer lists the event. False if the list has an unreadable entry, which may be this event.
bool EventManager::IsDropped(const Event& event) const {
    return m_serverEvents && !FindServerEvent(event.UniqueId()) && !FindServerEvent("");
}

template <class... Data> bool EventManager::CreateEvent(Data... data) {
    auto event = std::make_unique<Event>();
    if (!event->Initialise(std::move(data)...)) return false;
    AddEvent(std::move(event));
    return true;
}

Event& EventManager::AddEvent(std::unique_ptr<Event> event) {
    ConditionalLog("{} has come", event->UniqueId());
    if (!m_eventUpdater) m_eventUpdater = StartRoutine(*this, UpdateEvents());
    return *m_events.emplace_back(std::move(event));
}

Routine EventManager::UpdateEvents() {
    do {
        co_await Seconds(EventRefreshRateSeconds);
        for (std::size_t i = 0; i < m_events.size();) {
            Event& event = *m_events[i];
            if (event.Status() == EventStatus::Closed) {
                ParkIfUnsettled(event);
                DestroyEvent(event);
                continue;
            }
            try {
                event.Update();
            } catch (...) {
                LogCaught("EventManager");
            }
            ++i;
        }
    } while (!m_events.empty());
}

// Keeps the progress of a closed event, because a wrong clock may have closed it too early. The progress isn't kept if
// the event is certainly over.
void EventManager::ParkIfUnsettled(Event& event) {
    const DateTime now = TimeValidation::GetCurrentTimeUtc();
    const bool isOver = IsDropped(event) || (TimeValidation::TrustedTime() && event.IsPastItsEnd());
    // False if the current time is so far from the event's dates that the clock may be wrong.
    const bool isNearItsDates = event.StartUtc() <= now && (now - event.EndUtc()).TotalHours() < 1;
    if (!isOver || !isNearItsDates) m_storage->Park(event);
}

void EventManager::DestroyEvent(Event& event) {
    event.Destroy();
    const auto place = std::ranges::find(m_events, &event, &std::unique_ptr<Event>::get);
    const std::unique_ptr<Event> gone = std::move(*place);
    m_events.erase(place);
}

void EventManager::DestroyEvents() {
    while (!m_events.empty()) DestroyEvent(*m_events.front());
}

}
