#pragma once
#include "common/messages/Message.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/ProcessManager.h"
#include "progress/liveevents/Event.h"

class ActiveProperties;
struct VriskServerConnectionInfo;
namespace GameServerAPI {
struct Event;
}

namespace ZoltVrisk::Server {

class EventAnalytics;
class EventStorage;

// Keeps all live events, and finds their effects by class or by interface. Application-wide system.
//   EventManager::GetEffectOfType<EventEffectTrackCards>()
//   EventManager::GetEffectsOfType<IEventBannerProvider>({.includeInactive = true})
class EventManager : public PlainSystem, public IConditionalLogger {
public:
    // Selects effects of live events: by default, all active effects that aren't completed. To select effects of an
    // event that isn't initialised, set eventUniqueId and includeInactive.
    struct Query {
        std::string_view eventUniqueId;
        bool includeInactive = false, includeCompleted = false;
        bool errorIfMoreThanOne = true; // if true, GetEffectOfType logs an error when it finds several effects
    };

    EventManager();
    ~EventManager() override;
    static Ref<EventManager> Instance() { return ProcessManager::GetSystemSafe<EventManager>(); }

    bool Initialised() const { return m_initialised; }
    bool ExternalCataloguesDownloaded() const;
    bool ReceivedNetworkData() const { return m_serverEvents.has_value(); }
    bool UseCachingLogic() const { return !ReceivedNetworkData(); }

    static Event* GetEvent(std::string_view uniqueId, bool includeUninitialised = false);
    static std::span<const std::unique_ptr<Event>> GetEvents(); // oldest first, including uninitialised events

    template <class Effect> static std::vector<Effect*> GetEffectsOfType(const Query& query = Everywhere()) {
        std::vector<Effect*> found;
        ForEach<Effect>(query, [&](Effect& effect, const Event&) { found.push_back(&effect); });
        return found;
    }
    template <class Effect> static std::vector<Effect*> GetEffectBehavioursOfType(const Query& query = Everywhere()) {
        return GetEffectsOfType<Effect>(query);
    }
    // Returns the first EventEffect of class `Effect` that `query` selects, or null if there is none. Logs an error if
    // running live events have several such EventEffects.
    template <class Effect> static Effect* GetEffectOfType(const Query& query = Everywhere()) {
        Effect* first = nullptr;
        int count = 0;
        ForEach<Effect>(query, [&](Effect& effect, const Event& event) {
            if (!first) first = &effect;
            count += event.IsInItsTime();
        });
        if (count > 1 && query.errorIfMoreThanOne) LogMoreThanOne(FullName<Effect>());
        return first;
    }

    // Takes the list of events from a successful login. The events begin later, in the menu. A new player must first
    // complete some runs.
    void ReceiveServerEvents(std::span<const std::optional<GameServerAPI::Event>> listed);
    Event& AddEvent(std::unique_ptr<Event> event);
    void DestroyEvent(Event& event);

private:
    // A live event from the list that the server sent at the last login.
    struct ServerEvent {
        std::string uniqueId; // empty if the server sent no valid id
        std::shared_ptr<const GameServerAPI::Event> listed;
        // The event's data from the server. Null if the data can't be used: then a new event can't begin, but a running
        // event continues.
        Event::Message message;
    };

    static Query Everywhere() { return {}; }
    static bool Fits(const Event& event, const Query& query);
    static bool Fits(const EventEffect& effect, const Query& query);
    static void LogMoreThanOne(std::string_view type);
    template <class Effect, class Visit> static void ForEach(const Query& query, const Visit& visit) {
        for (const auto& event : GetEvents()) {
            if (!Fits(*event, query)) continue;
            for (const auto& effect : event->GetAllEffects())
                if (auto* wanted = dynamic_cast<Effect*>(effect.get()); wanted && Fits(*effect, query))
                    visit(*wanted, *event);
        }
    }

    void Event_OnGameDataLoaded(const ActiveProperties& save);
    void Event_OnGameDataSaveRequest();
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);

    void RestartSetUp();
    Routine InitialiseWhenReady();
    Routine DownloadAssetCatalogue();
    void InitialiseEvents();
    void RestoreEvent(const std::string& uniqueId, const std::string& json);
    Routine RefreshEventsWithServerDataWhenPossible();
    void RefreshEventsWithServerData();
    void ChooseServerEvents();
    const ServerEvent* FindServerEvent(std::string_view uniqueId) const;
    bool IsDropped(const Event& event) const;
    template <class... Data> bool CreateEvent(Data... data);

    Routine UpdateEvents();
    void ParkIfUnsettled(Event& event);
    void DestroyEvents();
    void StoreEvents();

    std::vector<std::unique_ptr<Event>> m_events;
    std::optional<std::vector<ServerEvent>> m_serverEvents; // nullopt until a login has sent a list
    const std::unique_ptr<EventStorage> m_storage;
    const std::unique_ptr<EventAnalytics> m_eventAnalytics;

    bool m_initialised = false, m_isSaveLoaded = false, m_attemptedToConnectToServer = false;
    Ref<Running> m_eventUpdater, m_initialiseWhenReady, m_refreshingEventsWithServerData;
};

}

using ZoltVrisk::Server::EventManager;
