#include "progress/liveevents/effects/EventEffectTrackCards.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/Event.h"
#include "progress/liveevents/dialogs/Dialog_ServerEventPrefab.h"
#include "progress/liveevents/effects/EventMoments.h"
#include "progress/liveevents/effects/EventTexts.h"
#include "shell/stacks/DialogStack.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectTrackCards);

using namespace EffectConstants;
using SaveData = EffectTrackCardsSaveData;

void EventEffectTrackCards::OnEffectUpdated(EffectUpdateType type) {
    if (type == EffectUpdateType::AboutToBeDestroyed) return StopRoutine(m_pendingDialog);
    if (type == EffectUpdateType::InitialisedFromSaveData) m_saveData.Read(ProgressData());
    m_weights = EventCardWeights::From(EffectNetworkData());
}

void EventEffectTrackCards::UpdateProgressFlag(bool SaveData::* flag) {
    if (m_saveData.Set(flag)) NotifyEffectUpdate();
}

bool EventEffectTrackCards::CanEventProgressToNextState(EventStatus current, EventStatus) const {
    if (current == EventStatus::AboutToStart)
        return !EnableEventDialogs() || m_saveData->HasShownInProgressNotification;
    return current != EventStatus::Ended || !ArticleInUse();
}

CollectableSpacing EventEffectTrackCards::GetCurrentDistanceParameters() const {
    const Message& message = EffectNetworkData();
    return {.enableDifficultyBasedSpawnDistance = message.enableDifficultyBasedSpawnDistance,
            .minSpawnDistances = message.minSpawnDistances,
            .maxSpreadFromSpawnDistance = message.maxSpreadFromSpawnDistance,
            .minDistanceFromOtherCollectibles = message.minRandomSpawnDistanceFromCollectibles,
            .minSpawnDistance = message.minRandomSpawnSpread,
            .maxSpawnDistance = message.maxRandomSpawnSpread};
}

std::vector<GameServerAPI::ExtraCardDrops> EventEffectTrackCards::ExtraDailyTrackCardDrops() const {
    std::vector<GameServerAPI::ExtraCardDrops> prices;
    for (const auto* price : PresentIn(EffectNetworkData().extraDailyTrackCardDrops)) prices.push_back(*price);
    return prices;
}

const EventData::EffectTrackCardsData* EventEffectTrackCards::Assets() const {
    return FindBlock(AssetBundleData(), &EventData::effectTrackCards);
}

Ref<DialogContent_ServerEventPrefab> EventEffectTrackCards::DialogParameters() const {
    const Ref<Object> root = Assets() ? Assets()->serverEventPrefab : nullptr;
    return root ? root->Find<DialogContent_ServerEventPrefab>() : nullptr;
}

bool EventEffectTrackCards::CanShow(EventDialogState state) const {
    return DialogParameters() && DialogParameters()->CanShowDialogState(state);
}

void EventEffectTrackCards::OnParentEventAction(Event& event, EventActions action) {
    StopRoutine(m_pendingDialog);
    if (action == EventActions::Destroyed || !EnableEventDialogs()) return;
    if (event.Status() == EventStatus::Scheduled)
        m_pendingDialog = StartRoutine(*this, ShowComingSoonDialogWhenReady());
    if (event.Status() == EventStatus::AboutToStart)
        m_pendingDialog = StartRoutine(*this, ShowInProgressDialogWhenReady());
}

Routine EventEffectTrackCards::ShowComingSoonDialogWhenReady() {
    while (!m_saveData->HasShownComingSoonNotification) {
        const double hours = EventMoments::HoursUntilStart(*ParentEvent());
        if (hours > EffectNetworkData().comingSoonNotificationHours) co_await Seconds(1);
        else if (hours <= 0) UpdateProgressFlag(&SaveData::HasShownComingSoonNotification);
        else if (EventMoments::MainMenuIsFree()) co_return ShowEventDialog(EventDialogState::ComingSoon);
        else co_await NextFrame();
    }
}

Routine EventEffectTrackCards::ShowInProgressDialogWhenReady() {
    if (m_saveData->HasShownInProgressNotification) co_return;
    co_await Until(&EventMoments::MainMenuIsFree);
    // An event that has passed in the meantime must not be announced as running.
    if (ParentEvent()->IsPastItsEnd()) UpdateProgressFlag(&SaveData::HasShownInProgressNotification);
    else ShowEventDialog(EventDialogState::InProgress);
}

void EventEffectTrackCards::ShowEventDialog(EventDialogState state) {
    if (!CanShow(state)) return;
    DialogStack::ShowDialog(
        Dialog_ServerEventPrefab::ServerEventDialog,
        DialogContent_ServerEventPrefab::DialogContentData{CreateDialogContext(state), DialogParameters()});
    UpdateProgressFlag(state == EventDialogState::ComingSoon ? &SaveData::HasShownComingSoonNotification
                                                             : &SaveData::HasShownInProgressNotification);
}

EventDialogContext EventEffectTrackCards::CreateDialogContext(EventDialogState state) const {
    const auto& assets = *Assets();
    const auto& identifier = EffectNetworkData().localisationIdentifier;
    const bool teases = state == EventDialogState::ComingSoon;
    return {
        .EventStartTime = GetParentEventStartTimeUTC(),
        .EventEndTime = GetParentEventEndTimeUTC(),
        .StateToDisplay = state,
        .Background = teases ? assets.eventDialogBackgroundComingSoon : assets.eventDialogBackground,
        .EventKeyArt = teases ? assets.eventKeyArtComingSoon : assets.eventKeyArt,
        .EventIcon = assets.bannerIcon,
        .WinCharacterText = GetEventLocalisationString(WinCharacterTextLocalisationId, identifier),
        .ComingSoonText = GetEventLocalisationString(ComingSoonTextLocalisationId, identifier),
        .DescriptionText = GetEventLocalisationString(IntroTextLocalisationId, identifier),
        .EventTitle = GetTextTitle(),
        .BundleHold = BundleHold(),
    };
}

std::string EventEffectTrackCards::GetTextTitle() const {
    return GetEventLocalisationString(EventTitleTextLocalisationId, EffectNetworkData().localisationIdentifier);
}

bool EventEffectTrackCards::ShouldShowMainMenuEventBanner() const {
    return EnableEventDialogs() && CanShow(EventDialogState::InProgress) &&
           (GetParentEventStatus() != EventStatus::Scheduled || m_saveData->HasShownComingSoonNotification);
}

void EventEffectTrackCards::ShowDialogFromEventBanner() {
    if (GetParentEventStatus() == EventStatus::Scheduled) ShowEventDialog(EventDialogState::ComingSoon);
    else if (GetParentEventStatus() == EventStatus::Ongoing) ShowEventDialog(EventDialogState::InProgress);
}

Ref<Object> EventEffectTrackCards::GenerateArticlePrefab() {
    if (!DialogParameters()) return {};
    EventDialogContext context = CreateDialogContext(EventDialogState::InProgress);
    context.CloseButtonDisabled = true;
    DialogContent_ServerEventPrefab& article = CopyOf(*DialogParameters());
    article.ActivateDialogState(context);
    return article.GetObject();
}

}
