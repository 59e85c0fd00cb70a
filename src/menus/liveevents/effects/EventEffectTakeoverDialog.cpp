#include "menus/liveevents/effects/EventEffectTakeoverDialog.h"
#include "core/platform/QVCore.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/EffectProgressUtils.h"
#include "progress/liveevents/dialogs/Dialog_ServerEventPrefab.h"
#include "progress/liveevents/effects/EventMoments.h"
#include "progress/liveevents/effects/EventTexts.h"
#include "shell/stacks/DialogStack.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectTakeoverDialog);

using namespace EffectConstants;

const EventData::EffectTakeoverDialogData* EventEffectTakeoverDialog::Assets() const {
    return FindBlock(AssetBundleData(), &EventData::effectTakeoverDialog);
}

Ref<DialogContent_ServerEventPrefab> EventEffectTakeoverDialog::Template() const {
    const Ref<Object> root = Assets() ? Assets()->eventPrefabEventPrefab : nullptr;
    return root ? root->Find<DialogContent_ServerEventPrefab>() : nullptr;
}

bool EventEffectTakeoverDialog::CanShow(EventDialogState state) const {
    return Template() && Template()->CanShowDialogState(state);
}

bool EventEffectTakeoverDialog::ShouldShowMainMenuEventBanner() const {
    return CanShow(EventDialogState::InProgress) && AnnouncementEffect::ShouldShowMainMenuEventBanner();
}

std::string EventEffectTakeoverDialog::GetTextTitle() const {
    return GetEventLocalisationString(EventTitleTextLocalisationId, EffectNetworkData().eventLocalisationIdentifier);
}

bool EventEffectTakeoverDialog::CanShowEventDialog() const { return EventMoments::MainMenuIsFree(); }

void EventEffectTakeoverDialog::ShowEventDialog(EventDialogState state) {
    if (!CanShow(state)) return;
    DialogStack::ShowDialog(Dialog_ServerEventPrefab::ServerTakeoverEvent,
                            DialogContent_ServerEventPrefab::DialogContentData{CreateDialogContext(state), Template()});
    MarkAsShown(state);
}

EventDialogContext EventEffectTakeoverDialog::CreateDialogContext(EventDialogState state) const {
    using enum EventDialogState;
    const auto textFor = [this](EventDialogState part, std::string_view pattern) {
        return CanShow(part) ? GetEventLocalisationString(pattern, EffectNetworkData().eventLocalisationIdentifier)
                             : "";
    };
    const auto& assets = *Assets();
    const IEventEffectProgress* goal = EffectProgressUtils::TryGetEffectProgress(EventUniqueId());
    return {
        .EventStartTime = GetParentEventStartTimeUTC(),
        .EventEndTime = GetParentEventEndTimeUTC(),
        .StateToDisplay = state,
        .Background = state == ComingSoon ? assets.eventDialogBackgroundComingSoon : assets.eventDialogBackground,
        .EventKeyArt = state == ComingSoon ? assets.eventKeyArtComingSoon : assets.eventKeyArt,
        .EventIcon = CanShow(InProgress) ? assets.eventIcon : nullptr,
        .WinCharacterText = textFor(Started, WinCharacterTextLocalisationId),
        .ComingSoonText = textFor(ComingSoon, ComingSoonTextLocalisationId),
        .DescriptionText = textFor(InProgress, IntroTextLocalisationId),
        .CompletedText = textFor(Completed, CompletedTextLocalisationId),
        .FailedText = textFor(Failed, FailedBodyTextLocalisationId),
        .EventTitle = textFor(InProgress, EventTitleTextLocalisationId),
        .ProgressValue = goal ? goal->Share() : 0,
        .ProgressString = goal ? goal->ProgressString() : "",
        .TakeoverButtonURL = ButtonURL(),
        .BundleHold = BundleHold(),
    };
}

std::string EventEffectTakeoverDialog::ButtonURL() const {
    const auto country = ParseEnumeration<GameServerAPI::Iso2CountryCode>(QVCore::GetDeviceISO2CountryCode(),
                                                                          Enumeration::Match::IgnoringCase);
    for (const auto* address : PresentIn(EffectNetworkData().buttonURLOverrides))
        if (address->countryCode == country) return address->parameterisedString.value_or("");
    return EffectNetworkData().defaultButtonURL.value_or("");
}

}
