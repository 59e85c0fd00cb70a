#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

namespace engine {
class Texture;
}

ENUMERATION(EventDialogState, ComingSoon, Started, InProgress, Completed, Failed)

// The times, texts and pictures that the dialog of a live event shows.
struct EventDialogContext {
    DateTime EventStartTime, EventEndTime; // UTC
    EventDialogState StateToDisplay = EventDialogState::ComingSoon;
    Ref<Texture> Background, EventKeyArt, EventIcon;
    std::string WinCharacterText, ComingSoonText, DescriptionText, CompletedText, FailedText, EventTitle;
    float ProgressValue = 0;    // from 0 to 1
    std::string ProgressString; // empty if there is no progress to show
    std::string TakeoverButtonURL;
    bool CloseButtonDisabled = false;
    std::shared_ptr<const void> BundleHold; // keeps the pictures loaded while the dialog is open
};
