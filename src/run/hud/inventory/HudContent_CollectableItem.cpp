#include "run/hud/inventory/HudContent_CollectableItem.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/assets/Texture.h"
#include "progress/liveevents/EventManager.h"

REGISTER_TYPE(HudContent_CollectableItem);

void HudContent_CollectableItem::OnStart() {
    EventDispatch::RegisterInterest("EventAction", this, &HudContent_CollectableItem::Event_EventAction);
    EventDispatch::RegisterInterest("EventEffectAction", this, &HudContent_CollectableItem::Event_EventEffectAction);
}

void HudContent_CollectableItem::Initialise() {
    m_cachedTrackCollectionEffect =
        EventManager::GetEffectOfType<EventEffectTrackCollection>({.errorIfMoreThanOne = false});
    UpdateProgress();
}

void HudContent_CollectableItem::OnUpdate() {
    if (EventEffectProgress() != m_shownProgress) UpdateProgress();
}

void HudContent_CollectableItem::UpdateProgress() {
    m_shownProgress = EventEffectProgress();
    if (!IsTrackingEffect()) return;
    const EventEffectTrackCollection& effect = *m_cachedTrackCollectionEffect;
    m_shownEvent = effect.ParentEvent();
    m_amountLabel = effect.ProgressString();
    m_amountNormalised = effect.Share();
    m_collectibleTexture = effect.DisplayIcon();
}

void HudContent_CollectableItem::Event_EventAction(const Event& event, Event::EventActions action) {
    if (action != Event::EventActions::ChangedStatus) return;
    if (!IsTrackingEffect() || m_cachedTrackCollectionEffect->EventUniqueId() == event.UniqueId()) Initialise();
}

void HudContent_CollectableItem::Event_EventEffectAction(const EventEffect& effect, EventEffect::EffectActions action) {
    if (action != EventEffect::EffectActions::Completed || &effect != m_cachedTrackCollectionEffect.Get()) return;
    // Show the final number of tokens, before Initialise() looks for another live event.
    UpdateProgress();
    Initialise();
}
