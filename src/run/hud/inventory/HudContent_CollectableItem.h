#pragma once
#include "progress/liveevents/Event.h"
#include "run/collectables/EventEffectTrackCollection.h"

// Provides the number of tokens collected for a live event. The counter in the run's top bar shows it.
class HudContent_CollectableItem : public Component {
public:
    void Initialise();
    bool IsTrackingEffect() const { return bool(m_cachedTrackCollectionEffect); }
    // True if there is a number of tokens to show, from a live event that is running or has just ended.
    bool HasCountToShow() const { return bool(m_shownEvent); }
    double EventEffectProgress() const { return IsTrackingEffect() ? m_cachedTrackCollectionEffect->Progress() : 0; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void UpdateProgress();

    void Event_EventAction(const Event& event, Event::EventActions action);
    void Event_EventEffectAction(const EventEffect& effect, EventEffect::EffectActions action);

    // Read by the token counter through VriskPropertyBindings
    std::string m_amountLabel;
    float m_amountNormalised = 0;
    Ref<Texture> m_collectibleTexture;

    Ref<EventEffectTrackCollection> m_cachedTrackCollectionEffect;
    Ref<Event> m_shownEvent;
    double m_shownProgress = 0;

    DESCRIBE(HudContent_CollectableItem, Component, m_amountLabel, m_amountNormalised, m_collectibleTexture)
};
