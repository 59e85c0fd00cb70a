#include "menus/liveevents/effects/AnnouncementEffect.h"
#include "core/logging/QVOutput.h"
#include "progress/liveevents/EffectProgressUtils.h"
#include "progress/liveevents/Event.h"
#include "progress/liveevents/effects/EventMoments.h"

namespace ZoltVrisk::Server {

using EffectProgressUtils::EventHasCompletedEffectProgress;

template <class Message> void AnnouncementEffect<Message>::OnEffectUpdated(EventEffect::EffectUpdateType type) {
    if (type == EventEffect::EffectUpdateType::AboutToBeDestroyed) StopRoutine(m_pendingDialog);
    else if (type != EventEffect::EffectUpdateType::NewDataReceived) m_progress.Read(this->ProgressData());
}

template <class Message>
bool AnnouncementEffect<Message>::CanEventProgressToNextState(EventStatus current, EventStatus) const {
    if (current == EventStatus::AboutToStart) return m_progress->HasShownStartNotification;
    return current != EventStatus::Ended || m_progress->HasShownEndDialog || !HasLastWord();
}

template <class Message> void AnnouncementEffect<Message>::OnParentEventAction(Event& event, EventActions action) {
    if (action == EventActions::Destroyed) return;
    StopRoutine(m_pendingDialog);
    switch (event.Status()) {
    case EventStatus::Scheduled: m_pendingDialog = StartRoutine(*this, AnnounceComingSoon()); break;
    case EventStatus::AboutToStart:
        // The dialog about the event's end may have appeared already, because of a wrong clock. Let it appear again.
        m_progress.Change().HasShownEndDialog = false;
        m_pendingDialog = StartRoutine(*this, AnnounceStart());
        break;
    case EventStatus::Ended: m_pendingDialog = StartRoutine(*this, AnnounceEnd()); break;
    case EventStatus::Ongoing:
    case EventStatus::Closed: break;
    }
}

template <class Message> Routine AnnouncementEffect<Message>::AnnounceComingSoon() {
    while (!m_progress->HasShownComingSoonNotification) {
        const double hours = EventMoments::HoursUntilStart(*this->ParentEvent());
        // Don't announce an event that has already begun. It changes its status within a second, and
        // OnParentEventAction() then stops this routine.
        if (hours > ComingSoonHours() || hours <= 0) co_await Seconds(1);
        else if (CanShowEventDialog()) co_return ShowEventDialog(EventDialogState::ComingSoon);
        else co_await NextFrame();
    }
}

template <class Message> Routine AnnouncementEffect<Message>::AnnounceStart() {
    if (m_progress->HasShownStartNotification) co_return;
    co_await Until([this] { return CanShowEventDialog(); });
    if (m_progress->HasShownStartNotification) co_return;
    // An event that has passed in the meantime must not be announced as running.
    if (this->ParentEvent()->IsPastItsEnd()) MarkAsShown(EventDialogState::Started);
    else ShowEventDialog(EventDialogState::Started);
}

template <class Message> Routine AnnouncementEffect<Message>::AnnounceEnd() {
    if (m_progress->HasShownEndDialog) co_return;
    co_await Until([this] { return CanShowEventDialog(); });
    if (!m_progress->HasShownEndDialog && HasLastWord()) ShowEventDialog(Outcome());
}

template <class Message> EventDialogState AnnouncementEffect<Message>::Outcome() const {
    const bool isWon = EventHasCompletedEffectProgress(this->EventUniqueId(), /*resultIfNoProgressEffects=*/true);
    return isWon ? EventDialogState::Completed : EventDialogState::Failed;
}

template <class Message> void AnnouncementEffect<Message>::MarkAsShown(EventDialogState state) {
    using Record = EventDialogProgressData;
    // Indexed by EventDialogState
    constexpr std::array flags{&Record::HasShownComingSoonNotification, &Record::HasShownStartNotification,
                               &Record::HasShownInProgressDialog, &Record::HasShownEndDialog,
                               &Record::HasShownEndDialog};
    if (m_progress.Set(flags.at(std::size_t(state)))) this->NotifyEffectUpdate();
}

template <class Message> bool AnnouncementEffect<Message>::ShouldShowMainMenuEventBanner() const {
    return GetParentEventStatus() != EventStatus::Scheduled || m_progress->HasShownComingSoonNotification;
}

template <class Message> void AnnouncementEffect<Message>::ShowDialogFromEventBanner() {
    switch (GetParentEventStatus()) {
    case EventStatus::Scheduled: return ShowEventDialog(EventDialogState::ComingSoon);
    case EventStatus::AboutToStart: return ShowEventDialog(EventDialogState::Started);
    case EventStatus::Ongoing:
        return ShowEventDialog(
            EventHasCompletedEffectProgress(this->EventUniqueId(), /*resultIfNoProgressEffects=*/false)
                ? EventDialogState::Completed
                : EventDialogState::InProgress);
    case EventStatus::Ended: return ShowEventDialog(Outcome());
    case EventStatus::Closed: break;
    }
    QVOutput::LogError("Attempting to show a banner dialog for event {0} when in an unexpected status {1}.",
                       this->EventUniqueId(), NameOf(GetParentEventStatus()));
}

template class AnnouncementEffect<GameServerAPI::EventEffectClassicAnnouncement>;
template class AnnouncementEffect<GameServerAPI::EventEffectTakeoverDialog>;

}
