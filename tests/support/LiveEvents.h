#pragma once
#include "common/messages/MessageType.h"
#include "common/time/TimeValidation.h"
#include "progress/liveevents/EventBundle.h"
#include "progress/liveevents/EventManager.h"
#include "services/server/home/EventMessage.h"

// Live events for tests. All of this needs an EventManager, as every VriskServer has one.

// An event in short: {.id = "hunt", .effects = {GameServerAPI::EventEffectTrackCollection{.numToCollect = 20}}}
struct EventPlan {
    GameServerAPI::Event Message(DateTime now = TimeValidation::GetCurrentTimeUtc()) const {
        const auto after = [now](double seconds) { return now.AddSeconds(seconds).UnixSeconds(); };
        GameServerAPI::Event message{.schedule = {{after(startsIn), endsIn ? after(*endsIn) : 0}},
                                     .uniqueId = id,
                                     .eventId = id,
                                     .minimumClientVersion = ""};
        if (!bundle.empty()) message.assetBundle = bundle;
        std::map<std::string_view, int> counts;
        for (const AnyMessage& effect : effects) {
            const MessageType& type = *effect.GetType();
            message.effects.push_back({{type.Id(), effect, fmt::format("{}{}", type.Name(), counts[type.Name()]++)}});
        }
        return message;
    }
    Event::Message Checked() const {
        const auto message = ZoltVrisk::Server::EventMessage::Check(Message());
        return message ? *message : throw std::invalid_argument(message.error());
    }

    std::string id;                  // unique id and event id
    std::vector<AnyMessage> effects; // each is named like its kind and its place among those: "EventEffectContentSet0"
    std::string bundle;
    double startsIn = -3600;      // seconds from now, by the trusted clock
    std::optional<double> endsIn; // none: never
};

// At once, without a server: the event is made as from a login and takes its first tick, so that it is Ongoing unless
// its dates or an effect hold it. `data` stands for its bundle; one that the plan names takes some frames to load.
// An event that is there already takes the plan as new data.
inline Ref<Event> StartEvent(EventPlan plan, Ref<const ZoltVrisk::Server::EventData> data = {}) {
    if (data) plan.bundle = "made for " + plan.id;
    const EventBundleHold bundle = data ? ZoltVrisk::Server::EventBundle::Provide(plan.bundle, data) : nullptr;
    Ref<Event> event = EventManager::GetEvent(plan.id, /*includeUninitialised=*/true);
    if (event) {
        event->UpdateEvent(plan.Checked());
    } else {
        auto made = std::make_unique<Event>();
        if (!made->Initialise(plan.Checked())) return {};
        event = EventManager::Instance()->AddEvent(std::move(made));
    }
    event->Update();
    return event;
}

// It goes through Ended and Closed and is destroyed, whatever its effects say.
inline void RemoveEvent(std::string_view id) {
    Event* event = EventManager::GetEvent(id, /*includeUninitialised=*/true);
    if (!event) return;
    event->Terminate();
    if (event->Status() != EventStatus::Closed) event->SetStatus(EventStatus::Closed);
    EventManager::Instance()->DestroyEvent(*event);
}

// As if a login had just listed these: the manager does the rest in its own time, once the game is in the menu.
inline void ListEvents(const std::vector<GameServerAPI::Event>& events) {
    const std::vector<std::optional<GameServerAPI::Event>> listed(events.begin(), events.end());
    EventManager::Instance()->ReceiveServerEvents(listed);
}

// An event with effects of the test's own classes, which have no messages.
class HandMadeEvent {
public:
    explicit HandMadeEvent(const EventPlan& plan) { m_event->Initialise(plan.Checked()); }

    template <class Kind> Kind& AddEffect() {
        Kind* effect = new Kind;
        m_effects.emplace_back(effect);
        effect->InitialiseNewInstance(*m_event, fmt::to_string(m_effects.size()), {}, {});
        return *effect;
    }
    // As Ongoing.
    Ref<Event> Start() {
        m_event->CompleteSetup(std::move(m_effects));
        m_event->SetStatus(EventStatus::Ongoing);
        Event& event = EventManager::Instance()->AddEvent(std::move(m_event));
        event.ToggleInitialised(true);
        return event;
    }

private:
    std::unique_ptr<Event> m_event = std::make_unique<Event>();
    Event::Effects m_effects;
};
