#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

namespace engine {
class Texture;
}

ENUMERATION(EventDialogState, ComingSoon, Started, InProgress, Completed, Failed)

// What an event has to say through the dialog template of its bundle.
struct EventDialogContext {
    DateTime EventStartTime, EventEndTime; // UTC
    EventDialogState StateToDisplay = EventDialogState::ComingSoon;
    Ref<Texture> Background, EventKeyArt, EventIcon;
    std::string WinCharacterText, ComingSoonText, DescriptionText, CompletedText, FailedText, EventTitle;
    float ProgressValue = 0;    // from 0 to 1
    std::string ProgressString; // empty where there is nothing to count
    std::string TakeoverButtonURL;
    bool CloseButtonDisabled = false;
    std::shared_ptr<const void> BundleHold; // keeps the pictures loaded, should the event close first
};
