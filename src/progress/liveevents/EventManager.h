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

// Keeps the live events: makes them from the login and the save, steps them ten times a second, and finds their effects
// by class or by interface. A system of the application; without one there are no events.
//   EventManager::GetEffectOfType<EventEffectTrackCards>()
//   EventManager::GetEffectsOfType<IEventBannerProvider>({.includeInactive = true})
class EventManager : public PlainSystem, public IConditionalLogger {
public:
    // By default the effects of all initialised events that are in force and not completed. An event that is not
    // initialised answers only where it is named and inactive effects are included.
    struct Query {
        std::string_view eventUniqueId;
        bool includeInactive = false, includeCompleted = false;
        bool errorIfMoreThanOne = true; // where one is asked for
    };

    EventManager();
    ~EventManager() override;
    static Ref<EventManager> Instance() { return ProcessManager::GetSystemSafe<EventManager>(); }

    bool Initialised() const { return m_initialised; }
    bool ExternalCataloguesDownloaded() const;
    bool ReceivedNetworkData() const { return m_serverEvents.has_value(); }
    bool UseCachingLogic() const { return !ReceivedNetworkData(); }

    static Event* GetEvent(std::string_view uniqueId, bool includeUninitialised = false);
    static std::span<const std::unique_ptr<Event>> GetEvents(); // in the order of creation, initialised or not

    template <class Effect> static std::vector<Effect*> GetEffectsOfType(const Query& query = Everywhere()) {
        std::vector<Effect*> found;
        ForEach<Effect>(query, [&](Effect& effect, const Event&) { found.push_back(&effect); });
        return found;
    }
    template <class Effect> static std::vector<Effect*> GetEffectBehavioursOfType(const Query& query = Everywhere()) {
        return GetEffectsOfType<Effect>(query);
    }
    // The first, or none. It allocates nothing. An event outside its time is no second one.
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

    // The events of a login that has connected. They take effect in the menu, once the player has had his first runs.
    void ReceiveServerEvents(std::span<const std::optional<GameServerAPI::Event>> listed);
    Event& AddEvent(std::unique_ptr<Event> event);
    void DestroyEvent(Event& event);

private:
    // An event as the last login listed it. If it is broken, or there is no room for it, it has no message, and what
    // the game has of it goes on.
    struct ServerEvent {
        std::string uniqueId; // empty if it cannot be read
        std::shared_ptr<const GameServerAPI::Event> listed;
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
    std::optional<std::vector<ServerEvent>> m_serverEvents; // none until a login has brought a list
    const std::unique_ptr<EventStorage> m_storage;
    const std::unique_ptr<EventAnalytics> m_eventAnalytics;

    bool m_initialised = false, m_isSaveLoaded = false, m_attemptedToConnectToServer = false;
    Ref<Running> m_eventUpdater, m_initialiseWhenReady, m_refreshingEventsWithServerData;
};

}

using ZoltVrisk::Server::EventManager;
