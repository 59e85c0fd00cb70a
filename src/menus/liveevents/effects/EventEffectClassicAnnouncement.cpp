#include "menus/liveevents/effects/EventEffectClassicAnnouncement.h"
#include "menus/liveevents/Dialog_EventFailure.h"
#include "menus/liveevents/Dialog_TakeoverEvent.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/EffectProgressUtils.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/EventMoments.h"
#include "progress/liveevents/effects/EventTexts.h"
#include "shell/stacks/DialogStack.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectClassicAnnouncement);

using namespace EffectConstants;

EventData::EffectClassicAnnouncementData EventEffectClassicAnnouncement::Pictures() const {
    const auto* block = FindBlock(AssetBundleData(), &EventData::effectClassicAnnouncement);
    return block ? *block : EventData::EffectClassicAnnouncementData();
}

std::string EventEffectClassicAnnouncement::TextOf(std::string_view pattern) const {
    return GetEventLocalisationString(pattern, EffectNetworkData().localisationIdentifier);
}

std::string EventEffectClassicAnnouncement::GetTextTitle() const { return TextOf(EventTitleTextLocalisationId); }

// After a success, no dialog is needed at the end of the event: the player already has the prize.
bool EventEffectClassicAnnouncement::HasLastWord() const {
    return !EffectProgressUtils::EventHasCompletedEffectProgress(EventUniqueId(), /*resultIfNoProgressEffects=*/false);
}

// Returns true if the main menu is free, or shows only this event's own dialog. Another event's dialog must stay open
// until the player closes it.
bool EventEffectClassicAnnouncement::CanShowEventDialog() const {
    if (!m_openDialog) return EventMoments::MainMenuIsFree();
    return DialogStack::QueueSize() == 1 && EventMoments::MainMenuIsUp();
}

void EventEffectClassicAnnouncement::ShowEventDialog(EventDialogState state) {
    if (state == EventDialogState::Failed) ShowFailure();
    else ShowStage(state);
    m_openDialog = state;
}

void EventEffectClassicAnnouncement::ShowStage(EventDialogState state) {
    const auto pictures = Pictures();
    const bool teases = GetParentEventStatus() == EventStatus::Scheduled && pictures.eventComingSoonImage;
    const auto* goal = EventManager::GetEffectOfType<IEventEffectProgress>({.eventUniqueId = EventUniqueId(),
                                                                            .includeInactive = true,
                                                                            .includeCompleted = true,
                                                                            .errorIfMoreThanOne = false});
    Dialog_TakeoverEvent::ShowEventDialog({
        .m_eventId = EventUniqueId(),
        .m_stateToDisplay = Dialog_TakeoverEvent::State(state),
        .m_background = pictures.eventBackground,
        .m_eventImage = teases ? pictures.eventComingSoonImage : pictures.eventImage,
        .m_eventIcon = pictures.eventIcon,
        .m_titleText = GetTextTitle(),
        .m_winCharacterText = TextOf(WinCharacterTextLocalisationId),
        .m_comingSoonText = TextOf(ComingSoonTextLocalisationId),
        .m_introText = TextOf(IntroTextLocalisationId),
        .m_completedText = TextOf(CompletedTextLocalisationId),
        .m_progressValue = goal ? goal->Share() : 0,
        .m_progressString = goal ? goal->ProgressString() : "",
        .m_onHideComplete = Bind<&EventEffectClassicAnnouncement::OnDialogHidden>(this),
        .m_bundleHold = BundleHold(),
    });
}

void EventEffectClassicAnnouncement::ShowFailure() {
    if (Dialog_TakeoverEvent::IsEventDialogShowing()) DialogStack::HideDialog();
    Dialog_EventFailure::ShowEventDialog({
        .m_titleText = GetTextTitle(),
        .m_failureText = TextOf(FailedBodyTextLocalisationId),
        .m_eventImage = Pictures().eventImage,
        .m_onHideComplete = Bind<&EventEffectClassicAnnouncement::OnDialogHidden>(this),
        .m_bundleHold = BundleHold(),
    });
}

void EventEffectClassicAnnouncement::OnDialogHidden() {
    if (const std::optional<EventDialogState> state = std::exchange(m_openDialog, {})) MarkAsShown(*state);
}

}
