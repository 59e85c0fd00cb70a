#pragma once
#include "online/liveevents/Event.h"

// Keeps the live events, and finds their effects by class or by interface:
//   EventManager::GetEffectOfType<EventEffectTrackCards>()
//   EventManager::GetEffectsOfType<IEventBannerProvider>({.includeInactive = true})
// Stand-in: no server sends any; there are only those that are added by hand.
class EventManager {
public:
    // By default the effects of all events that are in force and not completed.
    struct Query {
        std::string_view eventUniqueId;
        bool includeInactive = false, includeCompleted = false;
        bool errorIfMoreThanOne = true; // where one is asked for
    };

    static Event* GetEvent(std::string_view uniqueId);
    static const std::vector<std::unique_ptr<Event>>& GetEvents() { return Shared<EventManager>().m_events; }
    // In place of one with the same unique id.
    static Event& AddEvent(std::unique_ptr<Event> event);
    static void RemoveEvent(std::string_view uniqueId);

    template <class Effect> static std::vector<Effect*> GetEffectsOfType(const Query& query = Everywhere()) {
        std::vector<Effect*> found;
        ForEach<Effect>(query, [&](Effect& effect) { found.push_back(&effect); });
        return found;
    }
    template <class Effect> static std::vector<Effect*> GetEffectBehavioursOfType(const Query& query = Everywhere()) {
        return GetEffectsOfType<Effect>(query);
    }
    // The first, or none. It allocates nothing.
    template <class Effect> static Effect* GetEffectOfType(const Query& query = Everywhere()) {
        Effect* first = nullptr;
        int count = 0;
        ForEach<Effect>(query, [&](Effect& effect) {
            if (++count == 1) first = &effect;
        });
        if (count > 1 && query.errorIfMoreThanOne) LogMoreThanOne(FullName<Effect>());
        return first;
    }

private:
    static Query Everywhere() { return {}; }
    static bool Fits(const EventEffect& effect, const Query& query);
    static void LogMoreThanOne(std::string_view type);

    template <class Effect, class Visit> static void ForEach(const Query& query, const Visit& visit) {
        for (const auto& event : GetEvents())
            for (const auto& effect : event->GetAllEffects())
                if (auto* wanted = dynamic_cast<Effect*>(effect.get()); wanted && Fits(*effect, query)) visit(*wanted);
    }

    std::vector<std::unique_ptr<Event>> m_events;
};
