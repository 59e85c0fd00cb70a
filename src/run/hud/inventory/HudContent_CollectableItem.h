#pragma once
#include "progress/liveevents/Event.h"
#include "run/collectables/EventEffectTrackCollection.h"

// Offers the tokens that a live event has the player collect to their counter in the run's top bar.
class HudContent_CollectableItem : public Component {
public:
    void Initialise();
    bool IsTrackingEffect() const { return bool(m_cachedTrackCollectionEffect); }
    // The last count stays to be seen for as long as its event, and with it its icon, is there.
    bool HasCountToShow() const { return bool(m_shownEvent); }
    double EventEffectProgress() const { return IsTrackingEffect() ? m_cachedTrackCollectionEffect->Progress() : 0; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void UpdateProgress();

    void Event_EventAction(const Event& event, Event::EventActions action);
    void Event_EventEffectAction(const EventEffect& effect, EventEffect::EffectActions action);

    // Bound
    std::string m_amountLabel;
    float m_amountNormalised = 0;
    Ref<Texture> m_collectibleTexture;

    Ref<EventEffectTrackCollection> m_cachedTrackCollectionEffect;
    Ref<Event> m_shownEvent;
    double m_shownProgress = 0;

    DESCRIBE(HudContent_CollectableItem, Component, m_amountLabel, m_amountNormalised, m_collectibleTexture)
};
