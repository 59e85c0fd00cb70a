#pragma once
#include "common/messages/MessageType.h"
#include "common/time/TimeValidation.h"
#include "progress/liveevents/EventBundle.h"
#include "progress/liveevents/EventManager.h"
#include "services/server/home/EventMessage.h"

// Describes a live event: {.id = "hunt", .effects = {GameServerAPI::EventEffectTrackCollection{.numToCollect = 20}}}
// Live events need an EventManager. Every VriskServer has one.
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

    std::string id;                  // used as unique id and as event id
    std::vector<AnyMessage> effects; // the id of each effect is its type and a number, such as "EventEffectContentSet0"
    std::string bundle;
    double startsIn = -3600;      // seconds from now, by the trusted clock
    std::optional<double> endsIn; // in seconds from now; without a value, the event never ends
};

// Starts a live event at once, without a server. Unless its dates or an effect prevent it, the event is Ongoing
// afterwards. `data` replaces the event's bundle; a bundle that the plan names takes some frames to load. If the event
// exists already, it is updated with the plan.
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

// Ends, closes and destroys a live event, even if its effects would delay that.
inline void RemoveEvent(std::string_view id) {
    Event* event = EventManager::GetEvent(id, /*includeUninitialised=*/true);
    if (!event) return;
    event->Terminate();
    if (event->Status() != EventStatus::Closed) event->SetStatus(EventStatus::Closed);
    EventManager::Instance()->DestroyEvent(*event);
}

// Passes live events to the EventManager as if a login had listed them. The EventManager starts the events once the
// game is in the menu.
inline void ListEvents(const std::vector<GameServerAPI::Event>& events) {
    const std::vector<std::optional<GameServerAPI::Event>> listed(events.begin(), events.end());
    EventManager::Instance()->ReceiveServerEvents(listed);
}

// Builds a live event whose effects are classes of the test itself. An EventPlan can't describe such effects.
class HandMadeEvent {
public:
    explicit HandMadeEvent(const EventPlan& plan) { m_event->Initialise(plan.Checked()); }

    template <class Kind> Kind& AddEffect() {
        Kind* effect = new Kind;
        m_effects.emplace_back(effect);
        effect->InitialiseNewInstance(*m_event, fmt::to_string(m_effects.size()), {}, {});
        return *effect;
    }
    // Adds the event to the EventManager with the status Ongoing.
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
