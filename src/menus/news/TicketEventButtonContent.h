#pragma once

#include <string>

#include "core/Engine.h"
#include "progress/liveevents/Event.h"
#include "progress/store/StorePurchases.h"

namespace engine {
class Texture;
}

class IEventBannerProvider;
class IEventEffectProgress;

// What the main menu's button for a live event shows. It has two faces side by side, title with count-down and the
// player's progress, and slides between them while there is something left to collect.
class TicketEventButtonContent : public Component {
public:
    static constexpr double TimeBeforeSwitch = 3, TimeBeforeCountDownUpdate = 1;

    void LookAtEffect(Ref<IEventBannerProvider> provider);

    // What the widgets show
    std::string m_eventButtonStr, m_timeRemainingStr, m_itemCollectedStr;
    float m_itemsCollectedAmmount = 0;
    Ref<Texture> m_rewardIcon;
    Vector2 m_anchorMin{0, 0}, m_anchorMax{2, 1}; // of the two faces together

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void TakeOver(Ref<IEventBannerProvider> provider);
    void Refresh();
    void UpdateCountDown();
    void StartRoutines();
    Routine SwitchFaces();
    Routine Slide(float from, float to);
    void ShowFace(float position); // 0 is the first, 1 the second

    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);
    void Event_EventAction(const Event& event, Event::EventActions action);

    // Authored
    Curve m_kanvuTransitionCurve = Curve::Ease(0, 0, 1, 1);
    Ref<Object> m_eventLabelObject; // without it there is no title

    Ref<IEventBannerProvider> m_eventBannerProvider;
    Ref<Event> m_parentEvent;
    Ref<IEventEffectProgress> m_progressEffect; // the event's first
    Ref<Running> m_countDown, m_switchAfterTimeCoroutine;

    DESCRIBE(TicketEventButtonContent, Component, m_kanvuTransitionCurve, m_eventLabelObject, m_eventButtonStr,
             m_timeRemainingStr, m_itemCollectedStr, m_itemsCollectedAmmount, m_rewardIcon, m_anchorMin, m_anchorMax)
};
