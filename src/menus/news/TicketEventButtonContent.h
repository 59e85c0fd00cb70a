#pragma once

#include "core/Engine.h"
#include "progress/liveevents/Event.h"
#include "progress/store/StorePurchases.h"
#include <string>

namespace engine {
class Texture;
}

class IEventBannerProvider;
class IEventEffectProgress;

// Content of a live event's button on the main menu: the event's title, a countdown and the player's progress.
class TicketEventButtonContent : public Component {
public:
    static constexpr double TimeBeforeSwitch = 3, TimeBeforeCountDownUpdate = 1;

    void LookAtEffect(Ref<IEventBannerProvider> provider);

    // Bindings in the content files can read these.
    std::string m_eventButtonStr, m_timeRemainingStr, m_itemCollectedStr;
    float m_itemsCollectedAmmount = 0;
    Ref<Texture> m_rewardIcon;
    Vector2 m_anchorMin{0, 0}, m_anchorMax{2, 1}; // anchors of the sliding object, which is twice as wide as the button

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
    // Scrolls the content of the button. 0 shows the title and the countdown, 1 shows the player's progress.
    void ShowFace(float position);

    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);
    void Event_EventAction(const Event& event, Event::EventActions action);

    Curve m_kanvuTransitionCurve = Curve::Ease(0, 0, 1, 1);
    Ref<Object> m_eventLabelObject; // if null, the button has no title

    Ref<IEventBannerProvider> m_eventBannerProvider;
    Ref<Event> m_parentEvent;
    Ref<IEventEffectProgress> m_progressEffect; // first progress effect of the event
    Ref<Running> m_countDown, m_switchAfterTimeCoroutine;

    DESCRIBE(TicketEventButtonContent, Component, m_kanvuTransitionCurve, m_eventLabelObject, m_eventButtonStr,
             m_timeRemainingStr, m_itemCollectedStr, m_itemsCollectedAmmount, m_rewardIcon, m_anchorMin, m_anchorMax)
};
