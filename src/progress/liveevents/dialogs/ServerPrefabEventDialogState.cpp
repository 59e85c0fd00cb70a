/*
 * Fills the parts of an event's dialog from a context and keeps their countdowns current.
 * InitialiseAndShow calls the part's FillContent once, and OnUpdate then calls
 * UpdateTimeBasedInformation at intervals. Parts with a countdown copy its moment from the context
 * into a field, because the later updates don't receive the context. Labels and pictures go
 * through Fill, which skips those that the template lacks.
 */
#include "progress/liveevents/dialogs/ServerPrefabEventDialogState.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "progress/liveevents/dialogs/EventCountdown.h"
#include "shell/dialogs/DialogContent_GeneralInfo.h"
#include "shell/stacks/DialogRoot.h"

REGISTER_TYPE(ServerPrefabEventDialogState);
REGISTER_TYPE(ServerPrefabEventDialogStateComingSoon);
DOWNLOADABLE(ServerPrefabEventDialogStateComingSoon);
REGISTER_TYPE(ServerPrefabEventDialogStateStarted);
DOWNLOADABLE(ServerPrefabEventDialogStateStarted);
REGISTER_TYPE(ServerPrefabEventDialogStateInProgress);
DOWNLOADABLE(ServerPrefabEventDialogStateInProgress);
REGISTER_TYPE(ServerPrefabEventDialogStateComplete);
DOWNLOADABLE(ServerPrefabEventDialogStateComplete);
REGISTER_TYPE(ServerPrefabEventDialogStateFailed);
DOWNLOADABLE(ServerPrefabEventDialogStateFailed);
REGISTER_TYPE(ServerPrefabEventDialogStateSharedContent);
DOWNLOADABLE(ServerPrefabEventDialogStateSharedContent, Action_OpenDialogURL);

namespace {

void Fill(Ref<Text> label, std::string_view text) {
    if (label) label->SetText(text);
}

// Only a missing image is skipped. A null texture is passed on, and the image stays enabled.
void Fill(Ref<RawImage> image, Ref<Texture> texture) {
    if (image) image->SetTexture(texture);
}

void BumperYesAction(const std::string& address) {
    // Without an address there is nothing to open, so accepting the notice has no effect here.
    if (address.empty()) return;
    if (const Result<> opened = Device::OpenAddress(address); !opened) QVOutput::LogWarning(opened.error());
}

}

void ServerPrefabEventDialogState::InitialiseAndShow(const EventDialogContext& context) {
    FillContent(context);
    // Zero makes the next OnUpdate refresh the countdown. Otherwise a part that is shown again
    // would keep its old time until the rest of the previous interval had passed.
    m_updateIntervalSeconds = 0;
    GetObject().SetActive(true);
}

void ServerPrefabEventDialogState::OnUpdate() {
    // Unscaled time keeps the countdown running at its normal rate if the game's own time is
    // slowed or paused.
    m_updateIntervalSeconds -= Clock::UnscaledFrameTime();
    if (m_updateIntervalSeconds > 0) return;
    UpdateTimeBasedInformation();
    // Sets the full interval instead of adding it, so a long frame causes one refresh and not
    // several in a row: a value of -9.5 is simply replaced.
    m_updateIntervalSeconds = EventDialogRefreshTimeSeconds;
}

void ServerPrefabEventDialogStateComingSoon::FillContent(const EventDialogContext& context) {
    Fill(m_comingSoonText, context.ComingSoonText);
    m_eventStartTimeUTC = context.EventStartTime;
}

void ServerPrefabEventDialogStateComingSoon::UpdateTimeBasedInformation() {
    const TimeDisplay time = EventCountdown(TimeDisplay::DisplayType::Minimal, m_eventStartTimeUTC);
    Fill(m_timeRemaining, time.formattedTime);
    Fill(m_timeUnit, time.unit);
}

void ServerPrefabEventDialogStateStarted::FillContent(const EventDialogContext& context) {
    Fill(m_startedText, context.WinCharacterText);
    Fill(m_description, context.DescriptionText);
}

void ServerPrefabEventDialogStateInProgress::FillContent(const EventDialogContext& context) {
    Fill(m_awardText, context.WinCharacterText);
    Fill(m_description, context.DescriptionText);
    Fill(m_eventIcon, context.EventIcon);
    // The text decides whether progress is visible, not the value: a ProgressValue of 0 with a
    // text keeps the group, while an empty text hides it even at 0.5.
    if (m_progressGroup) m_progressGroup->SetActive(!context.ProgressString.empty());
    if (m_progressBar) m_progressBar->SetFill(context.ProgressValue);
    for (const Ref<Text> label : m_progressText) Fill(label, context.ProgressString);
    // An end of DateTime::Max() is kept as it is, because EventCountdown turns it into the text
    // for an event without an end.
    m_eventEndTimeUTC = context.EventEndTime;
}

void ServerPrefabEventDialogStateInProgress::UpdateTimeBasedInformation() {
    Fill(m_timeRemaining, EventCountdown(TimeDisplay::DisplayType::TimeLeft, m_eventEndTimeUTC).formattedTime);
}

void ServerPrefabEventDialogStateComplete::FillContent(const EventDialogContext& context) {
    Fill(m_completeText, context.CompletedText);
    Fill(m_completeImage, context.EventIcon);
}

void ServerPrefabEventDialogStateFailed::FillContent(const EventDialogContext& context) {
    Fill(m_failedText, context.FailedText);
    Fill(m_eventName, context.EventTitle);
    Fill(m_tokenImage, context.EventIcon);
}

// Asks whether the player wants to leave the game, then opens the event's web page. The event's dialog is closed before
// the player answers, so the address is copied.
void ServerPrefabEventDialogStateSharedContent::Action_OpenDialogURL() {
    using Button = DialogContent_GeneralInfo::ButtonInfo;
    // The address travels with the accept button as a bound argument. The cancel button is given
    // no action.
    DialogContent_GeneralInfo::Display(
        {"LEGAL_EXIT_NOTICE_HEADING"_text,
         "LEGAL_EXIT_NOTICE"_text,
         {Button{"BUTTON_ACCEPT"_text, std::bind_front(&BumperYesAction, m_address)}, Button{"CANCEL"_text}}});
    // `dialog` is null if the event is shown in a newsfeed article.
    if (const Ref<DialogRoot> dialog = GetObject().FindAbove<DialogRoot>()) dialog->Close();
}
