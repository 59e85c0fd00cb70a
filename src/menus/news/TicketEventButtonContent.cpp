#include "menus/news/TicketEventButtonContent.h"
#include "common/events/EventDispatch.h"
#include "common/time/TimeDisplay.h"
#include "common/time/TimeValidation.h"
#include "core/logging/QVOutput.h"
#include "engine/graphics/assets/Texture.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventManager.h"
#include "progress/store/StoreEntry.h"
#include "progress/store/StorePurchases.h"

REGISTER_TYPE(TicketEventButtonContent);

void TicketEventButtonContent::OnEnable() {
    using Self = TicketEventButtonContent;
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &Self::Event_OnStorePurchaseCompleted);
    EventDispatch::RegisterInterest("EventAction", this, &Self::Event_EventAction);
    Refresh();
    StartRoutines();
}

void TicketEventButtonContent::OnDisable() {
    EventDispatch::UnregisterAllInterest(this);
    StopRoutines();
}

void TicketEventButtonContent::LookAtEffect(Ref<IEventBannerProvider> provider) {
    if (provider != m_eventBannerProvider) TakeOver(provider);
    Refresh();
}

void TicketEventButtonContent::TakeOver(Ref<IEventBannerProvider> provider) {
    m_eventBannerProvider = provider;
    m_parentEvent = provider ? EventManager::GetEvent(provider->GetParentEventUniqueID()) : nullptr;
    m_progressEffect = nullptr;
    if (m_parentEvent)
        m_progressEffect = EventManager::GetEffectOfType<IEventEffectProgress>(
            {m_parentEvent->UniqueId(), /*includeInactive=*/true, /*includeCompleted=*/true,
             /*errorIfMoreThanOne=*/false});
    StartRoutines();
}

void TicketEventButtonContent::StartRoutines() {
    if (!Active() || !m_eventBannerProvider) return;
    const Wait second = Seconds(TimeBeforeCountDownUpdate);
    if (!m_countDown) m_countDown = StartRoutine(CallRepeatedly(second, second, [this] { UpdateCountDown(); }));
    if (!m_switchAfterTimeCoroutine) m_switchAfterTimeCoroutine = StartRoutine(SwitchFaces());
}

void TicketEventButtonContent::Refresh() {
    if (m_eventBannerProvider) {
        if (m_eventLabelObject) m_eventButtonStr = m_eventBannerProvider->GetTextTitle();
        m_rewardIcon = m_eventBannerProvider->GetBannerIcon();
    }
    if (m_progressEffect) {
        m_itemsCollectedAmmount = m_progressEffect->Share();
        m_itemCollectedStr = m_progressEffect->ProgressString();
    }
    UpdateCountDown();
}

void TicketEventButtonContent::UpdateCountDown() {
    const auto until = [](TimeDisplay::DisplayType type, DateTime moment) {
        const TimeSpan left = std::max(moment - TimeValidation::GetCurrentTimeUtc(), TimeSpan());
        return TimeDisplay::GetFormattedTime(type, left).formattedTime;
    };
    const auto is = [this](EventStatus status) { return m_parentEvent && m_parentEvent->Status() == status; };
    if (is(EventStatus::Ongoing))
        m_timeRemainingStr = until(TimeDisplay::DisplayType::TimeLeft, m_parentEvent->EndUtc());
    else if (is(EventStatus::Scheduled))
        m_timeRemainingStr = until(TimeDisplay::DisplayType::StartsIn, m_parentEvent->StartUtc());
    else m_timeRemainingStr.clear();
}

Routine TicketEventButtonContent::SwitchFaces() {
    ShowFace(0);
    for (bool showsProgress = false;;) {
        co_await Seconds(TimeBeforeSwitch);
        if (!m_eventBannerProvider || !m_parentEvent || m_parentEvent->Status() != EventStatus::Ongoing) {
            ShowFace(0);
            showsProgress = false;
            if (!m_eventBannerProvider) co_return;
            continue;
        }
        if (!showsProgress && (!m_progressEffect || m_progressEffect.As<EventEffect>()->IsCompleted())) co_return;
        co_await Slide(showsProgress, !showsProgress);
        showsProgress = !showsProgress;
    }
}

Routine TicketEventButtonContent::Slide(float from, float to) {
    for (float amount = 0; amount <= 1; co_await NextFrame()) {
        amount += Clock::FrameTime();
        ShowFace(Lerp(from, to, m_kanvuTransitionCurve.Evaluate(amount)));
    }
}

void TicketEventButtonContent::ShowFace(float position) {
    m_anchorMin.x = -position;
    m_anchorMax.x = 2 - position;
}

void TicketEventButtonContent::Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result) {
    if (entry && entry->m_type == StoreEntryType::Character && result != StorePurchases::Result::Fail) Refresh();
}

// Updates the button when its live event has a new status or new data.
void TicketEventButtonContent::Event_EventAction(const Event& event, Event::EventActions action) {
    if (NameOf(action).empty()) return QVOutput::LogError("Event action {0} not implemented.", int(action));
    if (!m_eventBannerProvider || event.UniqueId() != m_eventBannerProvider->GetParentEventUniqueID()) return;
    if (action == Event::EventActions::ChangedStatus) StartRoutines();
    else if (action == Event::EventActions::Initialised) TakeOver(m_eventBannerProvider);
}
